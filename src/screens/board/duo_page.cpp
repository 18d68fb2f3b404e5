// The duo of the day among the challenges, and who held it longest.
#include "online/online.h"
#include "player/player.h"
#include "screens/board/leaderboard.h"
#include "screens/board/server_time.h"
#include "screens/game.h"
#include "screens/pages.h"
#include "screens/raid/duo_card.h"

namespace {

void duo_page(Box& page, Game& game)
{
    server_time(page, game);
    // Everything further down goes through game.online, so the page has to end here without it.
    if (!game.online)
        return void(page.text(
            fill("Hors ligne : %s", {Text{"le défi du jour s'affichera au retour de la connexion."}}), DETAIL));
    // watch runs each time the page is built, refresh only when it is new, so building it again
    // does not ask for the friends anew.
    game.online->friends.watch();
    if (page.is_new())
        game.online->friends.refresh();
    auto const [challenge, board] = with_board(page, game);
    duo_card(challenge, game, true);
    duo_board(board, game);
}

} // namespace

// The page is hidden without an online part, and duo_page still checks for itself.
Page const DUO_PAGE{
    .name = "Duo",
    .icon = {"icon_team"},
    .place = Place::board,
    .columns = 2,
    .show = duo_page,
    .notice = [](Game const& game) -> Notice { return duo_invitation_waits(game); },
    .hidden = [](Game const& game) { return !game.online; },
};
