/*
 * Opens a dialog where a name is typed, sent to the online friends service and answered with a
 * list of players. What was typed and what was last asked live in a small shared record, while the
 * answer stays in Friends and is read again whenever the dialog is built. Each player found gets
 * the button or mark that fits the relation.
 */
#include "screens/friends/friend_search.h"

#include "base/utf8.h"
#include "look/marks.h"
#include "online/online.h"
#include "screens/dialogs.h"
#include "screens/friends/player_row.h"
#include "screens/game.h"
#include "screens/journal/rewards.h"

namespace {

constexpr int LEAST = 2; // letters

struct Search {
    std::string name;
    std::string asked; // empty: nothing yet
};

Text status(Search const& search, Friends::Look<FoundPlayers> const& look)
{
    // Asked comes first because Friends may still hold the answer to an earlier search, which must
    // not be reported before this dialog has asked anything.
    if (search.asked.empty())
        return count_characters(trimmed(search.name)) < LEAST ? Text{"Deux lettres au moins."} : Text{};
    if (!look.found)
        return look.asks ? Text{"Recherche…"} : "Le site n'a pas répondu : réessayez dans un instant.";
    return look.found->players.empty() ? Text{"Personne de ce nom."} : Text{};
}

void found_player(Box& list, Game& game, KnownPlayer const& player)
{
    Friends& friends = game.online->friends;
    Box& row = player_row(list, game, player, false);
    // Buttons rest while this player has a request under way or a search is still running.
    bool const free = !friends.is_busy(player.token) && !friends.found().asks;
    if (player.relation == Relation::friends) {
        received_mark(row, "Ami");
    } else if (player.relation == Relation::incoming) {
        row.button("Accepter", GREEN_PILL, [&friends, player] { friends.accept(player); }).enabled(free);
    } else if (player.relation == Relation::outgoing) {
        row.text("Demande envoyée", CAPTION);
    } else {
        row.button("Ajouter", GREEN_PILL, [&friends, player] { friends.ask_friend(player); }).enabled(free);
    }
}

} // namespace

void search_friends(Game& game)
{
    // Shared, because the dialog's builder and the button actions go on using it after this
    // function has returned.
    auto const search = std::make_shared<Search>();
    game.dialogs.open("Ajouter un ami", [&game, search](Box& card, Action const& close) {
        Friends& friends = game.online->friends;
        auto const run = [search, &friends] {
            std::string const name{trimmed(search->name)};
            // A name too short after trimming clears the question: " a " counts one letter, so
            // nothing is sent and the old results disappear from the list.
            search->asked = count_characters(name) < LEAST ? std::string{} : name;
            if (!search->asked.empty())
                friends.search(name);
        };
        card.text("Le nom du joueur, ou son début :", LEAD);
        Box& row = card.row().gap(8);
        Field& field = row.add<Field>();
        field.show(search->name, "Nom du joueur", {Face::text, 22, Ink::text}, PLAYER_NAME_MAX).on_enter(run).grow();
        // Only on the first build; otherwise each rebuild would pull the focus back to the field.
        if (field.is_new())
            field.focus();
        row.button("Chercher", MAIN_BUTTON, run);
        Friends::Look<FoundPlayers> const& look = friends.found();
        card.text(status(*search, look), CAPTION);
        // The key is the name asked for, so another question gives the list another identity.
        Scroll& list = card.key(search->asked).scroll();
        list.height(80);
        if (!search->asked.empty() && look.found)
            for (KnownPlayer const& player : look.found->players)
                found_player(list, game, player);
        card.button("Fermer", SECOND_BUTTON, close);
    });
}
