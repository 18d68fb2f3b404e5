/*
 * Draws the way through the waves as a row of dots on a line, with the healer's picture above the
 * present one and flag buttons at the right edge. The wave and the number of floors decide which
 * waves the dots stand for; with no floors, the row shows one stretch of BOSS_EVERY waves. Flags
 * take room from the row, so they must be added before it is arranged. reset drops them before the
 * next build, while the wave, the floors and the marker's position stay.
 */
#include "battle/wave_track.h"

#include "data/waves.h"
#include "look/styles.h"
#include "stage/widgets.h"

#include <numbers>

namespace {

constexpr float HEIGHT = 36;
constexpr float LINE_Y = 25;
constexpr float RADIUS = 6;
constexpr float BOSS_RADIUS = 9;
constexpr float SPACING = 30; // from which on dots have their full size
constexpr float MARKER = 18;
constexpr float LEAP = 200; // a longer way is no way, but another row of waves
constexpr float FLAG_ROOM = 50;
constexpr Size FLAG{44, HEIGHT};
constexpr Colour HERE = rgb(0xfff1c2);

constexpr ButtonStyle flag_of(ButtonArt const& art)
{
    return button_of(art, FLAG.height, 16, {8, 4, 8, 8});
}

void ring(Canvas& canvas, Point middle, float radius, float width, Colour colour)
{
    // The box is half a line's width larger than the radius, to centre the line on it: radius 6
    // and width 2 give 7.
    float const outside = radius + width / 2;
    canvas.outline(around(middle, outside * 2, outside * 2), colour, width, outside);
}

} // namespace

void WaveTrack::show(Art const& healer, int wave, int floors)
{
    healer_ = healer;
    // Waves count from 1; a smaller number would put first_wave and the dots out of step.
    wave_ = std::max(1, wave);
    floors_ = std::max(0, floors);
}

Button& WaveTrack::flag(ButtonStyle const& style, Art const& art, Action press, Colour tint)
{
    // Flags line up from the right in the order of the calls, the first at the edge and each next
    // one 50 further left, which leaves 6 between them.
    float const from_right = FLAG_ROOM * static_cast<float>(flags_++);
    Button& flag = key(art.name).button(style, std::move(press));
    flag.width(FLAG.width).pin(1, 0.5f, {-from_right, 0}).reach(3, 6);
    flag.picture(art, 24).art_tint(tint);
    return flag;
}

WaveTrack& WaveTrack::hold(bool on, bool locked, Action press)
{
    // A locked flag turns grey and draws no arc around the present dot, even if on is set.
    holds_ = on && !locked;
    ButtonStyle const style = flag_of(locked ? GREY : on ? BRASS : PEACH);
    flag(style, "icon_hold", std::move(press), {}).name("hold").tip("Rester sur cette vague");
    return *this;
}

WaveTrack& WaveTrack::second_wind(bool on, Action press)
{
    Text const tip = on ? Text{"Second souffle : une défaite garde la vague"}
                        : "Second souffle coupé : une défaite fait reculer d'une vague";
    flag(flag_of(on ? GREEN : PEACH), "icon_wind", std::move(press), grey(1, on ? 1 : 0.4f)).name("wind").tip(tip);
    return *this;
}

void WaveTrack::reset()
{
    Box::reset();
    // Without this the next build would set its flags further left and squeeze the dots.
    flags_ = 0;
    holds_ = false;
}

float WaveTrack::content_height(float) const
{
    return HEIGHT;
}

int WaveTrack::dots() const
{
    return floors_ > 0 ? floors_ : BOSS_EVERY;
}

int WaveTrack::first_wave() const
{
    // Whole-number division finds the start of the stretch: if BOSS_EVERY were 10, wave 20 would
    // give 11 and wave 21 would give 21.
    return floors_ > 0 ? 1 : (wave_ - 1) / BOSS_EVERY * BOSS_EVERY + 1;
}

int WaveTrack::here() const
{
    // A wave beyond the last floor stays on the last dot: wave 12 of 10 floors gives dot 9.
    return std::clamp(wave_ - first_wave(), 0, dots() - 1);
}

bool WaveTrack::is_boss(int dot) const
{
    return floors_ > 0 || is_boss_wave(first_wave() + dot);
}

float WaveTrack::x_of(int dot) const
{
    float const usable = rect().width - 20 - FLAG_ROOM * static_cast<float>(flags_);
    // Counted from the track's left edge, each dot in the middle of its share. With a width of
    // 320, two flags and 10 dots, 200 are usable, so dot 0 stands at 20 and dot 1 at 40.
    return 10 + usable * (static_cast<float>(dot) + 0.5f) / static_cast<float>(dots());
}

void WaveTrack::arrange()
{
    Box::arrange();
    float const goal = x_of(here());
    // A fresh track or a leap of more than 200 sets the marker down at once; otherwise it glides.
    if (is_new() || std::abs(goal - marker_.value()) > LEAP)
        marker_.set(goal);
    else
        marker_.send(goal, 0.6f);
}

void WaveTrack::draw_dot(Canvas& canvas, int dot, float scale) const
{
    Point const at{rect().x + x_of(dot), rect().y + LINE_Y};
    bool const boss = is_boss(dot);
    // Compares the wave itself, not the clamped dot, so past the last floor the last dot is both
    // done and present; for its filling, present wins.
    bool const done = first_wave() + dot < wave_;
    bool const present = dot == here();
    Colour const gold = canvas.ink(Ink::gold_fill);
    Colour const filling = present ? HERE : done ? gold : canvas.ink(boss ? Ink::boss : Ink::panel);
    float const radius = (boss ? BOSS_RADIUS : RADIUS) * scale;
    canvas.disc(at, radius, filling);
    ring(canvas, at, radius, 2, done || present ? gold : canvas.ink(Ink::soft).faded(0.7f));
    if (boss)
        ring(canvas, at, radius + 3 * scale, 1.5f, canvas.ink(Ink::boss));
    if (present && holds_) {
        constexpr float ROUND = 2 * std::numbers::pi_v<float>;
        // The arc leaves a gap of 0.6 radians and lies outside the boss ring, 5 from the dot
        // against 3.
        canvas.arc(at, radius + 5 * scale, 0.2f, ROUND - 0.4f, 2, canvas.ink(Ink::heal_fill));
    }
}

void WaveTrack::draw(Canvas& canvas)
{
    // A single dot has no neighbour to measure to, so it counts as fully spaced. Dots 20 apart are
    // drawn at two thirds of their size.
    float const spacing = dots() > 1 ? x_of(1) - x_of(0) : SPACING;
    float const scale = std::clamp(spacing / SPACING, 0.5f, 1.0f);
    auto const line = [&](int to, Colour colour) {
        canvas.fill({rect().x + x_of(0), rect().y + LINE_Y - 2, x_of(to) - x_of(0), 4}, colour, 2);
    };
    // The pale line goes first, the gold one over it, and the dots last, so that they cover both.
    line(dots() - 1, canvas.ink(Ink::soft).faded(0.35f));
    line(here(), canvas.ink(Ink::gold_fill));
    for (int dot = 0; dot < dots(); ++dot)
        draw_dot(canvas, dot, scale);
    Point const head{rect().x + marker_.value(), rect().y + MARKER / 2};
    canvas.picture(healer_, around(head, MARKER, MARKER));
}
