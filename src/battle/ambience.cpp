/*
 * Turns the name of a zone into the style of the sparks that drift through its air. One table row
 * holds the look of a zone, and ambience() finds it by name and translates direction and sway into
 * the angles that SparkStyle takes. Names without a row, such as "raid" or "trial", give nothing.
 */
#include "battle/ambience.h"

#include <cmath>

namespace {

// The rows of the table fill these fields by position, so a field moved or added here must move in
// each row, too. Speed and size stand there as pairs, the least value first.
struct Ambience {
    std::string_view zone{};
    int amount = 0;
    float life = 0;
    Point drift{}; // where it flies
    float least_speed = 0;
    float speed = 0;
    // Negative in the rows of the volcano and the forge, 0 in the others.
    float fall = 0;
    float least_size = 0;
    float size = 0;
    Colour colour{};
    // Widens the spread of directions from 25 to 70 degrees.
    bool sways = false;
};

// clang-format off
constexpr Ambience ZONES[] = {
    // zone    amount life  drift          speed    fall  size     colour                        sways
    {"meadow",   8, 7.0f, {1, -0.2f},      8,  20,   0, 2,    3,    {1.0f, 0.97f, 0.75f, 0.55f},  true},
    {"forest",  12, 6.0f, {0.3f, -1},      4,  14,   0, 2,    4,    {0.85f, 1.0f, 0.45f, 0.8f},   true},
    {"cave",    10, 8.0f, {0.1f, 1},       6,  16,   0, 2,    3,    {0.8f, 0.74f, 0.62f, 0.45f},  false},
    {"swamp",   10, 7.0f, {0, -1},         6,  16,   0, 2,    4,    {0.62f, 0.85f, 0.3f, 0.55f},  true},
    {"ruins",    8, 8.0f, {1, 0.15f},      8,  18,   0, 2,    3,    {0.82f, 0.8f, 0.74f, 0.4f},   false},
    {"volcano", 16, 4.5f, {0.15f, -1},    24,  60, -12, 2,    4,    {1.0f, 0.55f, 0.15f, 0.85f},  true},
    {"desert",  16, 4.0f, {1, 0.1f},      70, 150,   0, 2,    3,    {0.93f, 0.82f, 0.55f, 0.5f},  false},
    {"abyss",   10, 7.0f, {0, -1},        14,  30,   0, 3,    5,    {0.7f, 0.9f, 1.0f, 0.45f},    true},
    {"heavens", 10, 8.0f, {-0.2f, 1},      8,  18,   0, 2,    4,    {1.0f, 0.95f, 0.7f, 0.7f},    true},
    {"glacier", 20, 6.0f, {-0.35f, 1},    30,  60,   0, 2,    4,    {1.0f, 1.0f, 1.0f, 0.8f},     false},
    {"void",    10, 7.0f, {0, -1},         8,  20,   0, 2,    4,    {0.72f, 0.5f, 1.0f, 0.6f},    true},
    {"jungle",  12, 7.0f, {0.35f, 1},      8,  20,   0, 2,    4,    {0.78f, 0.95f, 0.45f, 0.7f},  true},
    {"forge",   18, 3.5f, {0.1f, -1},     30,  70, -16, 1.5f, 3,    {1.0f, 0.82f, 0.4f, 0.85f},   true},
    {"crystal", 12, 8.0f, {0, -1},         4,  10,   0, 2,    3.5f, {0.62f, 1.0f, 0.95f, 0.7f},   true},
};
// clang-format on

constexpr float DEGREE = 3.14159265f / 180;

} // namespace

std::optional<SparkStyle> ambience(std::string_view zone)
{
    // Names are compared whole and the first match counts, so a second row for the same zone would
    // have no effect.
    auto const row =
        std::find_if(std::begin(ZONES), std::end(ZONES), [zone](Ambience const& look) { return look.zone == zone; });
    if (row == std::end(ZONES))
        return {};
    // The angle is counted from straight up towards the right, with y growing downwards: a drift
    // of {0, -1} gives 0, {1, 0} would give a quarter turn. The length of the drift is lost here;
    // how fast things fly comes from the speeds alone.
    return SparkStyle{
        .count = row->amount,
        .life = row->life,
        .speed = row->speed,
        .least_speed = row->least_speed,
        .turn = std::atan2(row->drift.x, -row->drift.y),
        .spread = (row->sways ? 70 : 25) * DEGREE,
        .fall = row->fall,
        .size = row->size,
        .least_size = row->least_size,
        .first = row->colour,
        .breathes = true,
        .glows = false,
        .ready = true};
}
