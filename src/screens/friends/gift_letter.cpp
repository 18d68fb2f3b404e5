/*
 * Keeps one waiting letter in the mailbox in step with the gifts the friends list says can be
 * claimed. Each new list creates, updates or removes that letter, and a claim turns it into a
 * taken one holding the shards really given. The waiting letter is found by its kind and state, so
 * once settled it is no longer found.
 */
#include "screens/friends/gift_letter.h"

#include "online/online.h"
#include "player/player.h"
#include "screens/game.h"
#include "screens/mail/post.h"

namespace {

Json names_of_givers(FriendList const& list)
{
    Json names = Json::list();
    for (KnownPlayer const& player : list.friends)
        if (player.gift_waiting)
            names.items.emplace_back(std::string_view{player.name});
    return names;
}

// Takes the letter by value: the change is made on a copy, and the mailbox swaps it in itself.
void settle(Mailbox& mail, Letter letter, int shards, LetterState state)
{
    letter.gift.shards = shards;
    letter.state = state;
    letter.read = true;
    mail.replace_letter(std::move(letter));
}

} // namespace

Letter const* gift_letter(Game const& game)
{
    std::vector<Letter> const& letters = game.player.profile.mail.letters();
    auto const found = std::find_if(letters.begin(), letters.end(), [](Letter const& letter) {
        return letter.kind == LetterKind::friends && letter.state == LetterState::waiting;
    });
    return found == letters.end() ? nullptr : &*found;
}

void follow_gifts(Game& game)
{
    FriendList const& list = game.online->friends.list();
    Mailbox& mail = game.player.profile.mail;
    int const shards = list.gifts.to_claim() * FRIEND_GIFT_SHARDS;
    Letter const* const waiting = gift_letter(game);
    if (shards <= 0) { // taken on another device
        if (!waiting)
            return;
        // Copied first, because replacing the letter may leave the pointer stale before the
        // deletion needs the key.
        std::string const key = waiting->key;
        settle(mail, *waiting, 0, LetterState::none);
        mail.delete_letter(key);
        return;
    }
    Letter letter;
    letter.kind = LetterKind::friends;
    letter.state = LetterState::waiting;
    // Starting from the waiting letter keeps its key and date, by which it is replaced and not
    // sent anew.
    if (waiting)
        letter = *waiting;
    letter.gift.shards = shards;
    letter.details.keys = {"senders"};
    letter.details.items = {names_of_givers(list)};
    if (waiting)
        return mail.replace_letter(std::move(letter));
    letter.sent_at = std::floor(game.state.clock.now());
    // The key comes from the whole part of the time: 1200.7 gives "friends:1200".
    letter.key = "friends:" + std::to_string(static_cast<long>(letter.sent_at));
    game.post.send(std::move(letter));
}

void note_gifts_taken(Game& game, int shards)
{
    if (Letter const* const letter = gift_letter(game))
        settle(game.player.profile.mail, *letter, shards, LetterState::taken);
}
