/*
 * Turns the state of a hero or an enemy into a small plate of words and bars, and draws it at the
 * fighter's feet. The two plate_of() functions read the fight and boil it down to texts and shares
 * from 0 to 1, so the drawing needs nothing but the plate and the canvas. A cast below 0 means
 * that nothing is being cast. An enemy shows one line at most: its most pressing status, else its
 * traits, and during a cast a second bar takes the place of that line.
 */
#include "battle/plate.h"

#include "battle/hero_looks.h"
#include "battle/statuses.h"
#include "data/looks.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "stage/canvas.h"
#include "words/lists.h"

#include <cmath>

namespace {

constexpr float TOP = 3;
constexpr float ENEMY_WIDTH = 96;
constexpr float HERO_WIDTH = 68; // they stand close together
constexpr float BAR = 8;
constexpr float LINE = 20; // of words
constexpr float MARK = 22;
constexpr TextStyle NAME{Face::bold, 18, Ink::text, false, 2, Ink::outline};

constexpr double ROOTED = 0.99; // slowed that much

struct TimedStatus {
    // Gives the seconds left. At 0 or below the status does not count as present.
    double (*left)(EnemyUnit const&);
    Text pattern{};
    Ink ink{};
};
// The order is the ranking, as the first row with time left is the one shown. Rooted has to stand
// before slowed, because both read the same time and the second would otherwise hide the first.
constexpr TimedStatus TIMED[] = {
    {[](EnemyUnit const& enemy) { return enemy.enraged; }, "Frénésie %d s", Ink::boss},
    {[](EnemyUnit const& enemy) { return enemy.focus; }, "Traque %d s", Ink::boss},
    {[](EnemyUnit const& enemy) { return enemy.freeze_time; }, "Figé %d s", Ink::shield_fill},
    {[](EnemyUnit const& enemy) { return enemy.slow.now() >= ROOTED ? enemy.slow.time : 0; }, "Entravé %d s",
     Ink::bloom},
    {[](EnemyUnit const& enemy) { return enemy.slow.time; }, "Ralenti %d s", Ink::bloom},
    {[](EnemyUnit const& enemy) { return enemy.bleed.time; }, "Saigne %d s", Ink::harm},
    {[](EnemyUnit const& enemy) { return enemy.acid.time; }, "Acide %d s", Ink::poison},
    {[](EnemyUnit const& enemy) { return enemy.corrode.time; }, "Corrosion %d s", Ink::poison},
};

bool is_furious(EnemyUnit const& enemy)
{
    return enemy.traits.has(EliteTrait::fury) && enemy.hp < enemy.max_hp * ELITE_FURY_BELOW;
}

float share(double part, double of)
{
    // A whole below 1 counts as 1, which keeps the division from failing at 0. The result is held
    // within 0 and 1: 30 of 120 gives 0.25, a negative part gives 0.
    return static_cast<float>(std::clamp(part / std::max(1.0, of), 0.0, 1.0));
}

void draw_bar(Canvas& canvas, Rect const& bar, float full, Colour colour)
{
    canvas.fill({bar.x, bar.y, bar.width * full, bar.height}, colour, bar.height / 2);
}

} // namespace

bool is_enraged(EnemyUnit const& enemy)
{
    return enemy.enraged > 0 || enemy.phase2 || is_furious(enemy);
}

EnemyStatus enemy_status(EnemyUnit const& enemy)
{
    // A cast comes before any other state. Its ink also colours the cast bar in draw_enemy().
    if (enemy.casting) {
        Enemy const* const row = find_enemy(enemy.id);
        Text const name = !row ? Text{} : enemy.sig_casting ? row->sig_name : row->cast_name;
        return {std::string{name.str()}, enemy.sig_casting ? Ink::mark : Ink::cast};
    }
    // Seconds are rounded up: 2.1 left reads as 3, and the last number shown is 1, not 0.
    for (TimedStatus const& row : TIMED)
        if (double const left = row.left(enemy); left > 0)
            return {fill(row.pattern, {static_cast<int>(std::ceil(left))}), row.ink};
    // States without an end in sight come after the timed ones, so they show only when no
    // countdown is running.
    if (enemy.phase2)
        return {std::string{Text{"Enragé"}.str()}, Ink::boss};
    if (is_furious(enemy))
        return {std::string{elite_trait_name(EliteTrait::fury).str()}, Ink::boss};
    // Empty words make draw() fall back on the traits.
    return {};
}

Plate plate_of(Combat const& fight, HeroUnit const& hero, std::string const& healer_name)
{
    // Only the first of the statuses gets onto the plate. The front may be read only if the list
    // is not empty.
    auto const lies_on_him = statuses(hero, fight.invuln_time, fight.seat_at(0).party_hot_left(hero));
    return {
        .of_hero = true,
        .of_healer = hero.is_healer(),
        .name = shown_name(hero, healer_name),
        .health = share(hero.hp, hero.max_hp),
        .shield = share(hero.shield.amount, hero.max_hp),
        .mark = lies_on_him.empty() ? Art{} : lies_on_him.front().art};
}

Plate plate_of(Combat const& fight, EnemyUnit const& enemy)
{
    // cast_time is what is left, so the bar needs the full length to count up from: with 1 second
    // left of 4 it stands at 0.75.
    double const cast = enemy.sig_casting ? SIGNATURE_CAST : CAST_DURATION;
    Value const name = enemy_name(enemy.name());
    bool const levelled = enemy.boss && !fight.duo_active(); // the duo's grow with their players
    std::string traits;
    for (EliteTrait trait : all_ids<EliteTrait>())
        if (enemy.traits.has(trait))
            append_part(traits, elite_trait_name(trait).str(), " + ");
    return {
        .name = levelled ? fill("%d · %s", {fight.fight_level, name}) : fill("%s", {name}),
        .health = share(enemy.hp, enemy.max_hp),
        .cast = enemy.casting ? share(cast - enemy.cast_time, cast) : -1,
        .status = enemy_status(enemy),
        .traits = traits};
}

float Plate::width(Fonts const& fonts) const
{
    // Name and traits widen the plate, but the status does not: it changes all the time, and
    // draw() shrinks it to fit.
    float const words = std::max(fonts.width(name, NAME), fonts.width(traits, NAME));
    return std::max(of_hero ? HERO_WIDTH : ENEMY_WIDTH, words + 4);
}

float Plate::bar_y() const
{
    return TOP + (name.empty() ? 0 : LINE);
}

Rect Plate::area(Fonts const& fonts) const
{
    float const wide = width(fonts) + 8;
    // Measured from the feet, with 0 in the middle. An enemy's area has room for the line below
    // the bar even when there is none.
    return {-wide / 2, TOP - 2, wide, bar_y() + BAR + (of_hero ? 2 : LINE)};
}

void Plate::draw(Canvas& canvas, Point feet) const
{
    auto const kept = canvas.keep();
    canvas.move(feet);
    float const wide = width(canvas.fonts);
    Rect const bar{-wide / 2, bar_y(), wide, BAR};
    bool const casts = cast >= 0; // which one, is told over the arena
    std::string const& line = status.words.empty() ? traits : status.words;
    // The cast bar takes 2 of gap and 6 of height, together as much as one bar.
    float const bottom = bar.bottom() + (casts ? BAR : line.empty() ? 0 : LINE);
    canvas.fill({bar.x - 4, TOP - 2, wide + 8, bottom - TOP + 5}, canvas.ink(Ink::panel).faded(0.78f), 8);
    canvas.words({bar.x, TOP, wide, LINE - 1}, name, NAME, canvas.ink(of_healer ? Ink::gold : Ink::text));
    canvas.fill(bar, canvas.ink(Ink::bar), BAR / 2);
    if (of_hero)
        draw_hero(canvas, bar);
    else
        draw_enemy(canvas, bar);
    if (casts)
        return;
    TextStyle told = NAME;
    // With words 120 wide and room for 96, the size goes from 18 to 14.4 and is rounded down to
    // 14, so that rounding does not make them too wide again.
    if (float const words = canvas.fonts.width(line, NAME); words > wide) // a long state is written smaller
        told.size = std::floor(NAME.size * wide / words);
    canvas.words(
        {bar.x, bar.bottom(), wide, LINE}, line, told, canvas.ink(status.words.empty() ? Ink::no_mana : status.ink));
}

void Plate::draw_hero(Canvas& canvas, Rect const& bar) const
{
    Ink const band = health >= 0.6f ? Ink::health : health >= 0.3f ? Ink::health_mid : Ink::health_low;
    draw_bar(canvas, bar, health, canvas.ink(band));
    // The shield covers the upper half of the health bar, so it has to be drawn after it, and the
    // health stays visible below.
    draw_bar(canvas, {bar.x, bar.y, bar.width, BAR / 2}, shield, canvas.ink(Ink::shield_fill));
    canvas.picture(mark, around({bar.right() + MARK / 2, bar.y - 2}, MARK, MARK));
}

void Plate::draw_enemy(Canvas& canvas, Rect const& bar) const
{
    draw_bar(canvas, bar, health, canvas.ink(Ink::foe));
    if (cast >= 0)
        draw_bar(canvas, {bar.x, bar.bottom() + 2, bar.width, BAR - 2}, cast, canvas.ink(status.ink));
}
