/*
 * Shows blows, heals and rewards in the arena. An attack sets the pose of the striker and then
 * either lets him leap or sends a shot, whose colour and painted strip come from the table by
 * attack kind. The bursts throw sparks from a hero or from a fixed place. Figures are looked up by
 * index at each call, and where one is not there, its part is left out.
 */
#include "battle/attacks.h"

#include "battle/strokes.h"
#include "data/classes/scribe.h"

namespace {

using namespace tone;

// Melee and hammer have no strip because they leap instead of shooting; the card has none because
// it is drawn with a look of its own.
struct ShotRow {
    AttackKind id{};
    Paint colour{};
    std::string_view strip{};
};
using K = AttackKind;
// clang-format off
constexpr std::array SHOTS{
    ShotRow{K::melee},
    ShotRow{K::hammer,   HAMMER},
    ShotRow{K::ranged,   GOLD,      "shot_arrow"},
    ShotRow{K::magic,    Ink::mana, "shot_magic"},
    ShotRow{K::knife,    KNIFE,     "shot_knife"},
    ShotRow{K::nature,   HEAL,      "shot_nature"},
    ShotRow{K::shadow,   SHADOW,    "shot_shadow"},
    ShotRow{K::holy,     HAMMER,    "shot_holy"},
    ShotRow{K::song,     SONG,      "shot_song"},
    ShotRow{K::storm,    STORM,     "shot_storm"},
    ShotRow{K::card,     CARD},
    ShotRow{K::blood,    BLOOD,     "shot_blood"},
    ShotRow{K::tick,     TICK,      "shot_tick"},
    ShotRow{K::needle,   NEEDLE,    "shot_arrow"},
    ShotRow{K::flask,    ACID,      "shot_flask"},
    ShotRow{K::bone,     BONE,      "shot_bone"},
    ShotRow{K::spark,    SPARK,     "shot_spark"},
    ShotRow{K::shard,    SHARD,     "shot_shard"},
    ShotRow{K::ink,      INK,       "shot_ink"},
    ShotRow{K::fireball, FIRE,      "shot_boss"},
};
// clang-format on
static_assert(rows_match_ids(SHOTS));

// All together, upwards and apart.
SparkStyle burst(int count, float life, float spread, float fall, float least_speed, float speed, Size size = {3, 5})
{
    return {
        .count = count,
        .life = life,
        .speed = speed,
        .least_speed = least_speed,
        .spread = spread * WHOLE_TURN / 360,
        .fall = fall,
        .size = size.height,
        .least_size = size.width,
        .glows = false,
        .burst = true};
}

} // namespace

void fire(Arena& arena, Shot const& shot)
{
    // A strip that was never painted gives an effect that counts as false; the shot then flies
    // without a picture, in its colour.
    PaintedEffect const& painted = arena.sprites().effect(shot.strip);
    arena.effects.add(
        {.look = shot.card ? looks::thrown_card : looks::shot,
         .at = shot.from,
         .to = shot.to,
         .colour = shot.colour,
         .life = shot.seconds,
         .painted = painted ? &painted : nullptr});
}

void hero_attack(Arena& arena, int hero, AttackKind kind)
{
    constexpr float LUNGE = 46;
    Actor* const who = arena.hero(hero);
    if (!who)
        return;
    who->play(Pose::attack);
    who->anticipate();
    // Shots go to the first enemy, whichever one the fight has struck.
    Actor const* const whom = arena.enemy(0);
    ShotRow const* const row = find_row(SHOTS, kind);
    // A hero in another form leaps whatever his kind of attack. The leap needs no enemy, while a
    // shot without one is left out and only the pose remains.
    if (who->hero->form_time > 0 || kind == K::melee || kind == K::hammer)
        who->lunge(LUNGE);
    else if (whom)
        fire(
            arena,
            {.from = who->head() + Point{20, 10},
             .to = whom->head() + Point{0, 30},
             .colour = row ? row->colour : GOLD,
             .seconds = 0.32f,
             .strip = row ? row->strip : std::string_view{},
             .card = kind == K::card});
}

void enemy_attack(Arena& arena, int enemy, int hero)
{
    Actor* const who = arena.enemy(enemy);
    if (!who)
        return;
    who->play(Pose::attack);
    who->anticipate();
    Actor const* const whom = arena.hero(hero);
    // A caster whose hero is not in the arena leaps like the others. The shot takes the usual 0.3
    // seconds of Shot, as none are given here.
    if (whom && is_cast(who->enemy->ability))
        fire(
            arena,
            {.from = who->head(), .to = whom->head() + Point{0, 30}, .colour = Ink::foe, .strip = "shot_enemy"});
    else
        who->lunge(-40);
}

void heal_burst(Arena& arena, int hero)
{
    // Starts 40 below the point of the head. The negative fall draws the sparks upwards, unlike
    // that of the coins.
    if (Actor const* const on = arena.hero(hero))
        arena.effects.spark(burst(14, 0.7f, 55, -160, 40, 110), on->head() + Point{0, 40}, {}, HEAL);
}

void glyph_burst(Arena& arena, int hero, GlyphKind kind)
{
    // The same three strokes serve all glyphs; the kind decides the colour alone.
    static constexpr Stroke GLYPH[] = {
        glow(Whom::hero, CHEST, {}, 40, 0.5f),
        ring(Whom::hero, {}, 12, 54, 0.55f),
        sparks(Whom::hero, CHEST, {}, 8, 0.4f, Way::down, {14, 10}),
    };
    play(arena, GLYPH, {.target = hero, .colour = rgb(glyph_colour(kind))});
}

void party_burst(Arena& arena, Paint colour)
{
    // The fallen get no sparks, nor do heroes without a figure in the arena.
    for (HeroUnit const& hero : arena.fight().heroes)
        if (Actor const* const on = hero.alive ? arena.hero(hero.index) : nullptr)
            arena.effects.spark(burst(10, 0.6f, 70, -120, 30, 90), on->head() + Point{0, 40}, {}, colour);
}

void coin_burst(Arena& arena)
{
    Rect const place = arena.rect();
    // On the enemies' side, low down: in an arena of 400 by 300 at its corner 0, 0 this is 312,
    // 216.
    Point const from{place.x + 0.78f * place.width, place.y + 0.72f * place.height};
    arena.effects.spark(burst(24, 0.9f, 40, 260, 160, 320, {4, 7}), from, {}, GOLD);
}
