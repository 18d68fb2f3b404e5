/*
 * Paints the two side strips of a wide window with one blurred, tinted painting, then veils them
 * and darkens their edges. show() stores the painting's name and the strip width, which draw()
 * reads on each pass.
 */
#include "screens/side_bands.h"

void SideBands::show(std::string_view painting, float width)
{
    painting_ = std::string{painting} + "_desktop";
    width_ = width;
}

void SideBands::draw(Canvas& canvas)
{
    constexpr Colour TINT{0.36f, 0.34f, 0.42f, 1};
    constexpr Colour VEIL{0.02f, 0.01f, 0.04f, 0.3f};
    constexpr float SHADOW = 160; // that the game casts on them
    constexpr float VIGNETTE = 220;
    Rect const whole = rect();
    for (bool const left : {true, false}) {
        Rect const band{left ? whole.x : whole.right() - width_, whole.y, width_, whole.height};
        // Held until the turn ends, so that the left band's clip does not also cut the right one.
        auto const kept = canvas.keep();
        canvas.clip(band);
        canvas.blurred({painting_, "backgrounds"}, whole, TINT); // both show parts of one painting
        canvas.fill(band, VEIL);
        // The gradients never exceed the band: at a width of 100 both are 100 wide instead of 160
        // and 220.
        float const shadow = std::min(width_, SHADOW);
        float const vignette = std::min(width_, VIGNETTE);
        Rect const inner{left ? band.right() - shadow : band.x, band.y, shadow, band.height};
        Rect const outer{left ? band.x : band.right() - vignette, band.y, vignette, band.height};
        Colour const clear = grey(0, 0);
        canvas.gradient(inner, left ? clear : grey(0, 0.34f), left ? grey(0, 0.34f) : clear, true);
        canvas.gradient(outer, left ? grey(0, 0.4f) : clear, left ? clear : grey(0, 0.4f), true);
    }
}
