// How far the player is, among all others.
#include "data/zones.h"
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/banner_card.h"
#include "screens/board/leaderboard.h"
#include "screens/game.h"
#include "screens/pages.h"

namespace {

// Both counts are read from the player's state at the start of a call, so the page holds no state
// of its own.
void progress_page(Box& page, Game& game)
{
    GameState const& state = game.state;
    int const ascensions = state.ascension.main().ascensions;
    int const waves = state.waves.total_waves();
    auto const [challenge, board] = with_board(page, game);
    // The painting follows the best wave ever, not the current one, so a new cycle doesn't send
    // the picture back. The inner fills write each half of the subtitle and the outer one joins
    // them: 3 and 120 give "3 ascensions · 120 vagues".
    Box& card = banner_card(
        challenge,
        {.painting = {to_text(zone_for_wave(state.waves->best_wave_ever).id), "backgrounds"},
         .title = "Progression",
         .subtitle = fill(
             "%s · %s",
             {fill("%d ascension%s", {ascensions, plural(ascensions)}), fill("%d vague%s", {waves, plural(waves)})}),
         .badge = [](Box& banner) { banner.picture({"icon_ascension"}, 40).pin(1, 0, BADGE_SHIFT); }});
    card.text("Chaque cycle compte, celui en cours aussi.", BODY);
    leaderboard(board, game, "progress");
}

} // namespace

Page const PROGRESS_PAGE{
    .name = "Progression",
    .icon = {"icon_ascension"},
    .place = Place::board,
    .columns = 2,
    .show = progress_page,
};
