// The player's friends: requests, a gift a day for each, and the way to their profiles.
#include "look/marks.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/friends/friend_search.h"
#include "screens/friends/gift_letter.h"
#include "screens/friends/player_row.h"
#include "screens/friends/profile_sheet.h"
#include "screens/game.h"
#include "screens/journal/rewards.h"
#include "screens/mail/post.h"
#include "screens/pages.h"
#include "screens/player_name.h"
#include "screens/raid/duo_card.h"

namespace {

constexpr Text OFFLINE = "vos amis s'afficheront au retour de la connexion.";

void tell_rules(Game& game)
{
    game.dialogs.tell(
        "Amis",
        fill(
            "Ajoutez un ami avec « Ajouter un ami » en cherchant son nom, ou depuis son profil : touchez son nom "
            "dans un classement ou dans le chat. Il accepte, et vous voilà amis.\n\nChaque jour, offrez un cadeau "
            "à chacun de vos amis ; « Tout offrir » les envoie d'un coup. Les cadeaux reçus arrivent par le "
            "corbeau, dans le Courrier : chacun vaut %d éclat%s, %d par jour au plus.\n\nDans chaque classement "
            "des Défis, « Amis » ne montre que vous et vos amis.",
            {FRIEND_GIFT_SHARDS, plural(FRIEND_GIFT_SHARDS), FRIEND_GIFT_CAP}));
}

// The row above the list, shown whether or not the list is known. Adding a friend needs a player
// name and a free place in the list as well as a website that can be reached.
void tools(Box& page, Game& game)
{
    Friends const& friends = game.online->friends;
    // A list already received keeps the button usable after a later failure, and so does a first
    // request that has not failed yet. Only a failure with no list at all turns it off.
    bool const reached = friends.is_known() || !friends.has_failed();
    Box& row = page.row().gap(8);
    row.button("Ajouter un ami", MAIN_BUTTON, [&game] { search_friends(game); })
        .icon({"icon_friends"})
        .enabled(reached && !game.player.profile->player_name.empty() && !friends.is_full())
        .grow()
        .name("find_friend");
    row.button("Règles", SECOND_BUTTON, [&game] { tell_rules(game); });
}

// Stands in for the list until one is known. A missing player name is handled first, then a
// request that has not failed shows placeholder rows, and only a real failure brings the offline
// text and the retry button.
void without_list(Box& page, Game& game)
{
    Friends& friends = game.online->friends;
    if (game.player.profile->player_name.empty())
        return needs_name(page, game);
    if (!friends.has_failed())
        return rows_to_come(page);
    page.text(fill("Hors ligne : %s", {OFFLINE}), STATUS);
    page.button("Réessayer", PILL, [&friends] { friends.refresh(); }).align(Align::centre);
    page.text("Avec des amis, vous vous offrez des éclats chaque jour et vous jouez le défi en duo.", LEAD);
}

// A player row that opens the profile when pressed. The row is returned so that callers can put
// their own buttons at its end.
Box& person(Box& list, Game& game, KnownPlayer const& player, bool is_friend = false)
{
    Box& row = player_row(list, game, player, is_friend);
    row.on_press([&game, player] { show_profile(game, player); }).sound(SoundId::tap);
    return row;
}

// Called only when there is at least one friend. With an empty list, 0 given out of 0 would fall
// through to the mark that says all gifts are given.
void gifts(Box& page, Game& game)
{
    Friends& friends = game.online->friends;
    FriendList const& list = friends.list();
    // Counted from the list at each build, so the figure follows the website's answer: with 2 of 5
    // marked as sent it reads "2 / 5" and the button to give to the rest is offered.
    auto const given = std::count_if(
        list.friends.begin(), list.friends.end(), [](KnownPlayer const& player) { return player.gift_sent; });
    Box& strip = page.row(STRIP).gap(10);
    Box& texts = strip.column().gap(2).grow();
    texts.text("Cadeaux du jour", SUBHEAD);
    texts.text(fill("Offerts : %d / %d", {given, list.friends.size()}), CAPTION);
    Letter const* const letter = gift_letter(game);
    texts
        .text(
            letter ? Text{"Des cadeaux vous attendent dans le Courrier."}
                   : "Les cadeaux reçus arrivent par le corbeau.",
            CAPTION)
        .ink(letter ? Ink::gold : Ink::soft);
    Box& buttons = strip.column().gap(6).align(Align::centre);
    // The letter's key is copied into the action, since the pointer leads into the mailbox's own
    // letters and may no longer hold when the button is pressed.
    if (letter)
        buttons.button("Courrier", compact(MAIN_BUTTON), [&game, key = letter->key] { game.post.open_mailbox(key); })
            .name("open_gifts");
    // count_if gives a signed number and size an unsigned one, hence the cast before comparing.
    if (static_cast<std::size_t>(given) < list.friends.size())
        buttons.button("Tout offrir", compact(ACCENT_BUTTON), [&friends] { friends.give_all(); })
            .enabled(!friends.gives_all())
            .name("give_all");
    else
        received_mark(buttons, "Tous offerts");
}

void own_friends(Box& page, Game& game)
{
    Friends& friends = game.online->friends;
    // A copy, so that sorting for display leaves the order of the list in Friends alone.
    std::vector<KnownPlayer> sorted = friends.list().friends;
    // False sorts before true, so the negated flags bring waiting gifts to the top, then those
    // online, then names without regard to case. A friend offline with a gift waiting gives
    // (false, true, ...) and stands before one online without a gift, (true, false, ...).
    auto const order = [](KnownPlayer const& player) {
        return std::tuple{!player.gift_waiting, !player.online, lower_case(player.name)};
    };
    std::stable_sort(sorted.begin(), sorted.end(), [&](KnownPlayer const& a, KnownPlayer const& b) {
        return order(a) < order(b);
    });
    heading(page, fill("Vos amis · %d", {sorted.size()}));
    Box& list = cards(page, game.room);
    for (KnownPlayer const& player : sorted) {
        Box& row = person(list, game, player, true);
        if (game.raids)
            invite_button(row, game, player);
        Box& gift = row.column().width(112).align(Align::centre);
        // While the gifts to all are on their way, each row already shows the mark, so nobody can
        // be given a second gift by hand in the meantime.
        if (player.gift_sent || friends.gives_all())
            received_mark(gift, "Offert");
        else
            gift.button("Offrir", compact(ACCENT_BUTTON), [&friends, player] { friends.give(player); })
                .enabled(!friends.is_busy(player.token));
    }
}

// Serves both directions. An empty list leaves no heading behind.
void requests(Box& page, Game& game, bool incoming)
{
    Friends& friends = game.online->friends;
    std::vector<KnownPlayer> const& players = incoming ? friends.list().incoming : friends.list().outgoing;
    if (players.empty())
        return;
    heading(page, fill(incoming ? Text{"Demandes reçues · %d"} : "Demandes envoyées · %d", {players.size()}));
    // Both lists can stand in the same column, so the direction serves as a key that keeps them
    // apart.
    Box& list = cards(page.key(incoming), game.room);
    for (KnownPlayer const& player : players) {
        Box& row = person(list, game, player);
        bool const free = !friends.is_busy(player.token);
        if (incoming)
            row.button("Accepter", GREEN_PILL, [&friends, player] { friends.accept(player); }).enabled(free);
        // Refusing a request and withdrawing one's own are the same call, part; only the caption
        // differs. Accepting exists for incoming requests alone.
        row.button(incoming ? Text{"Refuser"} : "Annuler", PILL, [&friends, player] { friends.part(player); })
            .enabled(free);
    }
}

void nobody(Box& page)
{
    Box& card = page.column(STRIP);
    card.picture({"icon_friends"}, 48).align(Align::centre);
    card.text("Pas encore d'amis", ROW_TITLE).centred();
    card.text(
            "Cherchez un joueur par son nom, ou touchez son nom dans un classement ou dans le chat. Entre amis : un "
            "cadeau par jour, et des classements rien qu'à vous.",
            CAPTION)
        .centred();
}

void friends_page(Box& page, Game& game)
{
    if (!game.online)
        return void(page.text(fill("Hors ligne : %s", {OFFLINE}), STATUS));
    Friends& friends = game.online->friends;
    game.online->guild.watch(); // its tabs stand beside this one
    friends.watch();
    // Asked once when the page opens. A refresh at each build would ask again and again while the
    // page is on screen.
    if (page.is_new())
        friends.refresh();
    tools(page, game);
    if (!friends.is_known())
        return without_list(page, game);
    if (friends.is_full())
        page.text(fill("Liste pleine : %d amis et demandes au plus.", {FRIENDS_MAX}), CAPTION);
    auto const [today, people] = halves(page, game.room);
    if (game.raids)
        duo_card(today, game, false);
    // Requests that wait for the player's answer stand above the friends, those she sent herself
    // below them.
    requests(people, game, true);
    if (friends.list().friends.empty()) {
        nobody(people);
    } else {
        gifts(today, game);
        own_friends(people, game);
    }
    requests(people, game, false);
}

} // namespace

Page const FRIENDS_PAGE{
    .name = "Amis",
    .icon = {"icon_friends"},
    .place = Place::guild,
    .columns = 2,
    .show = friends_page,
    .notice = [](Game const& game) -> Notice {
        // The test for a connection comes first because the list is reached through it. Either an
        // incoming request or a waiting duo invitation is enough for the notice.
        return game.online && (!game.online->friends.list().incoming.empty() || duo_invitation_waits(game));
    },
};
