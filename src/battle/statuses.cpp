/*
 * Lists what affects one hero as entries of picture, words and colour. A fallen hero gets one
 * entry at most; a living one goes through harms, guards, heals, boosts and blades, then
 * invulnerability and low health, and the order of these calls is the order of the list. The steps
 * share the growing list itself, since Statuses is a vector whose helpers skip times and amounts
 * too small to show.
 */
#include "battle/statuses.h"

#include "data/classes/scribe.h"
#include "look/inks.h"

namespace {

constexpr double DANGER = 0.3; // of a hero's health
constexpr std::string_view SPELLS = "spells";

// Rounded up, so 0.2 s still reads 1 and a running status does not show 0.
int whole(double seconds)
{
    return static_cast<int>(std::ceil(seconds));
}

// The shortest time of his glyphs of one kind; 0: he has none.
double glyph_left(HeroUnit const& hero, GlyphKind kind)
{
    // Zero doubles as "none found yet", so the first match is taken whatever its time; 5 s and 3 s
    // give 3.
    double least = 0;
    for (Glyph const& glyph : hero.glyphs)
        if (glyph.kind == kind && (least == 0 || glyph.left < least))
            least = glyph.left;
    return least;
}

// It adds no field of its own, so handing it back as the plain vector loses nothing.
struct Statuses : std::vector<StatusEntry> {
    void add(Art const& art, Paint ink, Words words) { push_back({art, std::move(words), ink}); }
    // The words hold one %d for the seconds. A time of zero or less adds nothing, so callers pass
    // times unchecked.
    void lasts(double seconds, Art const& art, Paint ink, Text words)
    {
        if (seconds > 0)
            add(art, ink, fill(words, {whole(seconds)}));
    }
    void holds(double amount, Art const& art, Paint ink, Text words) // less than a point is nothing
    {
        if (amount >= 1)
            add(art, ink, fill(words, {Amount{amount}}));
    }

    void fallen(HeroUnit const& hero);
    void harms(HeroUnit const& hero);
    void guards(HeroUnit const& hero);
    void glyphs(HeroUnit const& hero);
    void heals(HeroUnit const& hero, double party_hot_left);
    void blades(HeroUnit const& hero);
    void boosts(HeroUnit const& hero);
};

void Statuses::fallen(HeroUnit const& hero)
{
    Art const art{"status_dead"};
    Fall const& fall = hero.fell_to;
    // A ghost is told by its time alone, before the cause of the fall is looked at.
    if (hero.is_ghost())
        return lasts(hero.ghost_time, art, Colour{0.62f, 1, 0.72f}, "Spectre %d s");
    // Neither words nor an enemy: the cause is unknown, so just the fall itself is told.
    if (fall.by.empty() && fall.from.id == EnemyId::none)
        return add(art, Ink::health_low, "À terre");
    Value const foe = fall.by.empty() ? enemy_name(fall.from) : Value{fall.by};
    std::string const by = fill("%s", {foe});
    // A blow of less than 1 point leaves its amount out.
    add(art, Ink::health_low, fall.amount < 1 ? by : fill("%s · %s", {foe, Amount{fall.amount}}));
    // back() is the entry just added, so this must follow add; the brief form has no amount.
    back().brief = by;
}

// clang-format off
void Statuses::harms(HeroUnit const& hero)
{
    lasts(hero.ailments.lava_time,      "status_lava",           Ink::lava,        "Lave %d s");
    lasts(hero.ailments.hammer_time,    "status_hammer",         Ink::gold_fill,   "Marteau %d s");
    lasts(hero.ailments.snap_time,      "status_snap",           Ink::snap,        "Happé %d s");
    lasts(hero.ailments.bomb_time,      "status_bomb",           Ink::bomb,        "Bombe %d s");
    lasts(hero.ailments.stun_time,      "status_stun",           Ink::stun,        "Étourdi %d s");
    lasts(hero.ailments.brand_time,     "status_mark",           Ink::health_low,  "Marque %d s");
    lasts(hero.ailments.sweep_time,     "status_mark",           Ink::health_low,  "Balayage %d s");
    lasts(hero.ailments.mark_time,      "status_mark",           Ink::mark,        "Marqué %d s");
    // Shown for any amount above zero, unlike holds, which wants a full point.
    if (hero.ailments.dark_absorb > 0)
        add("status_dark", Ink::darkness, fill("Ténèbres %s", {Amount{hero.ailments.dark_absorb}}));
    // The time just switches this entry on; its seconds are not shown.
    if (hero.ailments.scarab_time > 0)
        add("status_scarab", Ink::scarab, "Scarabées");
    lasts(hero.ailments.curse_time,     "status_curse",          Ink::curse,       "Maudit %d s");
    lasts(hero.ailments.poison_time,    "status_poison",         Ink::poison,      "Poison %d s");
    lasts(hero.ailments.wound_time,     "status_wound",          Ink::wound,       "Anti-soin %d s");
}

void Statuses::guards(HeroUnit const& hero)
{
    holds(hero.shield.amount,           "status_shield",         Ink::shield_fill, "Bouclier %s");
    lasts(hero.boosts.bark.time,        "status_shield",         Ink::shield_fill, "Écorce %d s");
    lasts(hero.ailments.stasis_time,    {"stasis", SPELLS},      Ink::shield_fill, "Stase %d s");
    lasts(hero.ailments.hourglass_time, {"hourglass", SPELLS},   Ink::gold_fill,   "Sablier %d s");
    // The debt waits until the hourglass has run out, so their shared picture never stands for
    // both at once.
    if (hero.ailments.hourglass_time <= 0)
        holds(hero.ailments.debt,       {"hourglass", SPELLS},   Ink::gold_fill,   "Dette %s");
    lasts(hero.mirror.time,             {"mirror", SPELLS},      Ink::shield_fill, "Miroir %d s");
    // Both are needed, a dodge left and time to use it; the words tell the number of dodges.
    if (hero.dodge > 0 && hero.dodge_time > 0)
        add({"dodge", SPELLS}, Ink::shield_fill, fill("Dérobade ×%d", {hero.dodge}));
    glyphs(hero);
    lasts(hero.form_time,               {"metamorph", SPELLS},   Ink::gold_fill,   "Dragon %d s");
    lasts(hero.boosts.wing.time,        {"wing_shelter", SPELLS}, Ink::shield_fill, "Ailes %d s");
}

void Statuses::glyphs(HeroUnit const& hero)
{
    struct Row { GlyphKind kind; std::string_view art; Text words; };
    constexpr Row ROWS[] = {
        {GlyphKind::ward, "glyph_ward", "Glyphe de garde %d s"},
        {GlyphKind::rise, "glyph_rise", "Glyphe de retour %d s"},
        {GlyphKind::mend, "glyph_mend", "Glyphe de vie %d s"},
    };
    // One entry for each kind at most, with the time of the glyph that ends first.
    for (Row const& row : ROWS)
        lasts(glyph_left(hero, row.kind), {row.art, SPELLS}, rgb(glyph_colour(row.kind)), row.words);
}

void Statuses::heals(HeroUnit const& hero, double party_hot_left)
{
    lasts(hero.hot.time,                "status_hot",            Ink::health,      "Rénov. %d s");
    // The party's heal is told when the hero has none of his own running, as both use one picture.
    if (hero.hot.time <= 0)
        lasts(party_hot_left,           "status_hot",            Ink::health,      "Régén. %d s");
    if (hero.boosts.bloom_stacks > 0)
        add("status_bloom", Ink::bloom,
            fill("Floraison ×%d · %d s", {hero.boosts.bloom_stacks, whole(hero.boosts.bloom_time)}));
}

void Statuses::boosts(HeroUnit const& hero)
{
    lasts(hero.boosts.force.time,       {"strength", SPELLS},    Ink::gold_fill,   "Force %d s");
    lasts(hero.boosts.chariot.time,     {"chariot", SPELLS},     Ink::gold_fill,   "Chariot %d s");
    lasts(hero.boosts.ember.time,       {"vial_ember", SPELLS},  Ink::cast,        "Braise %d s");
    lasts(hero.boosts.tonic.time,       {"vial_life", SPELLS},   Ink::health,      "Tonique %d s");
}

void Statuses::blades(HeroUnit const& hero)
{
    struct Row { IdSet<Blade> blades; std::string_view art; Text words; };
    constexpr Row ROWS[] = {
        {{Blade::life},  "blade_life",  "Lame de vie %d s"},
        {{Blade::guard}, "blade_guard", "Lame de garde %d s"},
        {{Blade::echo},  "blade_echo",  "Lame d'écho %d s"},
        {{Blade::life, Blade::guard, Blade::echo}, "arsenal", "Arsenal %d s"},
    };
    // The whole set must match, so three blades together give the arsenal entry alone, and a pair
    // gives none.
    for (Row const& row : ROWS)
        if (hero.enchant == row.blades)
            lasts(hero.enchant_time, {row.art, SPELLS}, Ink::gold_fill, row.words);
}
// clang-format on

} // namespace

std::vector<StatusEntry> statuses(HeroUnit const& hero, double invuln_left, double party_hot_left)
{
    Statuses list;
    if (!hero.alive) {
        list.fallen(hero);
        return list;
    }
    list.harms(hero);
    list.guards(hero);
    list.heals(hero, party_hot_left);
    list.boosts(hero);
    list.blades(hero);
    list.lasts(invuln_left, "status_invuln", Ink::gold_fill, "Divin %d s");
    // At exactly DANGER there is no warning yet.
    if (hero.health() < DANGER)
        list.add("status_danger", Ink::health_low, "En danger");
    return list;
}
