/*
 * Keeps the latest 40 lines of a fight, each with the place and the time at which it was logged.
 */
#include "screens/journal.h"

#include "combat/combat.h"
#include "player/game_state.h"
#include "stage/stage.h"

namespace {

constexpr std::size_t MOST_LINES = 40;

Words place_of(Combat const& fight)
{
    if (fight.raid_active())
        return fight.duo_active() ? Text{"Duo"} : "Raid";
    return fill(fight.on_floor ? Text{"Étage %d"} : "Vague %d", {fight.current_wave});
}

} // namespace

void Journal::log_line(Words words)
{
    log_line(place_of(fight_), std::move(words));
}

void Journal::log_line(Words tag, Words words)
{
    auto const elsewhere = [&tag](Entry const& line) { return line.tag.str() != tag.str(); };
    auto const told_again = [&words](Entry const& line) { return line.words.str() == words.str(); };
    // Searching from the back, this finds where the latest run of lines with this tag begins.
    // After "Vague 3", "Vague 4", "Vague 4", only the last two are searched for a repeat, so the
    // same words from an earlier wave stay.
    auto const since = std::find_if(lines_.rbegin(), lines_.rend(), elsewhere).base();
    lines_.erase(std::remove_if(since, lines_.end(), told_again), lines_.end());
    lines_.push_back({std::move(tag), std::move(words), stage_.time()});
    if (lines_.size() > MOST_LINES)
        lines_.pop_front();
}
