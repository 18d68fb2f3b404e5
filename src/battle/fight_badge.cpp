/*
 * Paints a round badge with a rim about a green or amber disc: a triangle while the fight runs,
 * two bars while it is paused, with the tip worded to match.
 */
#include "battle/fight_badge.h"

namespace {

constexpr float SIDE = 20;
constexpr Colour RUNNING = rgb(0x4caf6a);
constexpr Colour PAUSED = rgb(0xe0a835);
constexpr Colour RIM = rgb(0xfff1c2);
constexpr Colour SIGN = rgb(0xfffaf0);

} // namespace

void FightBadge::show(bool paused)
{
    paused_ = paused;
    tip(paused ? Text{"Combat en pause"} : "Combat en cours");
}

Widths FightBadge::content_widths() const
{
    return {SIDE, SIDE};
}

float FightBadge::content_height(float) const
{
    return SIDE;
}

void FightBadge::draw(Canvas& canvas)
{
    Point const middle = rect().middle();
    float const radius = SIDE / 2;
    // 0.42 * 10 = 4.2. The bars reach that far to either side and leave a gap of 0.6 * u, about
    // 2.5, between them.
    float const u = 0.42f * radius;
    canvas.disc(middle, radius, RIM);
    canvas.disc(middle, radius - 2, paused_ ? PAUSED : RUNNING);
    if (paused_) {
        canvas.fill({middle.x - u, middle.y - u, 0.7f * u, 2 * u}, SIGN);
        canvas.fill({middle.x + 0.3f * u, middle.y - u, 0.7f * u, 2 * u}, SIGN);
        return;
    }
    Point const corners[] = {
        middle + Point{-0.7f * u, -u}, middle + Point{1.1f * u, 0}, middle + Point{-0.7f * u, u}};
    canvas.polygon(corners, {&SIGN, 1});
}
