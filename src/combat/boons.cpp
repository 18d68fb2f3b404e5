/*
 * Works the player's perks and boons into a fight by changing the hit, blow, heal or cast it is
 * handed, or a hero directly. Shares are read afresh from the player's well or perks at each call,
 * so little is stored here beyond flags and clocks on the hero and the purifier clock. What these
 * effects heal or shield on their own account mostly goes through the first healer's seat, which
 * is the player's. Second wind has to run before phoenix, since both look for a hero at 0 health
 * and the first may lift him above it.
 */
#include "combat/boons.h"

#include "combat/spells.h"
#include "data/trial_cards.h"

namespace {

// Spells that an echo never makes ready again.
constexpr IdSet<SpellKind> WITHOUT_ECHO = {
    SpellKind::invuln,       SpellKind::revive,        SpellKind::melody,           SpellKind::rampart,
    SpellKind::aegis,        SpellKind::verdict,       SpellKind::eternal_vow,      SpellKind::web,
    SpellKind::specter,      SpellKind::cortege,       SpellKind::dead_army,        SpellKind::crow_swarm,
    SpellKind::reaping,      SpellKind::rune_bastion,  SpellKind::great_veil,       SpellKind::masked_ball,
    SpellKind::glyph_rise,   SpellKind::eternal_seal,  SpellKind::time_stop,        SpellKind::metamorph,
    SpellKind::solar_dragon, SpellKind::bronze_dragon, SpellKind::celestial_dragon,
};

// The share comes from the player's well whichever seat or hero is acting.
double boon(Combat const& fight, BoonId id)
{
    return fight.player.well.boon(id);
}

} // namespace

double boons::perk(Combat const& fight, HeroUnit const& hero, PerkKey key)
{
    return hero.healer > 0 ? 0 : fight.player.perks.perk_mod(hero.hero, key); // other healers bring none
}

// The cap keeps the factor from reaching 0 or below however many boons add up, as long as the cap
// itself is under 1. Rampart multiplies what is left: with 0.1 each, a hit of 200 becomes 180,
// then 162.
void boons::stoneskin(Hit& hit)
{
    hit.amount *= 1 - std::min(BOON_STONESKIN_CAP, boon(hit.fight, BoonId::stoneskin));
}

void boons::rampart(Hit& hit)
{
    if (hit.hero.row == PartyRow::front)
        hit.amount *= 1 - std::min(TRIAL_RAMPART_CAP, boon(hit.fight, BoonId::rampart));
}

// Expects the damage to be taken off already. The flag is set only when it really fires, so a hero
// without the boon does not use it up. At 300 maximum health and a share of 0.2 he stands again
// with 60, and never with less than 1.
void boons::second_wind(Hit& hit)
{
    HeroUnit& hero = hit.hero;
    double const share = boon(hit.fight, BoonId::second_wind);
    if (hero.hp > 0 || hero.wind_used || share <= 0)
        return;
    hero.wind_used = true;
    hero.hp = std::max(1.0, hero.max_hp * share);
    Text const told = about(hero, "Second souffle : vous restez debout !", "Second souffle : %s reste debout !");
    hit.fight.say(told, name_of(hero));
}

// Only starts the clock; the hero still falls, and rise brings him back when the clock has run
// out.
void boons::phoenix(Hit& hit)
{
    HeroUnit& hero = hit.hero;
    if (hero.hp > 0 || hero.phoenix_used || !hit.fight.player.well.boon_has(BoonId::phoenix))
        return;
    hero.phoenix_used = true;
    hero.phoenix_time = hit.fight.player.trial_cards.trial_phoenix_delay();
}

// Returns true on the step that revives him as well, so the caller sees him as handled until the
// next step.
bool boons::rise(Combat& fight, HeroUnit& hero, double seconds)
{
    if (hero.alive || hero.phoenix_time <= 0)
        return false;
    run_down(hero.phoenix_time, seconds);
    if (hero.phoenix_time > 0)
        return true;
    fight.revive(hero, boon(fight, BoonId::phoenix));
    fight.say(about(hero, "Phénix : vous vous relevez !", "Phénix : %s se relève !"), name_of(hero));
    return true;
}

double boons::rally(Combat const& fight, HeroUnit const& hero)
{
    return hero.health() >= TRIAL_RALLY_RATIO ? boon(fight, BoonId::rally) : 0;
}

// Judges by the first enemy alone. The factors multiply: with execute 0.2 and slayer 0.1, a blow
// of 100 on a weakened boss deals 132, or 264 if it also crits.
void boons::strike(Blow& blow)
{
    Combat& fight = blow.fight;
    if (fight.enemies.empty())
        return;
    EnemyUnit const& enemy = fight.enemies[0];
    if (enemy.health() < TRIAL_EXECUTE_RATIO)
        blow.damage *= 1 + boon(fight, BoonId::execute);
    if (enemy.boss || enemy.is_elite())
        blow.damage *= 1 + boon(fight, BoonId::slayer);
    // The chance is tested before the roll, so without the boon no random number is drawn.
    if (double const chance = boon(fight, BoonId::hero_crit); chance > 0 && fight.random.chance(chance))
        blow.damage *= 2;
}

// The larger share wins: cleave from several origins does not add up.
void boons::cleave(Blow& blow)
{
    blow.cleave = std::max(blow.cleave, boon(blow.fight, BoonId::cleave));
}

// Reads the damage as it stands, so whatever changes the blow must have run before. Perk and boon
// heal separately to be counted under their own sources.
void boons::lifesteal(Blow& blow)
{
    Seat& player = blow.fight.healers[0];
    player.soothe(blow.hero, blow.damage * perk(blow.fight, blow.hero, PerkKey::lifesteal), Source::lifesteal);
    player.soothe(blow.hero, blow.damage * boon(blow.fight, BoonId::lifesteal), Source::thirst);
}

// Needs gained to be filled in already. A heal of 100 that gained 70 leaves 30 over, which at a
// share of 0.5 becomes a shield of 15.
void boons::overflow(Heal& heal)
{
    double const share = boon(heal.by.fight, BoonId::overflow);
    heal.by.add_shield(heal.hero, (heal.amount - heal.gained) * share, Source::overflow);
}

// Both shares are per second: 0.01 on 200 maximum health gives 2 a second, or 0.2 for a step of
// 0.1.
void boons::regrow(Combat& fight, HeroUnit& hero, double seconds)
{
    Seat& player = fight.healers[0];
    player.soothe(hero, hero.max_hp * perk(fight, hero, PerkKey::regen) * seconds, Source::perk_regen);
    player.soothe(hero, hero.max_hp * boon(fight, BoonId::vitality) * seconds, Source::vitality);
}

// The search for a second hero is made only with the boon; if it finds nobody, nothing is healed.
void boons::splash(Cast& cast, double power)
{
    double const share = boon(cast.fight, BoonId::splash);
    HeroUnit* const next = share > 0 ? most_wounded_for(cast.seat, cast.target) : nullptr;
    if (next)
        cast.seat.heal(*next, power * share, cast.source());
}

// Strictly below the ratio counts as low. The neutral answer is 1, since callers multiply by it.
double boons::font(Seat const& seat)
{
    bool const low = seat.mana < seat.loadout->healer.max_mana() * TRIAL_FONT_RATIO;
    return low ? 1 + boon(seat.fight, BoonId::mana_font) : 1;
}

// Gives back the price and clears the cooldown, so it has to come after the cast has set that
// cooldown, or the reset would be overwritten.
void boons::echo(Cast& cast)
{
    Combat& fight = cast.fight;
    Seat& seat = cast.seat;
    double const chance = boon(fight, BoonId::echo);
    if (chance <= 0 || WITHOUT_ECHO.has(cast.spell.kind) || !fight.random.chance(chance))
        return;
    double const cost = fight.spell_cost_now(cast.spell, seat.index);
    // Who pays with blood has mana that mirrors health, so both are set together and stop at the
    // maximum. The fallen get nothing back, or health would return to a dead unit.
    if (!seat.loadout->healer.uses_blood())
        seat.give_mana(cost);
    else if (seat.stands() && seat.unit)
        seat.mana = seat.unit->hp = std::min(seat.unit->max_hp, seat.unit->hp + cost);
    seat.cooldowns.set(cast.spell.id, 0);
    if (arcana_of(cast.spell.id) == Arcana::none) // a card has left the hand
        fight.say("Écho : %s se relance aussitôt !", cast.spell.name);
}

void boons::dawn(Combat& fight)
{
    double const share = boon(fight, BoonId::dawn);
    for (HeroUnit& hero : fight.standing())
        fight.healers[0].shield(hero, hero.max_hp * share, Source::dawn);
}

// The share is of maximum mana, or of maximum health for those who pay with blood; only the latter
// is a heal and uses the source.
void boons::refill(Seat& seat, double share, Source source)
{
    if (!seat.loadout->healer.uses_blood())
        seat.give_mana(seat.loadout->healer.max_mana() * share);
    else if (seat.unit)
        seat.heal(*seat.unit, seat.unit->max_hp * share, source);
}

void boons::harvest(Combat& fight)
{
    if (double const share = boon(fight, BoonId::harvest); share > 0)
        refill(fight.healers[0], share, Source::blood);
}

// A clock at 0 or below means that the effect is not running, and nothing here starts it.
void boons::purify(Combat& fight, double seconds)
{
    double& clock = fight.inner->purifier_clock;
    if (clock <= 0)
        return;
    clock -= seconds;
    if (clock > 0)
        return;
    // Restarted before anyone is looked for, so a beat with nobody afflicted is spent. What the
    // last step overshot is dropped, not carried over.
    clock = fight.player.trial_cards.trial_purifier_seconds();
    HeroUnit* const hero = first_afflicted(fight);
    if (!hero)
        return;
    clear_ailments(*hero);
    fight.say(about(*hero, "Brise pure : vous voilà purifié !", "Brise pure : %s est purifié !"), name_of(*hero));
}
