/*
 * Sets a name along a parabola across the card, each letter leaning with the curve. A name too
 * wide for the ribbon first gets smaller letters, down to a least size, and is then squeezed
 * sideways.
 */
#include "look/ribbon_title.h"

#include "stage/legible.h"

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
    float const least = std::max(LEAST, least_letters(stage()));
    TextStyle style{Face::bold, std::max(size_, least), Ink::light, false, 2, Ink::dark};
    float const room = ribbon_.span * card.width;
    while (style.size > least && canvas.fonts.width(words_, style) > room)
        --style.size;
    float const width = canvas.fonts.width(words_, style);
    float const narrow = std::min(1.0f, room / width);
    float const left = (card.width - width) / 2;
    auto const kept = canvas.keep();
    canvas.scale(card.middle(), narrow, 1);
    canvas.letters(words_, style, canvas.ink(Ink::light), [&](float way) {
        float const x = left + way;
        // At 28 % of the width beside the middle t is 1 and the full sag applies: unsqueezed, that
        // is x = 156 on a card of 200. The squeeze counts too, as it draws the letters towards the
        // middle.
        float const t = (x / card.width - 0.5f) * narrow / REACH;
        float const y = card.height * (ribbon_.middle + ribbon_.sag * t * t);
        float const lean = std::atan(card.height * ribbon_.sag * 2 * t / REACH / card.width);
        Point const down{-std::sin(lean), std::cos(lean)};
        return Canvas::Stand{Point{card.x + x, card.y + y} + down * (LIFT * style.size), lean};
    });
}
