#include "battle/spots.h"

#include <cmath>

namespace {

constexpr Size CORE{64, 96}; // of a body: no button lies over it, though one may lie over wings

// Half axes of what somebody's feet keep free around them. With the first, nobody hides behind another; the last will
// do where the floor is full. Plates are as large in a low arena, so they are looked after by themselves.
constexpr Size GAPS[] = {{112, 72}, {92, 60}, {64, 34}};

constexpr Size STEP{12, 8};      // of the search nearby
constexpr int STEPS_ACROSS = 16; // each way
constexpr int STEPS_DOWN = 10;
constexpr Size WIDE_STEP{16, 10}; // of the search everywhere

Rect over(Point feet, Size size, float scale)
{
    return {feet.x - size.width * scale / 2, feet.y - size.height * scale, size.width * scale, size.height * scale};
}

Rect moved(Rect const& rect, Point by)
{
    return {rect.x + by.x, rect.y + by.y, rect.width, rect.height};
}

} // namespace

float move_cost(Point way)
{
    return std::sqrt(way.x * way.x + 2.56f * way.y * way.y);
}

Spots::Standing Spots::standing(Point feet, Stander const& who) const
{
    return {feet, over(feet, who.body, ground_.scale(feet)), moved(who.plate, feet), who.is_hero};
}

bool Spots::hides(Standing const& a, Standing const& b, Covers covers)
{
    if (covers == Covers::everybody)
        return false;
    bool const a_is_nearer = a.feet.y > b.feet.y;
    bool const body_over_plate = a_is_nearer ? overlap(a.body, b.plate) : overlap(b.body, a.plate);
    return overlap(a.plate, b.plate) || (body_over_plate && (covers == Covers::nobody || a.is_hero != b.is_hero));
}

bool Spots::is_crowded(Standing const& here, Search const& search) const
{
    float const fit = ground_.fit();
    return std::any_of(taken_.begin(), taken_.end(), [&](Standing const& taken) {
        float const across = (here.feet.x - taken.feet.x) / (search.gap.width * fit);
        float const down = (here.feet.y - taken.feet.y) / (search.gap.height * fit);
        return across * across + down * down < 1 || hides(here, taken, search.covers);
    });
}

bool Spots::is_cut(Point feet, float reach) const
{
    float const side = reach * ground_.scale(feet);
    return feet.x - side < ground_.arena().x || feet.x + side > ground_.arena().right();
}

bool Spots::stands(Point feet, Search const& search) const
{
    return feet.x >= search.lane.from && feet.x <= search.lane.to && feet.y >= ground_.top_room() &&
        feet.y <= ground_.near_edge() && !is_cut(feet, search.who.reach) &&
        !is_crowded(standing(feet, search.who), search) && !ground_.under_tools(over(feet, CORE, ground_.fit())) &&
        ground_.on_floor(feet, search.who.half_foot);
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

void Spots::look(Search& search) const
{
    for (Size const& gap : GAPS) {
        search.gap = gap;
        look_near(search);
        if (search.found())
            return;
    }
    look_everywhere(search);
}

Point Spots::take(Point wanted, Lane lane, Stander const& who)
{
    Search search{.wanted = wanted, .lane = lane, .who = who, .best = wanted};
    for (Covers const covers : {Covers::nobody, Covers::own_side, Covers::everybody})
        if (!search.found()) {
            search.covers = covers;
            look(search);
        }
    keep(search.best, who);
    return search.best;
}

void Spots::keep(Point feet, Stander const& who)
{
    taken_.push_back(standing(feet, who));
}
