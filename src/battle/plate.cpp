#include "battle/plate.h"

#include "battle/statuses.h"
#include "data/looks.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "stage/canvas.h"

#include <cmath>

namespace {

constexpr float ENEMY_WIDTH = 96;
constexpr float HERO_WIDTH = 72; // they stand close together
constexpr float HERO_HEIGHT = 24;
constexpr float ENEMY_HEIGHT = 28;
constexpr float LINE_HEIGHT = 13; // of what is the matter with an enemy
constexpr float LINE_SIZE = 11;   // of its letters, at least
constexpr float MARK = 14;
constexpr float MARKS_Y = 26;
constexpr float BADGE = 13;
constexpr float BADGE_Y = 6;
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
    return static_cast<float>(std::clamp(part / std::max(1.0, of), 0.0, 1.0));
}

void draw_bar(Canvas& canvas, Rect const& bar, float full, Colour colour)
{
    canvas.fill({bar.x, bar.y, bar.width * full, bar.height}, colour, bar.height / 2);
}

TextStyle fitting(Fonts const& fonts, std::string const& words, float room)
{
    TextStyle style = SMALL_TAG;
    style.size = std::clamp(style.size * room / std::max(1.0f, fonts.width(words, style)), LINE_SIZE, style.size);
    return style;
}

void draw_badge(Canvas& canvas, Point at, int level)
{
    canvas.disc(at, BADGE, canvas.ink(Ink::dark));
    canvas.disc(at, BADGE - 1, canvas.ink(Ink::badge_rim));
    canvas.disc(at, BADGE - 3, canvas.ink(Ink::badge));
    float const size = level < 100 ? 13 : 10.5f;
    canvas.words(around(at, 24, 16), std::to_string(level), {Face::bold, size}, canvas.ink(Ink::light));
}

} // namespace

bool is_enraged(EnemyUnit const& enemy)
{
    return enemy.enraged > 0 || enemy.phase2 || is_furious(enemy);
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

Plate plate_of(Combat const& fight, HeroUnit const& hero)
{
    HeroLook const* const look = find_look(hero.hero);
    List<Art, 4> marks;
    for (StatusEntry const& status : statuses(hero, fight.invuln_time, fight.seat_at(0).party_hot.time))
        marks.add(status.art); // the first four
    return {
        .of_hero = true,
        .of_healer = hero.is_healer(),
        .name = fill("%s", {name_of(hero)}),
        .level = hero.level,
        .health = share(hero.hp, hero.max_hp),
        .shield = share(hero.shield.amount, hero.max_hp),
        .icon = look ? look->icon : std::string_view{},
        .marks = marks};
}

Plate plate_of(Combat const& fight, EnemyUnit const& enemy)
{
    double const cast = enemy.sig_casting ? SIGNATURE_CAST : CAST_DURATION;
    Enemy const* const row = find_enemy(enemy.id);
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
        .traits = traits,
        .casts = row ? std::array{row->cast_name, row->sig_name} : std::array<Text, 2>{}};
}

float Plate::name_size(Fonts const& fonts) const
{
    return fonts.width(name, {Face::bold, NAME_SIZE}) > WIDEST_NAME ? SMALL_SIZE : NAME_SIZE;
}

float Plate::name_width(Fonts const& fonts) const
{
    return fonts.width(name, {Face::bold, name_size(fonts)});
}

float Plate::width(Fonts const& fonts) const
{
    float wide =
        std::max({of_hero ? HERO_WIDTH : ENEMY_WIDTH, name_width(fonts), fonts.width(traits, SMALL_TAG) + 4});
    for (Text const& possible : casts)
        wide = std::max(wide, fonts.width(possible.str(), {Face::bold, LINE_SIZE}));
    return wide;
}

float Plate::badge_x(Fonts const& fonts) const
{
    return std::min(-width(fonts) / 2, -name_width(fonts) / 2 - BADGE);
}

Rect Plate::area(Fonts const& fonts) const
{
    float const left = badge_x(fonts) - BADGE;
    float const top = BADGE_Y - BADGE;
    float const bottom = of_hero ? MARKS_Y + MARK : 2 + ENEMY_HEIGHT + LINE_HEIGHT;
    return {left, top, width(fonts) / 2 + 4 - left, bottom - top};
}

void Plate::draw(Canvas& canvas, Point feet) const
{
    auto const kept = canvas.keep();
    canvas.move(feet);
    float const wide = width(canvas.fonts);
    float const left = -wide / 2;
    float const badge = badge_x(canvas.fonts);
    float const height = of_hero ? HERO_HEIGHT : ENEMY_HEIGHT + (has_line() ? LINE_HEIGHT : 0);
    canvas.fill({badge, 2, wide / 2 + 4 - badge, height}, canvas.ink(Ink::panel).faded(0.72f), 8);
    TextStyle const style{Face::bold, name_size(canvas.fonts), {}, false, 2, Ink::outline};
    canvas.words({left, 3, wide + 2, 15}, name, style, canvas.ink(of_healer ? Ink::gold_fill : Ink::text));
    of_hero ? draw_hero(canvas, left, wide) : draw_enemy(canvas, left, wide);
    draw_badge(canvas, {badge, BADGE_Y}, level);
}

void Plate::draw_hero(Canvas& canvas, float left, float wide) const
{
    Rect const bar{left, 19, wide, 4};
    Ink const band = health >= 0.6f ? Ink::health : health >= 0.3f ? Ink::health_mid : Ink::health_low;
    canvas.fill(bar, {0.1f, 0.07f, 0.05f, 0.45f}, 2);
    draw_bar(canvas, bar, health, canvas.ink(band).faded(0.85f));
    draw_bar(canvas, bar, shield, canvas.ink(Ink::shield_fill).faded(0.8f));
    canvas.picture({icon}, around({-left, 4}, 18, 18));
    for (int i = 0; i < marks.size(); ++i) {
        float const x = (static_cast<float>(i) - static_cast<float>(marks.size() - 1) / 2) * (MARK + 2);
        canvas.picture(marks[i], around({x, MARKS_Y + MARK / 2}, MARK, MARK));
    }
}

void Plate::draw_enemy(Canvas& canvas, float left, float wide) const
{
    Rect const bar{left, 19, wide, 8};
    canvas.fill(bar, canvas.ink(Ink::bar), 4);
    draw_bar(canvas, bar, health, canvas.ink(Ink::foe));
    Rect const line{left, 28, wide, LINE_HEIGHT};
    if (cast >= 0) {
        canvas.fill(line, canvas.ink(Ink::bar), 4);
        canvas.fill({line.x, line.y, line.width * cast, line.height}, canvas.ink(status.ink), 4);
    }
    std::string const& words = status.words.empty() ? traits : status.words;
    Ink const ink = cast >= 0 ? Ink::light : status.words.empty() ? Ink::no_mana : status.ink;
    canvas.words(line, words, fitting(canvas.fonts, words, wide), canvas.ink(ink));
}
