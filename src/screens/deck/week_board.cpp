/*
 * Queues the floors of a card run for the week's board, so that for each week and class only the
 * best result waits. queue_deck_progress reads the open run and passes its score on to
 * queue_deck_score, which compares it with what waits already.
 */
#include "screens/deck/week_board.h"

#include "data/weeks.h"
#include "player/player.h"
#include "screens/game.h"

void queue_deck_score(Game& game, int week, DeckScore const& score, ClassId healer_class)
{
    Profile& profile = game.player.profile;
    if (score.floors <= 0)
        return;
    Healer const& healer = game.state.healer;
    ClassId const plays = healer_class == ClassId::none ? healer.main_healer_class() : healer_class;
    std::string const period = week_id(week);
    // A copy, because entries are dropped from the queue inside the loop.
    std::vector<ScoreEntry> const waiting = profile.scores.pending_scores();
    for (ScoreEntry const& entry : waiting) { // a run tells its floors after each fight: only the best has to wait
        if (entry.board != "deck" || entry.period != period || entry.healer_class != plays)
            continue; // each class has a board of its own
        // More floors win, then fewer turns. With 12 floors in 40 turns waiting, 12 in 45 is
        // ignored and 12 in 38 takes its place.
        if (entry.score > score.floors || (entry.score == score.floors && entry.detail <= score.turns))
            return;
        profile.scores.drop_pending_score(entry.number);
    }
    profile.scores.queue_score(
        {.board = "deck",
         .period = period,
         .score = score.floors,
         .detail = score.turns,
         .healer_class = plays,
         .healer_level = healer.main_healer_level()});
}

void queue_deck_progress(Game& game)
{
    DeckRun const& run = game.state.deck_week->rd_run;
    if (run.exists())
        queue_deck_score(game, run.week, deck::score(run), run.healer_class);
}
