#include "look/ribbon_title.h"

namespace {

constexpr float REACH = 0.28f; // where the sag is measured
constexpr float LIFT = 0.42f;  // of a letter's middle above its foot
constexpr float LEAST = 9;

} // namespace

void RibbonTitle::show(Words const& words, Ribbon const& ribbon, float size)
{
    words_ = words.str();
    ribbon_ = ribbon;
    size_ = size;
    cover();
}

void RibbonTitle::draw(Canvas& canvas)
{
    Rect const card = rect();
    TextStyle style{Face::bold, size_, Ink::light, false, 2, Ink::dark};
    while (style.size > LEAST && canvas.fonts.width(words_, style) > ribbon_.span * card.width)
        --style.size;
    float const left = (card.width - canvas.fonts.width(words_, style)) / 2;
    canvas.letters(words_, style, canvas.ink(Ink::light), [&](float way) {
        float const x = left + way;
        float const t = (x / card.width - 0.5f) / REACH;
        float const y = card.height * (ribbon_.middle + ribbon_.sag * t * t);
        float const lean = std::atan(card.height * ribbon_.sag * 2 * t / REACH / card.width);
        Point const down{-std::sin(lean), std::cos(lean)};
        return Canvas::Stand{Point{card.x + x, card.y + y} + down * (LIFT * style.size), lean};
    });
}
