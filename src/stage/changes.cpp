/*
 * Finds the rectangles in which a new canvas differs from the last picture. `changed_parts` lays
 * both out as quads in painting order and walks through them side by side; whatever is new or gone
 * goes to `add`, which joins rectangles where that is cheaper. The quads only point into the
 * corners and runs they were read from, so these must stay unchanged meanwhile.
 */
#include "stage/changes.h"

#include <cstring>

namespace {

struct Quad {
    Canvas::Corner const* corners;
    Canvas::Run const* run;

    Rect rect() const { return common_part(run->clip, rect_of(corners)); }
    // The corners are compared byte by byte, so the smallest move counts.
    bool operator==(Quad const& other) const
    {
        return run->texture == other.run->texture && run->clip == other.run->clip &&
            std::memcmp(corners, other.corners, 4 * sizeof(Canvas::Corner)) == 0;
    }
};

std::vector<Quad> in_order(std::vector<Canvas::Corner> const& corners, std::vector<Canvas::Run> const& runs)
{
    std::vector<Quad> quads;
    quads.reserve(corners.size() / 4);
    for (Canvas::Run const& run : runs)
        for (std::size_t i = run.first; i < run.first + run.count; ++i)
            quads.push_back({&corners[i * 4], &run});
    return quads;
}

float area(Rect const& rect)
{
    return rect.width * rect.height;
}

// Two parts become one where that costs less than to go through the whole canvas once more.
void add(std::vector<Rect>& parts, Rect part)
{
    constexpr float ONCE_MORE = 1500; // square units
    if (part.empty())
        return;
    for (std::size_t i = 0; i < parts.size();) {
        // Strips of 100 by 10 with a gap of 10 become one: 3000 is no more than 2000 + 1500. With
        // a gap of 30 it is 5000, and they stay apart.
        Rect const both = united(parts[i], part);
        if (area(both) > area(parts[i]) + area(part) + ONCE_MORE) {
            ++i;
            continue;
        }
        part = both;
        parts.erase(parts.begin() + static_cast<std::ptrdiff_t>(i));
        // The grown part may now reach those it was too far from before.
        i = 0;
    }
    parts.push_back(part);
}

} // namespace

Rect rect_of(Canvas::Corner const* quad)
{
    auto const [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
    auto const [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
    return {left, top, right - left, bottom - top};
}

Texture* texture_of(Canvas const& canvas, Canvas::Run const& run)
{
    return run.texture == Canvas::NONE   ? nullptr
        : run.texture == Canvas::LETTERS ? &canvas.fonts.texture
                                         : &canvas.pictures.textures[static_cast<std::size_t>(run.texture)];
}

bool is_sent(Canvas const& canvas, Canvas::Run const& run)
{
    Texture const* const texture = texture_of(canvas, run);
    return !texture || texture->waiting.empty();
}

// Both are read side by side. What is found again a little later stays as it is, and all between has gone; so what
// only changed its place in the order counts as changed, too.
std::vector<Rect> changed_parts(LastPicture const& last, Canvas const& canvas)
{
    constexpr std::ptrdiff_t LITTLE_LATER = 200;
    if (last.screen.width != canvas.screen.width || last.screen.height != canvas.screen.height ||
        last.theme != &canvas.theme())
        return {{0, 0, canvas.screen.width, canvas.screen.height}};
    std::vector<Rect> parts;
    std::vector<Quad> const before = in_order(last.corners, last.runs);
    auto next = before.begin();
    for (Quad const& quad : in_order(canvas.corners, canvas.runs)) {
        auto const end = next + std::min(LITTLE_LATER, before.end() - next);
        // If pixels of the texture still wait, equal corners may show something else, so the quad
        // counts as changed.
        auto const same = is_sent(canvas, *quad.run) ? std::find(next, end, quad) : end;
        if (same == end) {
            add(parts, quad.rect());
            continue;
        }
        // With A B C before and A C now, C is found one further on, and the place of B is painted
        // again.
        for (; next != same; ++next)
            add(parts, next->rect());
        ++next;
    }
    for (; next != before.end(); ++next)
        add(parts, next->rect());
    return parts;
}
