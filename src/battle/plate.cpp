#include "battle/plate.h"

#include "data/looks.h"
#include "player/game_state.h"
#include "stage/canvas.h"

#include <cmath>

namespace {

constexpr float WIDTH = 96; // of the lines
constexpr float WIDEST_NAME = 134;
constexpr float NAME_SIZE = 14;
constexpr float SMALL_SIZE = 13;

constexpr double ROOTED = 0.99; // slowed that much

struct TimedStatus {
    double (*left)(EnemyUnit const&);
    Text pattern{};
    Ink ink{};
};
constexpr TimedStatus TIMED[] = {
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
    return static_cast<float>(std::clamp(part / std::max(1.0, of), 0.0, 1.0));
}

// Draws in the figure's own measure: 0, 0 is where it stands.
class Pen {
public:
    Pen(Canvas& canvas, Point feet, float scale) : canvas_{canvas}, feet_{feet}, scale_{scale} {}

    Rect at(Rect const& own) const
    {
        return {feet_.x + own.x * scale_, feet_.y + own.y * scale_, own.width * scale_, own.height * scale_};
    }
    void fill(Rect const& own, Colour colour, float radius) const { canvas_.fill(at(own), colour, radius * scale_); }
    void bar(Rect const& own, float full, Colour colour) const
    {
        fill({own.x, own.y, own.width * full, own.height}, colour, own.height / 2);
    }
    void words(Rect const& own, std::string_view line, float size, Colour ink, Ink contour, float outline) const
    {
        float const shown = std::round(size * scale_ * 2) / 2; // few sizes: each letter is drawn once for each
        canvas_.words(at(own), line, {Face::bold, shown, Ink::text, false, outline, contour}, ink);
    }

private:
    Canvas& canvas_;
    Point feet_;
    float scale_;
};

} // namespace

bool is_enraged(EnemyUnit const& enemy)
{
    return enemy.phase2 || is_furious(enemy);
}

EnemyStatus enemy_status(EnemyUnit const& enemy)
{
    if (enemy.casting) {
        Enemy const* const row = find_enemy(enemy.id);
        Text const name = !row ? Text{} : enemy.sig_casting ? row->sig_name : row->cast_name;
        return {std::string{name.str()}, enemy.sig_casting ? Ink::mark : Ink::cast};
    }
    for (TimedStatus const& row : TIMED)
        if (double const left = row.left(enemy); left > 0)
            return {fill(row.pattern, {static_cast<int>(std::ceil(left))}), row.ink};
    if (enemy.phase2)
        return {std::string{Text{"Enragé"}.str()}, Ink::boss};
    if (is_furious(enemy))
        return {std::string{elite_trait_name(EliteTrait::fury).str()}, Ink::boss};
    return {};
}

Plate plate_of(HeroUnit const& hero)
{
    HeroLook const* const look = find_look(hero.hero);
    return {
        .of_hero = true,
        .of_healer = hero.is_healer(),
        .name = fill("%s", {name_of(hero)}),
        .level = hero.level,
        .health = share(hero.hp, hero.max_hp),
        .shield = share(hero.shield.amount, hero.max_hp),
        .icon = look ? look->icon : std::string_view{}};
}

Plate plate_of(Combat const& fight, EnemyUnit const& enemy)
{
    double const cast = enemy.sig_casting ? SIGNATURE_CAST : CAST_DURATION;
    std::string traits;
    for (EliteTrait trait : all_ids<EliteTrait>())
        if (enemy.traits.has(trait))
            traits += (traits.empty() ? "" : " + ") + std::string{elite_trait_name(trait).str()};
    return {
        .name = fill("%s", {enemy_name(enemy.name())}),
        .level = fight.fight_level,
        .health = share(enemy.hp, enemy.max_hp),
        .cast = enemy.casting ? share(cast - enemy.cast_time, cast) : -1,
        .status = enemy_status(enemy),
        .traits = traits};
}

float Plate::name_width(Fonts const& fonts) const
{
    float const width = fonts.width(name, {Face::bold, NAME_SIZE});
    return width > WIDEST_NAME ? width * SMALL_SIZE / NAME_SIZE : width;
}

void Plate::draw(Canvas& canvas, Point feet, float scale) const
{
    Pen const pen{canvas, feet, scale};
    float const name_wide = name_width(canvas.fonts);
    float const wide = std::max(WIDTH, name_wide);
    float const left = -wide / 2;
    pen.fill({left - 4, 2, wide + 8, of_hero ? 30.0f : 38.0f}, canvas.ink(Ink::panel).faded(0.72f), 8);
    pen.words(
        {left, 3, wide + 2, 15}, name, name_wide > WIDEST_NAME ? SMALL_SIZE : NAME_SIZE,
        canvas.ink(of_healer ? Ink::gold_fill : Ink::text), Ink::outline, 2);
    Colour const track{0.1f, 0.07f, 0.05f, 0.45f};
    if (of_hero) {
        Rect const bar{left, 20, wide, 4};
        pen.fill(bar, track, 2);
        Ink const band = health >= 0.6f ? Ink::health : health >= 0.3f ? Ink::health_mid : Ink::health_low;
        pen.bar(bar, health, canvas.ink(band).faded(0.85f));
        pen.bar(bar, shield, canvas.ink(Ink::shield_fill).faded(0.8f));
    } else {
        Rect const bar{left, 19, wide, 12};
        pen.fill(bar, canvas.ink(Ink::bar), 6);
        pen.bar(bar, health, canvas.ink(Ink::foe));
        if (cast >= 0) {
            pen.fill({left, 32, wide, 7}, canvas.ink(Ink::bar), 3.5f);
            pen.bar({left, 32, wide, 7}, cast, canvas.ink(Ink::cast));
        }
        pen.words(bar, status.words, NAME_SIZE, canvas.ink(status.ink), Ink::dark, 2);
    }
    Point const badge{left - 2 + 4, 4};
    for (auto const& [radius, ink] : {std::pair{13.0f, Ink::dark}, {12.0f, Ink::badge_rim}, {10.0f, Ink::badge}})
        pen.fill(around(badge, radius * 2, radius * 2), canvas.ink(ink), radius);
    pen.words(around(badge, 24, 16), std::to_string(level), SMALL_SIZE, canvas.ink(Ink::light), Ink::dark, 0);
    if (!icon.empty())
        canvas.picture({icon}, pen.at(around({-left, 4}, 18, 18)));
}
