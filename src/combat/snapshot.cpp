/*
 * Turns the state of a raid fight into named fields and back again. write_snapshot makes one row
 * for each healer, hero and enemy and hands the rows to Fields; each row then describes its unit
 * in a single method that serves both directions, with f.reading() telling them apart. When
 * writing, the set of seated classes decides which fields are left out. When reading, every
 * optional field is asked for, since the reader does not go by that set, and the values go
 * straight into the units the rows point to.
 */
#include "combat/snapshot.h"

#include "combat/inner.h"

namespace {

constexpr double MOST_HEALTH = 1e15;

// What these lay on the party, everybody sees. Of a mate of any other class nothing more is shown.
constexpr IdSet<ClassId> SEEN_BY_MATES{
    ClassId::druid, ClassId::necromancer, ClassId::enchantress, ClassId::illusionist};

// Ties a field's name to the member that holds it, so that one row in the table below covers both
// writing and reading. Rows that give no class get ClassId::none.
struct AilmentKey {
    std::string_view key;
    double Ailments::*time;
    ClassId only_with{}; // none: always
};
constexpr AilmentKey AILMENTS[] = {
    {"poison_time", &Ailments::poison_time},
    {"stun_time", &Ailments::stun_time},
    {"curse_time", &Ailments::curse_time},
    {"wound_time", &Ailments::wound_time},
    {"bomb_time", &Ailments::bomb_time},
    {"mark_time", &Ailments::mark_time},
    {"brand_time", &Ailments::brand_time},
    {"sweep_time", &Ailments::sweep_time},
    {"dark_time", &Ailments::dark_time},
    {"scarab_time", &Ailments::scarab_time},
    {"lava_time", &Ailments::lava_time},
    {"hourglass_time", &Ailments::hourglass_time, ClassId::chronomancer},
    {"debt", &Ailments::debt, ClassId::chronomancer},
    {"stasis_time", &Ailments::stasis_time, ClassId::chronomancer},
};

// Who it is. The mirror knows it before it reads the row.
void write_hero(Fields& f, Combat const& fight, HeroUnit& hero)
{
    bool healer = hero.is_healer();
    std::string id = unit_text(fight, hero.id);
    std::string name{name_of(hero).text};
    f("index", hero.index);
    f("id", id);
    f("name", name);
    f("is_healer", healer);
    f("healer", hero.healer);
    // A fighter's skill and a hero's trait share one key; the skill goes first, and the trait is
    // told only where there is no skill.
    if (hero.skill != FighterTrait::none)
        f("trait", hero.skill);
    else
        f("trait", hero.trait);
}

void health(Fields& f, double& hp, double& max_hp)
{
    tenths(f, "max_hp", max_hp, MOST_HEALTH);
    tenths(f, "hp", hp, MOST_HEALTH);
    if (!f.reading())
        return;
    // The maximum is mended first because the health is then held to it: 900 of 800 becomes 800 of
    // 800, and 50 of 0 becomes 1 of 1. A maximum of at least 1 can be divided by.
    max_hp = std::max(1.0, max_hp);
    hp = std::min(hp, max_hp);
}

void cooldowns(Fields& f, Seat& seat)
{
    SpellClocks left;
    f.object("cooldowns", [&](Fields& inner) {
        for (Spell const& spell : seat.loadout->spells.spells()) {
            // The writer names only the spells that are still cooling down. The reader cannot know
            // which those are, so it asks for each spell of the loadout and starts from 0.
            double seconds = f.reading() ? 0 : seat.cooldowns.left(spell.id);
            if (f.reading() || seconds > 0)
                tenths(inner, to_text(spell.id), seconds);
            if (seconds > 0)
                left.set(spell.id, seconds);
        }
    });
    // The clocks are replaced as a whole, not merged, so a cooldown the server no longer names is
    // over for the mirror as well.
    if (f.reading())
        seat.cooldowns = left;
}

} // namespace

std::string unit_text(Combat const& fight, UnitId id)
{
    // The ranges are tried from the highest down, as a mate's id is also above fighter. The offset
    // from mate is the seat's index: mate + 1 gives the id of seat 1.
    if (id >= UnitId::mate)
        return "healer:" + fight.seat_at(static_cast<int>(id) - static_cast<int>(UnitId::mate)).id;
    // Strictly above, so the guild's numbers start at 1: fighter + 3 becomes "guild:3".
    if (id > UnitId::fighter)
        return "guild:" + std::to_string(static_cast<int>(id) - static_cast<int>(UnitId::fighter));
    return std::string{id == UnitId::burn ? "burn" : to_text(static_cast<HeroId>(id))};
}

void HeroRow::fields(Fields& f)
{
    // Without a class a field is told in any case. For the others the server looks at who is
    // seated, while the mirror asks for them all.
    auto const told = [&](ClassId id) { return id == ClassId::none || f.reading() || seated.has(id); };
    if (!f.reading())
        write_hero(f, *fight, *hero);
    else if (hero->is_healer())
        f("name", hero->name);
    // One key, two members: a healer keeps her class in class_id, a fighter in fighter. The reader
    // must therefore know which of them the unit is before it gets here.
    if (hero->is_healer()) {
        f("class_id", hero->class_id);
        f("skin", hero->skin);
    } else {
        f("class_id", hero->fighter);
    }
    health(f, hero->hp, hero->max_hp);
    f("alive", hero->alive);
    f("row", hero->row);
    f("elan", hero->elan, {-1, ELAN_MAX});
    tenths(f, "shield", hero->shield.amount, MOST_HEALTH);
    tenths(f, "hot_time", hero->hot.time);
    tenths(f, "hot_power", hero->hot.power);
    for (AilmentKey const& ailment : AILMENTS)
        if (told(ailment.only_with))
            tenths(f, ailment.key, hero->ailments.*ailment.time);
    if (told(ClassId::druid)) {
        tenths(f, "bark_time", hero->boosts.bark.time);
        f("bloom_stacks", hero->boosts.bloom_stacks, at_least(0));
        tenths(f, "bloom_time", hero->boosts.bloom_time);
        tenths(f, "bloom_power", hero->boosts.bloom_power);
    }
    if (told(ClassId::cartomancer)) {
        tenths(f, "force_time", hero->boosts.force.time);
        tenths(f, "chariot_time", hero->boosts.chariot.time);
    }
    if (told(ClassId::illusionist)) {
        tenths(f, "mirror_time", hero->mirror.time);
        f("dodge", hero->dodge, at_least(0));
        tenths(f, "dodge_time", hero->dodge_time);
    }
    if (told(ClassId::scribe))
        SeatLine{*fight, f}.rows("glyphs", hero->glyphs, [](Glyph& glyph, SeatLine::Row& row) {
            row.id(glyph.kind);
            row.number(glyph.left);
        });
    if (told(ClassId::dragon)) {
        tenths(f, "form_time", hero->form_time);
        tenths(f, "wing_time", hero->boosts.wing.time);
    }
    if (told(ClassId::alchemist)) {
        tenths(f, "ember_time", hero->boosts.ember.time);
        tenths(f, "tonic_time", hero->boosts.tonic.time);
    }
}

void EnemyRow::fields(Fields& f)
{
    if (!f.reading()) {
        // Name, family and cast name come from the enemy's table row, not from the unit, and are
        // only written. The row is used unchecked, so the id must have one.
        Enemy const& row = *find_enemy(enemy->id);
        std::string name{to_text(enemy->id)};
        std::string cast{row.cast_name.french()};
        FamilyId family = row.family;
        f("name", name);
        f("family", family);
        f("cast_name", cast);
    }
    auto const told = [&](ClassId id) { return f.reading() || seated.has(id); };
    health(f, enemy->hp, enemy->max_hp);
    f("boss", enemy->boss);
    f("casting", enemy->casting);
    tenths(f, "cast_time", enemy->cast_time);
    f("phase2", enemy->phase2);
    tenths(f, "enraged", enemy->enraged);
    tenths(f, "burn_time", enemy->burn.time);
    tenths(f, "slow_time", enemy->slow.time);
    tenths(f, "slow_ratio", enemy->slow.ratio);
    tenths(f, "bleed_time", enemy->bleed.time);
    if (told(ClassId::chronomancer))
        tenths(f, "freeze_time", enemy->freeze_time);
    if (told(ClassId::alchemist)) {
        tenths(f, "acid_time", enemy->acid.time);
        tenths(f, "corrode_time", enemy->corrode.time);
    }
}

void HealerLine::fields(Fields& f)
{
    SeatLine line{seat->fight, f};
    f("id", seat->id);
    f("name", seat->display_name);
    f("class", seat->plays);
    line.kept("mana", seat->mana);
    // Follows from the loadout, so it is told but never read back into the seat.
    if (double most = seat->loadout->healer.max_mana(); !f.reading())
        tenths(f, "max_mana", most);
    line.id("casting", seat->casting.spell);
    line.hero("target", seat->casting.target);
    line.number("cast_left", seat->casting.left);
    line.number("cast_total", seat->casting.total);
    line.id("queued", seat->queued.spell);
    cooldowns(f, *seat);
    line.hero("unit", seat->unit);
    line.number("party_hot", seat->party_hot.time);
    line.number("party_hot_power", seat->party_hot.power);
    // Has to come before rules_of, which picks the class's own lines by this value.
    if (seat->plays == ClassId::none)
        seat->plays = ClassId::priest; // a server may know others
    // The server writes the class's lines for every seat. The mirror reads them for seat 0, its
    // own player, and for a mate only if her class is in SEEN_BY_MATES.
    bool const own = seat == &seat->fight.healers[0];
    if (!f.reading() || own || SEEN_BY_MATES.has(seat->plays))
        rules_of(seat->plays).line(*seat, line);
}

void write_snapshot(Combat& fight, Fields& out)
{
    // Must be complete before the first hero or enemy row is made, because each row takes the set
    // along as it stands at that moment.
    IdSet<ClassId> seated;
    std::vector<HealerLine> healers;
    for (Seat& seat : fight.healers) {
        seated.add(seat.plays);
        healers.push_back({&seat});
    }
    std::vector<HeroRow> heroes;
    for (HeroUnit& hero : fight.heroes)
        heroes.push_back({&fight, &hero, seated});
    std::vector<EnemyRow> enemies;
    for (EnemyUnit& enemy : fight.enemies)
        enemies.push_back({&enemy, seated});

    tenths(out, "left", fight.raid_left);
    tenths(out, "invuln", fight.invuln_time);
    if (fight.raid.running)
        out("stage", fight.current_wave);
    out("heroes", heroes);
    out("enemies", enemies);
    out("healers", healers);
}
