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
    lines_.push_back({std::move(tag), std::move(words), stage_.time()});
    if (lines_.size() > MOST_LINES)
        lines_.pop_front();
}

void Journal::log_once(Words words)
{
    std::erase_if(lines_, [&words](Entry const& line) { return line.words.str() == words.str(); });
    log_line(std::move(words));
}
