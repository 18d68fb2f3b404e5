#include "screens/lessons/pointing.h"

#include "look/landmarks.h"
#include "stage/stage.h"

namespace {

constexpr float ARROW = 13;

bool stands_in_page(Widget const* widget)
{
    while (widget && widget->wishes().name != landmark::PAGE_LIST)
        widget = widget->parent();
    return widget;
}

// By something else to press, or by what the healer has left: there the arrow would read as a mark.
bool is_taken(Stage& stage, Point at)
{
    Widget const* const there = stage.canvas().widget_at(at);
    Widget const* const left = stage.find("mana");
    bool const acts = there && (there->wishes().press || there->wishes().down);
    return (acts && there->wishes().name != landmark::ARENA) || (left && left->rect().contains(at));
}

// On which side the arrow stands: -1 above, 1 below where the screen ends above. 0: nowhere, as in a page, where it
// would lie on words.
float side_of_arrow(Stage& stage, Widget const& pointed)
{
    constexpr float AWAY = 24; // its middle
    Rect const& target = pointed.rect();
    float const side = target.y < 2 * AWAY ? 1.0f : -1.0f;
    Point const at{target.middle().x, side < 0 ? target.y - AWAY : target.bottom() + AWAY};
    return stands_in_page(&pointed) || is_taken(stage, at) ? 0 : side;
}

} // namespace

void Pointing::show(Widget const& target)
{
    target_ = target.rect();
    side_ = side_of_arrow(stage(), target);
}

void Pointing::draw(Canvas& canvas)
{
    constexpr Colour RING{1, 0.82f, 0.36f, 1};
    constexpr Colour EDGE{0.2f, 0.12f, 0.05f, 0.9f}; // else it is lost before a bright sky
    float const beat = stage().beat(0.785f);
    float const grow = -(5 + 2 * beat);
    Rect const ring = target_.inside({grow, grow, grow, grow});
    canvas.outline(ring.inside({-4, -4, -4, -4}), RING.faded(0.12f + 0.16f * beat), 7, 12);
    canvas.outline(ring.inside({-1, -1, -1, -1}), EDGE, 5, 13);
    canvas.outline(ring, RING.faded(0.7f + 0.3f * beat), 3, 12);
    if (side_ == 0)
        return;
    Point const tip{ring.middle().x, (side_ > 0 ? ring.bottom() : ring.y) + side_ * (6 + 5 * beat)};
    Point const corners[] = {
        tip, tip + Point{-ARROW, side_ * 1.3f * ARROW}, tip + Point{ARROW, side_ * 1.3f * ARROW}, tip};
    canvas.polygon(std::span{corners}.first(3), std::array{RING});
    canvas.line(corners, 2, EDGE);
}
