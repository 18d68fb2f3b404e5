// Lines, arcs and polygons, with smooth edges: inside they are full, and over the last pixel they fade.
#include "stage/canvas.h"

#include <cmath>

namespace {

// Length 1, or shorter for points closer than 0.0001, so that equal points give no division by
// zero. (0, 0) to (3, 4) gives (0.6, 0.8).
Point direction(Point from, Point to)
{
    Point const way = to - from;
    return way * (1 / std::max(0.0001f, std::hypot(way.x, way.y)));
}

constexpr Point beside(Point along)
{
    // A quarter turn to the left as seen on the screen, where y grows downwards: (1, 0) gives (0,
    // -1).
    return {along.y, -along.x};
}

// From a corner of a line to the corner of its edge, for a width of 2. Sharp turns are cut off.
Point mitre(Point before, Point after)
{
    constexpr float LEAST = 0.3f;
    // 1 plus the cosine of the turn. Straight on, it is 2 and the result has length 1; at a right
    // angle it is 1 and the length is 1.41. The limit keeps the length below 2.6 where the line
    // almost turns back.
    float const open = 1 + before.x * after.x + before.y * after.y;
    return (beside(before) + beside(after)) * (1 / std::max(LEAST, open));
}

} // namespace

void Canvas::gradient(Rect const& r, Colour from, Colour to, bool across)
{
    Colour const right = across ? to : from;
    Colour const left = across ? from : to;
    add({{{r.x, r.y}, {r.right(), r.y}, {r.right(), r.bottom()}, {r.x, r.bottom()}}, {from, right, to, left}});
}

// Half a disc.
void Canvas::line_end(Point end, Point outwards, float width, Colour colour)
{
    // `outwards` must have length 1. The piece begins right at the line's end, so it covers
    // nothing of the line.
    Point const side = beside(outwards) * (width / 2);
    Point const tip = outwards * (width / 2);
    add(
        {{end + side, end + side + tip, end - side + tip, end - side},
         {colour, colour, colour, colour},
         rounded,
         NONE,
         {0.5f, 0, 0.5f, 1},
         {width, width, width / 2, 0}});
}

// Slices that meet without covering each other, so see-through colours stay even.
void Canvas::line(std::span<Point const> points, float width, Colour colour)
{
    if (points.size() < 2)
        return;
    std::size_t const last = points.size() - 1;
    // A triangle needs four points here, the last on the first.
    bool const closed = last > 2 && std::hypot(points[0].x - points[last].x, points[0].y - points[last].y) < 0.01f;
    auto const along = [&](std::size_t slice) { return direction(points[slice], points[slice + 1]); };
    auto const joint = [&](std::size_t i) {
        // At an open end both slices are the same, which cuts it straight. Closed, the first and
        // the last point use the same two slices, so the seam fits.
        std::size_t const before = i > 0 ? i - 1 : closed ? last - 1 : 0;
        std::size_t const after = i < last ? i : closed ? 0 : last - 1;
        return mitre(along(before), along(after));
    };
    // Half a pixel to each side. Width 4 at sharpness 1 gives 2.5, 1.5, -1.5 and -2.5; up to a
    // width of one pixel the full band in the middle shrinks to nothing.
    float const edge = std::min(0.5f / sharpness, width / 2);
    float const edges[] = {width / 2 + edge, width / 2 - edge, edge - width / 2, -edge - width / 2};
    for (std::size_t i = 0; i < last; ++i)
        for (int band = 0; band < 3; ++band) {
            Colour const outside = colour.faded(band == 0 ? 0.0f : 1.0f);
            Colour const inside = colour.faded(band == 2 ? 0.0f : 1.0f);
            Point const from = joint(i);
            Point const to = joint(i + 1);
            add(
                {{points[i] + from * edges[band], points[i + 1] + to * edges[band],
                  points[i + 1] + to * edges[band + 1], points[i] + from * edges[band + 1]},
                 {outside, outside, inside, inside}});
        }
    if (closed || width * sharpness < 2)
        return;
    line_end(points[0], along(0) * -1, width, colour);
    line_end(points[last], along(last - 1), width, colour);
}

void Canvas::arc(Point middle, float radius, float from, float to, float width, Colour colour)
{
    constexpr int MOST = 96;
    // Larger arcs get more slices: a full turn at radius 100 gives 6.28 * 10 * 0.8, so 50. Its
    // ends meet, so `line` closes it.
    int const slices = std::clamp(static_cast<int>(std::abs(to - from) * std::sqrt(radius) * 0.8f), 3, MOST);
    std::array<Point, MOST + 1> points;
    for (int i = 0; i <= slices; ++i) {
        float const angle = mix(from, to, static_cast<float>(i) / static_cast<float>(slices));
        points[static_cast<std::size_t>(i)] = middle + Point{std::cos(angle), std::sin(angle)} * radius;
    }
    line(std::span{points}.first(static_cast<std::size_t>(slices) + 1), width, colour);
}

// Slices around the middle, so stars work, too.
void Canvas::polygon(std::span<Point const> points, std::span<Colour const> colours)
{
    std::size_t const count = points.size();
    float const share = 1 / static_cast<float>(count);
    auto const colour = [&](std::size_t corner) { return colours[colours.size() == 1 ? 0 : corner % count]; };
    Point middle;
    Colour mixed{0, 0, 0, 0};
    float area = 0;
    for (std::size_t i = 0; i < count; ++i) {
        Point const next = points[(i + 1) % count];
        Colour const c = colour(i);
        middle = middle + points[i] * share;
        mixed = {
            mixed.red + c.red * share, mixed.green + c.green * share, mixed.blue + c.blue * share,
            mixed.alpha + c.alpha * share};
        // Sums up to twice the area. The sign tells which way round the corners go, and `edge`
        // takes it over so that plus points outwards either way.
        area += points[i].x * next.y - next.x * points[i].y;
    }
    float const edge = (area > 0 ? 0.5f : -0.5f) / sharpness;
    auto const corner = [&](std::size_t i, float out) {
        Point const before = direction(points[(i + count - 1) % count], points[i % count]);
        Point const after = direction(points[i % count], points[(i + 1) % count]);
        return points[i % count] + mitre(before, after) * out;
    };
    for (std::size_t i = 0; i < count; ++i) {
        // The fan stops half a pixel inside the rim, and the second quad fades from there to half
        // a pixel outside. The middle stands twice because a triangle has to be given as a quad.
        Point const inner[] = {corner(i, -edge), corner(i + 1, -edge)};
        add({{middle, inner[0], inner[1], middle}, {mixed, colour(i), colour(i + 1), mixed}});
        add(
            {{inner[0], corner(i, edge), corner(i + 1, edge), inner[1]},
             {colour(i), colour(i).faded(0), colour(i + 1).faded(0), colour(i + 1)}});
    }
}
