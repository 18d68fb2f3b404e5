/*
 * Measures how far each side of the window is covered, from a display's inner rectangle or from a
 * browser page's own numbers.
 */
#include "stage/covered.h"

#include <array>
#include <cstdlib>
#include <string>

Edges edges_around(Rect const& safe, Rect const& window)
{
    constexpr float MOST = 0.15f;
    if (safe.empty())
        return {};
    // Of a side of 1000, 150 still counts; 151 and negative values give 0.
    auto const within = [](float edge, float side) { return edge > 0 && edge <= side * MOST ? edge : 0; };
    return {
        within(safe.x - window.x, window.width), within(safe.y - window.y, window.height),
        within(window.right() - safe.right(), window.width), within(window.bottom() - safe.bottom(), window.height)};
}

Edges edges_of_page(std::string_view answer, float units_high)
{
    constexpr float LEAST_KEYBOARD = 0.08f;
    std::array<float, 4> numbers{}; // top, bottom, height, keyboard
    for (float& number : numbers) {
        std::size_t const comma = std::min(answer.find(','), answer.size());
        // Missing numbers are read as 0, so the keyboard may be left out.
        number = std::strtof(std::string{answer.substr(0, comma)}.c_str(), nullptr);
        answer.remove_prefix(std::min(comma + 1, answer.size()));
    }
    auto const [top, bottom, height, keyboard] = numbers;
    if (!(height > 0))
        return {};
    // With 400 units and a height of 800, a top of 40 becomes 20. Below, the larger of bar and
    // keyboard counts, not their sum.
    float const unit = units_high / height;
    float const written_on = keyboard >= LEAST_KEYBOARD ? keyboard * units_high : 0;
    return {0, std::max(0.0f, top) * unit, 0, std::max(std::max(0.0f, bottom) * unit, written_on)};
}
