#include "battle/spots.h"

#include <cmath>

namespace {

constexpr Size BODY{64, 96};

// Half axes of what somebody's feet keep free around them. With the first, plates stand side by side and nobody hides
// behind another; the last will do where the floor is full.
constexpr Size GAPS[] = {{112, 72}, {92, 60}, {64, 34}};

constexpr Size STEP{12, 8};      // of the search nearby
constexpr int STEPS_ACROSS = 16; // each way
constexpr int STEPS_DOWN = 10;
constexpr Size WIDE_STEP{16, 10}; // of the search everywhere

} // namespace

float move_cost(Point way)
{
    return std::sqrt(way.x * way.x + 2.56f * way.y * way.y);
}

bool Spots::stands(Point feet, Search const& search) const
{
    if (feet.x < search.lane.from || feet.x > search.lane.to || feet.y < ground_.top_room() ||
        feet.y > ground_.near_edge())
        return false;
    float const fit = ground_.fit();
    bool const crowded = std::any_of(taken_.begin(), taken_.end(), [&](Point taken) {
        float const across = (feet.x - taken.x) / (search.gap.width * fit);
        float const down = (feet.y - taken.y) / (search.gap.height * fit);
        return across * across + down * down < 1;
    });
    Size const body{BODY.width * fit, BODY.height * fit};
    return !crowded &&
        !ground_.under_tools({feet.x - body.width / 2, feet.y - body.height, body.width, body.height}) &&
        ground_.on_floor(feet, search.half_foot);
}

void Spots::consider(Point feet, Search& search) const
{
    float const cost = move_cost(feet - search.wanted);
    if (cost < search.cost && stands(feet, search)) {
        search.best = feet;
        search.cost = cost;
    }
}

// From the far ones to the near ones, from left to right: of equal ones the first is taken.
void Spots::look_near(Search& search) const
{
    consider(search.wanted, search);
    if (search.found())
        return;
    for (int down = -STEPS_DOWN; down <= STEPS_DOWN; ++down)
        for (int across = -STEPS_ACROSS; across <= STEPS_ACROSS; ++across)
            consider(
                search.wanted +
                    Point{STEP.width * static_cast<float>(across), STEP.height * static_cast<float>(down)},
                search);
}

void Spots::look_everywhere(Search& search) const
{
    Lane const lane = search.lane;
    float top = ground_.arena().bottom();
    for (float const x : {lane.from, (lane.from + lane.to) / 2, lane.to})
        top = std::min(top, ground_.far_edge(x));
    for (float y = std::max(top, ground_.top_room()); y <= ground_.near_edge(); y += WIDE_STEP.height)
        for (float x = lane.from; x <= lane.to; x += WIDE_STEP.width)
            consider({x, y}, search);
}

Point Spots::take(Point wanted, Lane lane, float half_foot)
{
    Search search{wanted, lane, half_foot, {}, wanted};
    for (Size const& gap : GAPS)
        if (!search.found()) {
            search.gap = gap;
            look_near(search);
        }
    if (!search.found())
        look_everywhere(search);
    taken_.push_back(search.best);
    return search.best;
}
