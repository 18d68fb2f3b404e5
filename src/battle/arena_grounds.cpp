/*
 * Reads the table of battle floors and answers questions about it. ground_spec() parses the whole
 * text at its first call and then searches the result by key. Each line is cut at its marks into
 * key, far edge and blocked areas; line_at() later reads the edge between its points.
 */
#include "battle/arena_grounds.h"

#include <algorithm>
#include <cstdlib>

extern std::string_view const GROUNDS_TABLE;

namespace {

// What stands before the mark; the rest stays.
std::string cut(std::string_view& text, char mark)
{
    // Without the mark the whole rest is the piece and nothing remains, which also ends the loop
    // over a last line without a line break.
    std::size_t const end = text.find(mark);
    std::string const piece{text.substr(0, end)};
    text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    return piece;
}

// Takes a copy, since it overwrites the commas and strtof needs a text that ends in a zero byte.
std::vector<float> numbers(std::string text)
{
    std::replace(text.begin(), text.end(), ',', ' ');
    std::vector<float> found;
    char const* at = text.c_str();
    for (char* end = nullptr;; at = end) {
        float const number = std::strtof(at, &end);
        if (end == at)
            return found;
        found.push_back(number);
    }
}

// key | along height, ... | left top width height, ...
GroundSpec read_spec(std::string_view line)
{
    GroundSpec spec;
    spec.key = cut(line, ' ');
    // Drops what stands between the key and the first bar.
    cut(line, '|');
    std::vector<float> const edge = numbers(cut(line, '|'));
    // An incomplete pair at the end is left out.
    for (std::size_t i = 0; i + 1 < edge.size(); i += 2)
        spec.ground.push_back({edge[i], edge[i + 1]});
    std::vector<float> const sides = numbers(std::string{line});
    for (std::size_t i = 0; i + 3 < sides.size(); i += 4)
        spec.blocked.push_back({sides[i], sides[i + 1], sides[i + 2], sides[i + 3]});
    return spec;
}

std::vector<GroundSpec> read_table()
{
    std::vector<GroundSpec> specs;
    for (std::string_view left = GROUNDS_TABLE; !left.empty();)
        if (std::string const line = cut(left, '\n'); !line.empty() && line[0] != '#')
            specs.push_back(read_spec(line));
    return specs;
}

} // namespace

float GroundSpec::line_at(float along) const
{
    // Between (0.2, 0.4) and (0.6, 0.5), along 0.3 lies a quarter of the way, so the line is at
    // 0.425. Outside the points the nearest end counts. The points must be sorted by x, and there
    // must be at least one.
    auto const next =
        std::find_if(ground.begin(), ground.end(), [along](Point const& point) { return point.x >= along; });
    if (next == ground.begin())
        return next->y;
    if (next == ground.end())
        return ground.back().y;
    Point const before = *(next - 1);
    return mix(before.y, next->y, (along - before.x) / std::max(0.0001f, next->x - before.x));
}

GroundSpec const* ground_spec(std::string_view key)
{
    // Never changed after it is filled, so the pointers given out stay valid.
    static std::vector<GroundSpec> const SPECS = read_table();
    auto const found =
        std::find_if(SPECS.begin(), SPECS.end(), [key](GroundSpec const& spec) { return spec.key == key; });
    return found == SPECS.end() ? nullptr : &*found;
}
