/*
 * Shows a pill below the arena with the time fought, then a countdown, then how strong the enrage
 * or fury has become. read turns the fight into a phase, words and an ink; enrage_clock draws
 * them, bumps the pill when the phase moves on and finds a free place for it. It shows only in a
 * running fight that is neither a raid nor mirrored.
 */
#include "screens/enrage_clock.h"

#include "combat/combat.h"
#include "data/trial.h"
#include "data/waves.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/styles.h"
#include "screens/arena_tools.h"
#include "screens/game.h"
#include "stage/stage.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr double FURY_COUNTDOWN = 5; // seconds
constexpr float MARGIN = 4;
constexpr float BELOW = 8; // on the arena's lower frame, under all names
constexpr Frame PILL_FRAME{.inside = {10, 2, 10, 4}, .fill = Colour{0.1f, 0.08f, 0.1f, 0.82f}, .radius = 10};

// The order counts: enrage_clock compares phases with < to see that things got worse.
enum class Phase : std::uint8_t { ahead, soon, now };

struct Reading {
    Phase phase{};
    std::string words;
    Ink ink = Ink::light;
};

Reading read(Combat const& fight)
{
    // Only a value below zero switches to the fury; an enrage_in of exactly 0 still belongs to the
    // enrage and reads as now.
    bool const fury = fight.enrage_in() < 0;
    double const left = fury ? fight.fury_in() : fight.enrage_in();
    double const fought = std::floor(fight.wave_fight_time);
    if (left > (fury ? FURY_COUNTDOWN : WAVE_ENRAGE_WARN))
        return {
            Phase::ahead,
            fill("%s / %s", {clock_text(fought), clock_text(fury ? TRIAL_FURY_DELAY : WAVE_ENRAGE_DELAY)})};
    // Rounded up, so the countdown never shows 0: with 0.2 s left it still says 1.
    if (left > 0)
        return {
            Phase::soon,
            fill(fury ? Text{"Acharnement dans %d s"} : "Enrage dans %d s", {static_cast<int>(std::ceil(left))}),
            fury ? Ink::health : Ink::health_mid};
    // Rounded to tenths before it is put into words: 1.26 becomes 1.3.
    double const times = std::round((fury ? fight.fury_mult() : fight.enrage_mult()) * 10) / 10;
    return {
        Phase::now, fill("%s %s · %s", {fury ? Text{"Acharnement"} : "Enrage", mult_text(times), clock_text(fought)}),
        fury ? Ink::health : Ink::health_low};
}

} // namespace

void enrage_clock(Box& arena, Game& game)
{
    Combat const& fight = game.fight;
    if (fight.state != Combat::State::FIGHTING || fight.raid_active() || fight.mirrored)
        return;
    Reading const now = read(fight);
    Box& pill = arena.column(PILL_FRAME);
    pill.name(landmark::ENRAGE_CLOCK).depth(ARENA_TOOLS);
    pill.text(now.words, {Face::bold, 18, now.ink, false, 3, Ink::dark});
    // The exchange stores the new phase on every run and gives back the last one. Only a step
    // forward bumps the pill; a fall back to ahead, or a pill that has just appeared, stays still.
    if (std::exchange(pill.keep<Phase>(), now.phase) < now.phase && !pill.is_new())
        pill.play({.zoom = 1.5f, .seconds = 0.45f, .curve = Curve::overshoot});

    Stage const& stage = game.stage;
    Rect const fallen = shown_at(stage, landmark::FALLEN); // told in the same corner
    float const tools = std::max(shown_at(stage, "way_out").bottom(), shown_at(stage, "mail_square").bottom());
    pill.at([fallen, tools](Size wish, Rect const& room) {
        float const edge = room.right() - MARGIN;
        // Taken if the two would overlap sideways. With the edge at 396 and a pill 80 wide,
        // something from 300 to 390 is in the way, and the pill then ends at 296.
        bool const taken = !fallen.empty() && fallen.right() > edge - wish.width && fallen.x < edge;
        float const right = taken ? fallen.x - MARGIN : edge;
        float const y = room.bottom() + BELOW - wish.height;
        // If the pill would begin above the lower end of the buttons, it moves left by their
        // width.
        return Rect{right - wish.width - (y < tools ? TOOLS_WIDTH - MARGIN : 0), y, wish.width, wish.height};
    });
}
