/*
 * Draws a familiar from a painted sheet, or from discs, lines and triangles when there is no
 * picture. draw_familiar() tries the sheet with a row for each pose, falls back to draw_by_hand()
 * and lays the snores over either. The portrait tries a strip of idle frames before it takes that
 * same way. All of it is placed within the body's box, with y growing downwards to the floor at
 * GROUND, and moves by the moment's clock alone, so the same moment gives the same figure.
 */
#include "look/familiar_figure.h"

#include "data/familiars.h"

#include <numbers>

namespace {

constexpr int FRAMES = 6;
constexpr float ROWS = static_cast<float>(FamiliarPose::count);
// Needs an entry for each pose in the order of the enum, as frame_at reads it without a check.
constexpr float FRAME_SECONDS[] = {0.22f, 0.12f, 0.5f, 0.14f, 0.1f}; // by pose
constexpr float UNDER_FEET = 2.6f;                                   // that part of a frame hangs below the floor

constexpr float GROUND = FAMILIAR_BODY.height;
constexpr float MIDDLE = FAMILIAR_BODY.width / 2;

// --- Painted ---

Rect frame_at(FamiliarMoment const& moment, float rows)
{
    auto const pose = static_cast<std::size_t>(moment.pose);
    // At 0.12 seconds a frame, a clock of 0.5 gives frame 4, and 0.8 gives 6, which wraps round to
    // 0.
    int const frame = static_cast<int>(moment.clock / FRAME_SECONDS[pose]) % FRAMES;
    float const row = rows > 1 ? static_cast<float>(pose) : 0;
    // In parts of the whole picture, not in pixels: frame 3 of 6 starts at 0.5. A strip with one
    // row uses row 0 for every pose.
    return {static_cast<float>(frame) / FRAMES, row / rows, 1.0f / FRAMES, 1 / rows};
}

bool draw_painted(Canvas& canvas, Art const& frame, bool looks_left) // false: there is no such picture
{
    Piece const found = canvas.pictures.find(frame, canvas.theme());
    if (!found)
        return false;
    // The height is fixed to the body's, and the width follows the picture's proportions, centred
    // on the box.
    float const width = GROUND * found.size.width / found.size.height;
    canvas.picture(frame, {MIDDLE - width / 2, UNDER_FEET, width, GROUND}, {}, looks_left);
    return true;
}

// --- Drawn ---

struct Fur {
    Colour plain;
    Colour dark;
    Colour light;
};

Fur fur_of(FamiliarId id)
{
    Familiar const* const familiar = find_familiar(id);
    // An unknown familiar gets the default colour instead of failing.
    Colour const plain = familiar ? rgb(familiar->colour) : Colour{};
    return {plain, mix(plain, grey(0), 0.45f), mix(plain, grey(1), 0.25f)};
}

void stroke(Canvas& canvas, Point from, Point to, float width, Colour colour)
{
    Point const ends[] = {from, to};
    canvas.line(ends, width, colour);
}

void draw_asleep(Canvas& canvas, Fur const& fur, float clock, float ahead)
{
    // One breath takes about 3.1 seconds. The body grows by up to 0.48 and rises a little at the
    // same time.
    float const breath = 1.2f * std::sin(2 * clock);
    Point const body{MIDDLE, GROUND - 9 - 0.3f * breath};
    // The smaller disc on top leaves a dark rim 1.5 wide; the awake body and the head are outlined
    // in the same way, so the dark disc has to come first.
    canvas.disc(body, 13 + 0.4f * breath, fur.dark);
    canvas.disc(body, 11.5f + 0.4f * breath, fur.plain);
    canvas.disc({MIDDLE + 9 * ahead, GROUND - 9}, 6.5f, fur.light);
    stroke(canvas, {MIDDLE + 7 * ahead, GROUND - 10}, {MIDDLE + 11 * ahead, GROUND - 10}, 1.5f, fur.dark);
}

void draw_eye(Canvas& canvas, Point eye, FamiliarMoment const& moment)
{
    constexpr Colour BLACK{0.1f, 0.08f, 0.08f, 1};
    constexpr int BLINKS_EVERY = 37; // tenths of a second
    // Counts tenths of a second: the eye is shut for one tenth out of every 37, thus once in 3.7
    // seconds. A sad eye stays a slanting line throughout.
    bool const blinks = static_cast<int>(moment.clock * 10) % BLINKS_EVERY == 0;
    if (moment.sad || blinks)
        stroke(canvas, eye - Point{1.5f, 0}, eye + Point{1.5f, moment.sad ? 0.8f : 0}, 1.5f, BLACK);
    else
        canvas.disc(eye, 1.6f, BLACK);
}

void draw_head(Canvas& canvas, Fur const& fur, Point head, float ahead, FamiliarMoment const& moment)
{
    // The ears come before the head, whose disc then covers their lower edge. The tips lean
    // outwards by 1.6.
    for (float const aside : {-4.0f, 4.0f}) {
        Point const foot = head + Point{aside, -5};
        Point const ear[] = {foot + Point{-3, 1}, foot + Point{3, 1}, foot + Point{0.4f * aside, -7}};
        canvas.polygon(ear, {&fur.dark, 1});
    }
    canvas.disc(head, 8.5f, fur.dark);
    canvas.disc(head, 7.2f, fur.light);
    draw_eye(canvas, head + Point{3 * ahead, -1}, moment);
}

void draw_awake(Canvas& canvas, Fur const& fur, float ahead, FamiliarMoment const& moment)
{
    bool const walks = moment.pose == FamiliarPose::walk;
    bool const steps = walks || moment.pose == FamiliarPose::play;
    // Swings between -3 and 3, faster in walking than in play; in other poses it is 0 and the legs
    // stand still.
    float const step = steps ? 3 * std::sin(moment.clock * (walks ? 14.0f : 9.0f)) : 0;
    // The body lifts by half the step, at most 1.5, whichever foot is ahead. Multiplying by ahead,
    // 1 or -1, mirrors the figure.
    Point const body{MIDDLE - 2 * ahead, GROUND - 13 - std::abs(step) / 2};
    Point const tail{-17 * ahead, -12 + 3 * std::sin(3 * moment.clock)};
    // Tail and legs are drawn before the body so that it hides where they join.
    stroke(canvas, body + Point{-9 * ahead, -2}, body + tail, 4, fur.dark);
    for (float const aside : {-6.0f, 6.0f}) {
        // The two feet swing in opposite directions, while their ends stay on the floor.
        float const foot = body.x + aside + (aside > 0 ? step : -step);
        stroke(canvas, body + Point{aside, 6}, {foot, GROUND}, 3.5f, fur.dark);
    }
    canvas.disc(body, 12, fur.dark);
    canvas.disc(body, 10.5f, fur.plain);
    draw_head(canvas, fur, body + Point{11 * ahead, moment.sad ? -5.0f : -11.0f}, ahead, moment);
}

void draw_snores(Canvas& canvas, float clock)
{
    constexpr std::string_view LETTERS[] = {"z", "Z"};
    for (int i = 0; i < 2; ++i) {
        float const side = static_cast<float>(i);
        // Runs from 0 to 1 in about 1.7 seconds and starts over. The second letter is half a round
        // ahead, so one is well visible while the other fades out.
        float const rise = std::fmod(0.6f * clock + 0.5f * side, 1.0f);
        canvas.text(
            LETTERS[i], {49.6f + 10 * rise + 6 * side, 22.4f - 22 * rise}, {Face::text, 12 + 3 * side},
            {0.9f, 0.92f, 1, 1 - rise});
    }
}

void draw_by_hand(Canvas& canvas, FamiliarId id, FamiliarMoment const& moment)
{
    Fur const fur = fur_of(id);
    float const ahead = moment.looks_left ? -1.0f : 1.0f;
    if (moment.pose == FamiliarPose::sleep)
        draw_asleep(canvas, fur, moment.clock, ahead);
    else
        draw_awake(canvas, fur, ahead, moment);
}

} // namespace

void draw_familiar(Canvas& canvas, FamiliarId id, FamiliarMoment const& moment)
{
    Art const frame{to_text(id), "sprites/familiars", frame_at(moment, ROWS)};
    if (!draw_painted(canvas, frame, moment.looks_left))
        draw_by_hand(canvas, id, moment);
    if (moment.pose == FamiliarPose::sleep)
        draw_snores(canvas, moment.clock);
}

void FamiliarPortrait::show(FamiliarId id, float zoom)
{
    id_ = id;
    zoom_ = zoom;
}

void FamiliarPortrait::draw(Canvas& canvas)
{
    auto const kept = canvas.keep();
    // Puts the middle of the figure's floor line on the middle of the lower edge. The offsets are
    // multiplied by the zoom because the scaling comes after the move.
    canvas.move({rect().middle().x - MIDDLE * zoom_, rect().bottom() - GROUND * zoom_});
    canvas.scale({}, zoom_, zoom_);
    FamiliarMoment const moment{.clock = clock_};
    // The moment carries just the clock, so the pose is the default one.
    if (!draw_painted(canvas, {to_text(id_), "sprites/familiars/idle", frame_at(moment, 1)}, false))
        draw_familiar(canvas, id_, moment);
}
