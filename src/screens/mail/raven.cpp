/*
 * Works out each frame of the flight afresh from the stage's time less the moment of setting out,
 * so nothing moves on from frame to frame. show() has to come before the first draw, because it
 * sets the sheet that the drawing reads. draw() finds the place on the way, draw_bird() takes the
 * sheet's strips or the shapes of this file, and beak() joins bird and letter.
 */
#include "screens/mail/raven.h"

#include "stage/stage.h"

#include <numbers>

namespace {

constexpr float PI = std::numbers::pi_v<float>;
constexpr float SIZE = 1.25f;
constexpr float ARC = 50; // how high its way curves
constexpr float OVER_BOX = 10;
constexpr float LETTER = 26;
constexpr float SHRUNK = 0.45f;

// The drawn one, where there are no pictures
constexpr float BEATS = 2.4f; // a second, and faster without the letter
constexpr Point DRAWN_BEAK{26, -3};
constexpr Colour FEATHERS = rgb(0x1b2230);
constexpr Colour SHEEN = rgb(0x33435c);

void shape(Canvas& canvas, std::initializer_list<Point> corners, Colour colour)
{
    canvas.polygon({corners.begin(), corners.size()}, {&colour, 1});
}

void draw_letter(Canvas& canvas)
{
    Rect const paper{DRAWN_BEAK.x - 4, DRAWN_BEAK.y - 4, 11, 8};
    canvas.fill(paper, rgb(0xf5e8c8));
    canvas.outline(paper, FEATHERS, 1);
    canvas.disc(DRAWN_BEAK + Point{1.5f, 0}, 1.8f, rgb(0xc83c32));
}

void draw_plain_bird(Canvas& canvas, float seconds)
{
    // Time after the drop counts 1.4-fold, added to the beats so far: 2.8 s give 1.8 + 1.4 = 3.2.
    // Multiplying the whole time instead would make the wings jump at that moment.
    float const beats = std::min(seconds, Raven::IN) + 1.4f * std::max(0.0f, seconds - Raven::IN);
    float const phase = beats * 2 * PI * BEATS;
    // The far wing lags a little behind the near one and is drawn first, so that the body covers
    // its root.
    shape(canvas, {{-4, -2}, {1, -4 - 16 * std::sin(phase - 0.5f)}, {9, -2}}, SHEEN);
    shape(canvas, {{-12, -2}, {-24, -8}, {-25, 3}, {-12, 4}}, FEATHERS);
    canvas.fill(around({0, 0}, 27, 16), FEATHERS, 8);
    canvas.disc({13, -5}, 6, FEATHERS);
    shape(canvas, {{17, -7}, {26, -4}, {17, -2}}, rgb(0x5a5d63));
    canvas.disc({14.5f, -6.5f}, 1.5f, rgb(0xf2b134));
    Point const tip{-3, -4 - 20 * std::sin(phase)};
    shape(canvas, {{-6, -2}, tip, {10, -2}}, FEATHERS);
    Point const edge[] = {{-6, -2}, tip};
    canvas.line(edge, 1.5f, SHEEN);
    if (seconds < Raven::IN)
        draw_letter(canvas);
}

Point between(Point from, Point to, float share)
{
    return from + (to - from) * share;
}

} // namespace

void Raven::show(Sprites& sprites, double set_out, Point mailbox)
{
    sheet_ = &sprites.figure("raven_messenger");
    set_out_ = set_out;
    mailbox_ = mailbox;
}

bool Raven::painted() const
{
    return sheet_->strip(Pose::carry).frames > 0;
}

Point Raven::beak() const
{
    // Measured from the bird's middle at the size shown; the drawn bird is scaled by SIZE too,
    // which puts its beak at {32.5, -3.75}.
    return (painted() && sheet_->beak ? *sheet_->beak * sheet_->scale : DRAWN_BEAK) * SIZE;
}

void Raven::draw_bird(Canvas& canvas, Point at, float seconds) const
{
    if (!painted()) {
        auto const kept = canvas.keep();
        canvas.move(at);
        canvas.scale({0, 0}, SIZE, SIZE);
        return draw_plain_bird(canvas, seconds);
    }
    Strip const& flying = sheet_->strip(Pose::fly);
    // Without frames for flying empty it leaves with those for carrying.
    Strip const& strip = seconds < IN || flying.frames == 0 ? sheet_->strip(Pose::carry) : flying;
    float const size = sheet_->scale * SIZE;
    canvas.picture(
        strip.frame(seconds, true), around(at, strip.frame_size.width * size, strip.frame_size.height * size));
}

void Raven::draw(Canvas& canvas)
{
    auto const seconds = static_cast<float>(stage().time() - set_out_);
    Rect const& arena = rect();
    Point const from{arena.x - 70, arena.y + 0.3f * arena.height};
    Point const perch = mailbox_ - beak() - Point{0, OVER_BOX};
    Point const away{arena.right() + 90, arena.y - 80};
    if (seconds < IN) {
        // Quick at first and slowing to a halt at the perch: after half the time 0.71 of the way
        // is done.
        float const share = std::sin(seconds / IN * PI / 2);
        // The lift is 0 at both ends, so the curve meets the perch exactly.
        float const lift = ARC * std::sin(PI * share);
        return draw_bird(canvas, between(from, perch, share) - Point{0, lift}, seconds);
    }
    float const after = seconds - IN;
    if (after < OUT)
        draw_bird(canvas, between(perch, away, 1 - std::cos(after / OUT * PI / 2)), seconds);
    // The letter falls while the bird is already leaving. It starts at the beak, OVER_BOX above
    // the mailbox, and gains speed: a quarter of the way after 0.15 s.
    if (after < FALL) {
        float const share = after / FALL * after / FALL;
        float const side = LETTER * mix(1, SHRUNK, share);
        canvas.picture("icon_letter", around(between(perch + beak(), mailbox_, share), side, side));
    }
}
