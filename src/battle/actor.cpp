/*
 * Moves and draws one figure of the arena. Outside calls start a pose, a leap, a flash or a walk;
 * tick() advances their clocks, and draw() and draw_plate() read them without changing anything.
 * The feet stay at the place where he belongs, while stray and leap shift what is seen. Poses come
 * from the sheet, so it must be set before tick(), play(), rest_as() or draw() is called.
 */
#include "battle/actor.h"

#include "stage/canvas.h"

namespace {

constexpr float HURT_REST = 0.9f; // seconds between two that are shown
constexpr float SHAKE_SECONDS = 0.2f;
constexpr float FLASH_SECONDS = 0.35f;
constexpr float WALK_SECONDS = 0.4f;
constexpr float PULSE_SECONDS = 0.7f;
constexpr double DANGER = 0.25; // share of health

constexpr Colour DANGER_TINT{1, 0.55f, 0.55f, 1};
constexpr Colour ELITE{1.35f, 1.18f, 0.78f, 1};
constexpr Colour RAGE{1, 0.45f, 0.45f, 1};
constexpr Colour SNAP_TINT{0.55f, 1, 0.5f, 1}; // in a plant's mouth
constexpr Colour GHOST_TINT{0.62f, 1, 0.72f, 0.55f};

// Stands for somebody whose pictures a browser still fetches.
void draw_shape(Canvas& canvas, Rect const& body, Colour tint)
{
    constexpr Colour SHADE = rgb(0x46586a);
    float const head = 0.23f * body.height;
    float const neck = 1.5f * head;
    // The trunk begins above the lower end of the head, so no gap shows: at a height of 100 the
    // head reaches down to 46 and the trunk begins at 34.5.
    Rect const trunk{body.x + 0.1f * body.width, body.y + neck, 0.8f * body.width, body.height - neck};
    canvas.fill(trunk, SHADE * tint, 0.28f * body.width);
    canvas.disc({body.middle().x, body.y + head}, head, SHADE * tint);
}

bool is_uncut(Pose pose) // by a blow
{
    return pose == Pose::attack || pose == Pose::cast || pose == Pose::taunt || pose == Pose::victory;
}

} // namespace

float Swing::value() const
{
    // This also answers for a swing that was never started, whose times are all 0, so neither
    // division below meets a zero.
    if (age_ >= out_ + back_)
        return 0;
    if (age_ < out_)
        return far_ * curved(Curve::out, age_ / out_);
    return far_ * (1 - curved(Curve::both, (age_ - out_) / back_));
}

void Actor::tick(float seconds)
{
    pose_age += seconds;
    since_hurt += seconds;
    shaken += seconds;
    // A finished pose gives way to the resting one. The resting pose itself is never ended here,
    // so its age runs on.
    if (pose != resting && sheet->strip(pose).ended(pose_age)) {
        pose = resting;
        pose_age = 0;
    }
    leap.tick(seconds);
    swell.tick(seconds);
    strays.tick(seconds);
    visible.tick(seconds);
    flash.tick(seconds);
}

void Actor::play(Pose next)
{
    if (fallen || sheet->strip(next).frames == 0)
        return;
    if (next == Pose::hurt) {
        // A blow must not break off a strike, and quick blows in a row must not restart the flinch
        // without end. A refused one leaves since_hurt alone, so the wait counts from the last
        // flinch shown.
        if (is_uncut(pose) || since_hurt < HURT_REST)
            return;
        since_hurt = 0;
    }
    pose = next;
    pose_age = 0;
}

void Actor::rest_as(Pose next, bool alive)
{
    // Set before the early return: whoever has no picture for lying down must still stop playing
    // poses.
    fallen = !alive;
    if (next == resting || sheet->strip(next).frames == 0)
        return;
    pose = resting = next;
    pose_age = 0;
}

void Actor::light_up(Colour colour)
{
    flash_colour = colour;
    flash.set(1);
    flash.send(0, FLASH_SECONDS, Curve::straight);
}

void Actor::lunge(float distance)
{
    leap.start(distance, 0.12f, 0.2f);
}

void Actor::anticipate()
{
    swell.start(0.12f, 0.08f, 0.12f);
}

void Actor::shake()
{
    // A shake under way runs to its end; restarting it at each blow would hold the figure near the
    // start of the movement.
    if (shaken >= SHAKE_SECONDS)
        shaken = 0;
}

void Actor::walk_from(Point place)
{
    // Call it once the feet have their new place. With feet at 200 and a start at 140 the way is
    // -60, and he is seen at 140 until strays sinks from 1 to 0.
    way = place - feet;
    strays.set(1);
    strays.send(0, WALK_SECONDS, Curve::both);
}

Rect Actor::body() const
{
    Size const shown{painted.width * scale, painted.height * scale};
    return {feet.x - shown.width / 2, feet.y - shown.height, shown.width, shown.height};
}

Rect Actor::touch_area() const
{
    // Reaches from 112 above the feet to 44 below them, before scale.
    return {feet.x - 56 * scale, feet.y - 112 * scale, 112 * scale, 156 * scale};
}

void Actor::wear(Size body)
{
    // Without a known width the former measure stays.
    if (body.width > 0)
        painted = {body.width * size, body.height * size};
}

Colour Actor::own_tint(float time) const
{
    if (enemy)
        return is_enraged(*enemy.get()) ? mix(tint, RAGE, 0.6f) : tint;
    if (!hero)
        return tint;
    Colour const rest = hero->ailments.snap_time > 0 ? SNAP_TINT : tint;
    if (!hero->alive || hero->health() >= DANGER)
        return rest;
    // Runs from 0 to 2 in each pulse, and the fold below makes it rise and sink: after 0.35 s the
    // danger tint is full, after 0.7 s it is gone.
    float const turn = std::fmod(time, PULSE_SECONDS) / PULSE_SECONDS * 2;
    return mix(rest, DANGER_TINT, turn < 1 ? turn : 2 - turn);
}

Colour Actor::whole_tint() const
{
    Colour const own = hero && hero->is_ghost() ? GHOST_TINT : enemy && enemy->is_elite() ? ELITE : Colour{};
    return mix(own, flash_colour, flash.value());
}

void Actor::draw(Canvas& canvas, float time, bool aimed_at) const
{
    auto const kept = canvas.keep();
    canvas.move(stray() + Point{leap.value(), 0});
    canvas.state.tint = canvas.state.tint.faded(visible.value());

    float const wide = (is_hero ? 1.0f : enemy && enemy->boss ? 1.3f : 0.9f) * scale;
    auto const lie = [&](float radius, Colour colour) { // flat on the floor
        canvas.fill(
            around(feet + Point{0, 2 * scale}, radius * 2 * wide, radius * 0.68f * wide), colour, radius * wide);
    };
    if (aimed_at)
        lie(34, canvas.ink(Ink::heal_fill).faded(0.45f));
    lie(26, grey(0, 0.22f));

    // Comes after the shadow, so the shadow lies still while the figure swings once right and
    // left. Leap and walk were applied earlier and carry both.
    if (shaken < SHAKE_SECONDS)
        canvas.move({5 * scale * std::sin(shaken / SHAKE_SECONDS * 6.2832f), 0});
    auto const has = [&](Pose of) {
        Art const& art = sheet->strip(of).art;
        return art && canvas.pictures.find(art, canvas.theme());
    };
    // A pose whose picture is not there yet falls back to idle, and without that one the plain
    // shape is drawn.
    Pose const shown = has(pose) ? pose : Pose::idle;
    Colour const colours = own_tint(time) * whole_tint();
    if (!has(shown))
        return draw_shape(canvas, body(), colours);
    Strip const& strip = sheet->strip(shown);
    Rect const place = sheet->place(strip, feet, scale * size * (1 + swell.value()));
    canvas.picture(strip.frame(pose_age, shown == Pose::idle), place, colours, !is_hero);
}

void Actor::draw_plate(Canvas& canvas, Rect const& arena) const
{
    if (!stays()) // the next ones may come at once, with theirs
        return;
    auto const kept = canvas.keep();
    canvas.state.tint = canvas.state.tint.faded(visible.value());
    Rect const around_feet = plate.area(canvas.fonts);
    Point at = feet + stray();
    // The area is measured from the feet: a plate from -40 to 40 in an arena from 0 to 400 keeps
    // at.x between 40 and 360. If the plate is wider than the arena, its left end stays inside.
    at.x = std::max(arena.x - around_feet.x, std::min(at.x, arena.right() - around_feet.right())); // also on his way
    plate.draw(canvas, at);
}
