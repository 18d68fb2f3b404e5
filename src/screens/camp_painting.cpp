/*
 * Draws the camp's backdrop, the frames of its fire and the glimmer on the well. CampPainting
 * fills its area with sky, then draws a sketch while the picture cannot be found, or else the
 * sides, the painting and whatever closes the gaps above and below it. The order counts, because
 * later layers cover or shade earlier ones. Gaps below and narrow ones beside the painting are
 * filled by stretch, which pulls a thin slice of its edge over them.
 */
#include "screens/camp_painting.h"

#include "screens/camp_layout.h"
#include "stage/stage.h"

namespace {

constexpr std::string_view BACKGROUNDS = "backgrounds";

constexpr Colour SKY = rgb(0x171730);
constexpr Colour NIGHT_SKY = rgb(0x060724); // of the painting's upper corners
constexpr float EDGE_SHADE = 0.85f;         // where the painting ends: as much as beyond it, so no line shows
constexpr float SIDE_SHADE = 0.75f;
constexpr Colour BLURRED_TINT{0.42f, 0.4f, 0.5f, 1};
constexpr float BLURRED_FROM = 0.5f; // share of the painting's width that is free beside it
// A share of the painting, used both down and across: of the tall one it takes 3 of 1280 in
// height, or about 1.7 of 720 in width.
constexpr float SLICE = 3.0f / 1280;

} // namespace

Art CampPainting::painting() const
{
    return {wide_ ? "camp_wide" : "camp", BACKGROUNDS};
}

// A thin slice of the painting drawn over a band of any shape.
void CampPainting::stretch(Canvas& canvas, Rect const& part, Rect const& band, Colour tint) const
{
    // The slice is drawn at its natural size from the band's corner, and the scale around that
    // corner makes it fit. A slice of 720 by 3 over a band of 360 by 30 is scaled by 0.5 across
    // and 10 down. What was kept comes back at the end, so the scale does not reach later drawing.
    auto const kept = canvas.keep();
    Size const whole = wide_ ? CampLayout::WIDE_PAINTING : CampLayout::PAINTING;
    Size const natural{whole.width * part.width, whole.height * part.height};
    canvas.scale({band.x, band.y}, band.width / natural.width, band.height / natural.height);
    canvas.picture({painting().name, BACKGROUNDS, part}, {band.x, band.y, natural.width, natural.height}, tint);
}

void CampPainting::draw(Canvas& canvas)
{
    canvas.fill(rect(), SKY);
    // Looked up on each draw, so the painting replaces the sketch as soon as it can be found.
    if (!canvas.pictures.find(painting(), canvas.theme()))
        return draw_sketch(canvas);
    canvas.clip(rect());
    draw_sides(canvas);
    canvas.picture(painting(), scene_);
    // Gaps of up to half a unit are ignored. The gradient starts at the painting's top in the very
    // colour that fills the gap and fades out further down, which hides the seam.
    if (scene_.y > rect().y + 0.5f) { // on long phones the night goes on above it
        constexpr float DUSK = 90;
        canvas.fill({scene_.x, rect().y, scene_.width, scene_.y - rect().y}, NIGHT_SKY);
        canvas.gradient({scene_.x, scene_.y, scene_.width, DUSK}, NIGHT_SKY, NIGHT_SKY.faded(0));
    }
    if (float const left = rect().bottom() - scene_.bottom(); left > 0.5f) // beside a page
        stretch(canvas, {0, 1 - SLICE, 1, SLICE}, {scene_.x, scene_.bottom(), scene_.width, left}, grey(0.6f));
    constexpr float SOFT = 72; // where the painting ends and its edges go on, darker
    Rect const left{scene_.x, scene_.y, SOFT, scene_.height};
    Rect const right{scene_.right() - SOFT, scene_.y, SOFT, scene_.height};
    if (left.x > rect().x + 0.5f) {
        // Black at 0.85 leaves 0.15 of the light at the outermost edge, the same as the grey of
        // 0.15 that tints the stretched slice next to it.
        canvas.gradient(left, grey(0, EDGE_SHADE), grey(0, 0), true);
        canvas.gradient(right, grey(0, 0), grey(0, EDGE_SHADE), true);
    }
}

// While there is no painting: evening sky, ground, a tent far away and a small fire.
void CampPainting::draw_sketch(Canvas& canvas) const
{
    float const horizon = rect().y + rect().height * 0.52f;
    float const tall = rect().height * 0.13f;
    Rect const sky{rect().x, rect().y, rect().width, horizon - rect().y};
    canvas.gradient(sky, SKY, rgb(0x2a2039));
    canvas.gradient({rect().x, horizon, rect().width, rect().bottom() - horizon}, rgb(0x3a2822), rgb(0x1f1614));
    auto const at = [this](float share) { return rect().x + rect().width * share; };
    Point const tent[] = {{at(0.62f), horizon}, {at(0.82f), horizon - tall}, {at(1.02f), horizon}};
    canvas.polygon(tent, std::array{rgb(0x2a1d24)});

    constexpr Colour EDGE = rgb(0xff7a2f);
    // Placed by the painting's rectangle, while sky, ground and tent follow the whole area. The
    // fire thus keeps its place in the scene when the view has another shape.
    Point const fire{scene_.x + scene_.width / 2, scene_.y + scene_.height * 0.46f};
    canvas.disc(fire, 86, EDGE.faded(0.16f));
    canvas.disc(fire, 52, EDGE.faded(0.22f));
    Point const flame[] = {fire + Point{-13, 6}, fire + Point{0, -30}, fire + Point{13, 6}};
    Point const core[] = {fire + Point{-6, 6}, fire + Point{0, -16}, fire + Point{6, 6}};
    canvas.polygon(flame, std::array{EDGE});
    canvas.polygon(core, std::array{rgb(0xffd48a)});
}

void CampPainting::draw_sides(Canvas& canvas) const
{
    Rect const left{rect().x, rect().y, scene_.x - rect().x, rect().height};
    Rect const right{scene_.right(), rect().y, rect().right() - scene_.right(), rect().height};
    // One wide side decides for both. With a painting 600 wide, a side of more than 300 gives both
    // the blurred picture; otherwise both get the stretched edge.
    bool const far = std::max(left.width, right.width) > scene_.width * BLURRED_FROM;
    for (Rect const& side : {left, right}) {
        // The width is zero or negative where the painting reaches the edge of the area or goes
        // beyond it, and then there is nothing to fill.
        if (side.width <= 0.5f)
            continue;
        auto const kept = canvas.keep();
        canvas.clip(side);
        if (far)
            canvas.blurred(painting(), rect(), BLURRED_TINT);
        else
            stretch(
                canvas, {side.x < scene_.x ? 0 : 1 - SLICE, 0, SLICE, 1},
                {side.x, scene_.y, side.width, scene_.height}, grey(1 - EDGE_SHADE));
    }
    // Darkest at the outer edge and gone where the painting begins, so this shade does not upset
    // the match of brightness there.
    canvas.gradient(left, grey(0, SIDE_SHADE), grey(0, 0), true);
    canvas.gradient(right, grey(0, 0), grey(0, SIDE_SHADE), true);
}

void Flames::draw(Canvas& canvas)
{
    constexpr int FRAMES = 23;
    constexpr int COLUMNS = 6;
    constexpr float WIDE = 1.0f / COLUMNS;
    constexpr float HIGH = 1.0f / 4;
    // Twelve frames a second, so a round of 23 takes about 1.9 seconds. The sheet has 6 columns
    // and 4 rows, and its last cell is never reached. At 0.7 seconds the frame is 8, which lies in
    // column 2 of row 1, both counted from 0.
    int const frame = static_cast<int>(time_ * 12) % FRAMES;
    Rect const part{
        static_cast<float>(frame % COLUMNS) * WIDE, static_cast<float>(frame / COLUMNS) * HIGH, WIDE, HIGH};
    canvas.picture({"fire", "sprites/camp", part}, rect());
}

void WellWater::draw(Canvas& canvas)
{
    constexpr float SECONDS = 1.6f;
    float const light = mix(0.15f, 0.45f, stage().beat(SECONDS));
    auto const kept = canvas.keep();
    canvas.state.glows = true;
    float const radius = rect().width / 2;
    // Flattens the round glow to the shape of the area: at 100 by 40 the scale down is 0.4, so a
    // radius of 50 across becomes 20 down. The state kept above also brings back the glow setting
    // afterwards.
    canvas.scale(rect().middle(), 1, rect().height / rect().width);
    canvas.shadow(around(rect().middle(), 2, 2), Colour{0.55f, 0.85f, 1, light}, radius, 1);
}
