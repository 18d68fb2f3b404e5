#include "screens/lessons/pointing.h"

#include "stage/stage.h"

namespace {

constexpr float ARROW = 13;

// The arrow points down, unless it would lie on something else to press.
bool points_up(Stage const& stage, Rect const& target)
{
    constexpr float AWAY = 24; // its middle
    auto const taken = [&](float y) {
        Widget const* const there = stage.canvas().widget_at({target.middle().x, y});
        return y < 0 || y > stage.screen().height || (there && there->wishes().press);
    };
    return taken(target.y - AWAY) && !taken(target.bottom() + AWAY);
}

} // namespace

void Pointing::show(Rect const& target)
{
    target_ = target;
    from_below_ = points_up(stage(), target);
}

void Pointing::draw(Canvas& canvas)
{
    constexpr Colour RING{1, 0.82f, 0.36f, 1};
    float const beat = stage().beat(0.785f);
    float const grow = -(5 + 2 * beat);
    Rect const ring = target_.inside({grow, grow, grow, grow});
    canvas.outline(ring.inside({-4, -4, -4, -4}), RING.faded(0.12f + 0.16f * beat), 7, 12);
    canvas.outline(ring, RING.faded(0.7f + 0.3f * beat), 3, 12);
    float const way = from_below_ ? 1.0f : -1.0f;
    Point const tip{ring.middle().x, (from_below_ ? ring.bottom() : ring.y) + way * (6 + 5 * beat)};
    Point const corners[] = {tip, tip + Point{-ARROW, way * 1.3f * ARROW}, tip + Point{ARROW, way * 1.3f * ARROW}};
    canvas.polygon(corners, std::array{RING});
}
