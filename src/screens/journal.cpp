#include "screens/journal.h"

#include "combat/combat.h"
#include "player/game_state.h"
#include "stage/stage.h"

namespace {

constexpr std::size_t MOST_LINES = 40;

} // namespace

void Journal::log_line(Words words)
{
    int const wave = fight_.current_wave;
    bool const floor = fight_.on_floor;
    lines_.push_back({wave, fill(floor ? Text{"Étage %d"} : "Vague %d", {wave}), std::move(words), stage_.time()});
    if (lines_.size() > MOST_LINES)
        lines_.pop_front();
}
