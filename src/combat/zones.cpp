// The rule of the zone, which strikes every few seconds for as long as the wave lasts.
#include "combat/inner.h"
#include "words/numbers.h"

namespace {

// Stands in the place of a hero's index when a pulse singles out nobody.
constexpr int WHOLE_PARTY = -1;

void tell(Combat& fight, HeroUnit const& hero, Text healer, Text other)
{
    // The name goes along in both cases, though only the text for the others has a %s to put it
    // in.
    fight.say(about(hero, healer, other), name_of(hero));
}

void thorns(Combat& fight)
{
    for (HeroUnit& hero : fight.standing())
        fight.hurt(hero, {.amount = hero.max_hp * THORNS_RATIO, .by = "Ronces", .announced = true});
    fight.zone_pulse(ZoneRule::thorns, WHOLE_PARTY, SpellId::none);
}

void rockfall(Combat& fight)
{
    // Needs somebody standing; pass_zone sees to that before it lets the zone pulse.
    HeroUnit& hero = *one_of(fight, fight.standing());
    // A hero who resists is told so, but no pulse is signalled, since nothing has struck. The bog
    // does the same.
    if (!fight.afflict(hero, Threat::stun, ROCKFALL_STUN))
        return tell(fight, hero, "Vous résistez à l'éboulement.", "%s résiste à l'éboulement.");
    tell(fight, hero, "Un éboulement vous étourdit !", "Un éboulement étourdit %s !");
    fight.zone_pulse(ZoneRule::rockfall, hero.index, SpellId::none);
}

void bog(Combat& fight)
{
    HeroUnit& hero = *one_of(fight, fight.standing());
    if (!fight.afflict(hero, Threat::poison, POISON_DURATION))
        return tell(fight, hero, "Vous résistez aux miasmes.", "%s résiste aux miasmes.");
    tell(fight, hero, "Les miasmes vous empoisonnent.", "Les miasmes empoisonnent %s.");
    fight.zone_pulse(ZoneRule::bog, hero.index, SpellId::none);
}

void silence(Combat& fight)
{
    Seat& seat = fight.healers[0];
    List<Spell const*, 16> spoken;
    // Spells still locked or already silenced are no choice, so a pulse always takes away one
    // more. If none is left, it passes without a word.
    for (Spell const& spell : seat.loadout->spells.spells())
        if (seat.loadout->spells.is_spell_unlocked(spell) && seat.silenced.left(spell.id) <= 0)
            spoken.add(&spell);
    if (spoken.empty())
        return;
    Spell const& spell = *spoken[fight.random.pick(spoken.size())];
    seat.silenced.set(spell.id, SILENCE_SECONDS);
    // The silence also reaches a cast under way, but only one of the very spell it picked.
    if (seat.casting.spell == spell.id)
        cancel_cast(seat);
    fight.say("Silence : %s est indisponible %d s.", spell.name, SILENCE_SECONDS);
    fight.zone_pulse(ZoneRule::silence, WHOLE_PARTY, spell.id);
}

void lava(Combat& fight)
{
    HeroUnit* const hero = one_without(fight, &Ailments::lava_time);
    if (!hero)
        return;
    // Set directly and not through afflict, so there is no resisting it, unlike the scarabs and
    // the darkness. This only starts the warning.
    hero->ailments.lava_time = LAVA_WARNING;
    tell(fight, *hero, "La lave monte sous vos pieds !", "La lave monte sous %s : un bouclier, vite !");
    fight.zone_pulse(ZoneRule::lava, hero->index, SpellId::none);
}

void scarabs(Combat& fight)
{
    HeroUnit* const hero = one_without(fight, &Ailments::scarab_time);
    // No text for a hero who resists: the pulse is simply lost, as it is when nobody is left
    // without scarabs.
    if (!hero || !fight.afflict(*hero, Threat::scarab, SCARAB_DURATION))
        return;
    tell(fight, *hero, "Des scarabées vous rongent !", "Des scarabées rongent %s : un soin les chasse !");
    fight.zone_pulse(ZoneRule::scarabs, hero->index, SpellId::none);
}

void darkness(Combat& fight)
{
    HeroUnit* const hero = one_without(fight, &Ailments::dark_time);
    if (!hero || !fight.afflict(*hero, Threat::dark, DARKNESS_DURATION))
        return;
    tell(
        fight, *hero, "Les ténèbres vous enveloppent !",
        "Les ténèbres enveloppent %s : soignez-les pour les briser !");
    fight.zone_pulse(ZoneRule::darkness, hero->index, SpellId::none);
}

void thin_air(Combat& fight)
{
    // Set, not added to: a pulse that comes while the air is still thin starts the time afresh.
    // The text gives only the part above 1, so a multiplier of 1.25 reads as 25 %.
    fight.thin_air_time = THIN_AIR_SECONDS;
    fight.say(
        "L'air se raréfie : vos sorts coûtent %d %% de plus pendant %d s.", whole_percent(THIN_AIR_COST_MULT - 1),
        THIN_AIR_SECONDS);
    fight.zone_pulse(ZoneRule::thin_air, WHOLE_PARTY, SpellId::none);
}

void blizzard(Combat& fight)
{
    fight.blizzard_time = BLIZZARD_SECONDS;
    fight.say("Blizzard : vos incantations et vos recharges ralentissent pendant %d s.", BLIZZARD_SECONDS);
    fight.zone_pulse(ZoneRule::blizzard, WHOLE_PARTY, SpellId::none);
}

// void: it swallows what protects a hero, or bites where there is nothing to swallow

bool is_protected(HeroUnit const& hero)
{
    // Less than one point of shield counts as none, so a leftover fraction does not draw the void
    // or spare its bite.
    return hero.shield.amount >= 1 || hero.boosts.bark.time > 0 || hero.hot.time > 0 || hero.boosts.bloom_stacks > 0;
}

void void_(Combat& fight)
{
    if (fight.invuln_time > 0)
        return;
    HeroLineup prey;
    for (HeroUnit& hero : fight.standing())
        if (is_protected(hero))
            prey.add(hero);
    // Protected heroes are preferred; the whole standing party is the choice only if nobody has
    // protection. Hence the second look at is_protected below, which tells the two cases apart.
    HeroUnit& hero = *one_of(fight, prey.empty() ? fight.standing() : prey);
    if (is_protected(hero)) {
        // All protections go at once, whichever of them made the hero prey: one with a shield and
        // a heal over time loses both.
        hero.shield = {};
        hero.boosts.bark = {};
        hero.hot = {};
        druid::clear_blooms(hero);
        tell(fight, hero, "Le Néant avale vos protections !", "Le Néant avale les protections de %s !");
    } else {
        fight.hurt(hero, {.amount = hero.max_hp * VOID_HP_RATIO, .by = "Vide", .announced = true});
        tell(fight, hero, "Le Néant vous happe !", "Le Néant happe %s !");
    }
    fight.zone_pulse(ZoneRule::void_, hero.index, SpellId::none);
}

void carnivore(Combat& fight)
{
    HeroLineup prey;
    // Healers, heroes already caught and those in stasis are passed over. That can leave nobody
    // even while the party stands, so the pick is checked for null.
    for (HeroUnit& hero : fight.standing())
        if (!hero.is_healer() && hero.ailments.snap_time <= 0 && !hero.in_stasis())
            prey.add(hero);
    HeroUnit* const hero = one_of(fight, prey);
    if (!hero || !fight.afflict(*hero, Threat::snap, CARNIVORE_SECONDS))
        return;
    fight.say(
        "Une plante carnivore happe %s : un soin de %d %% de ses PV le libère !", name_of(*hero),
        whole_percent(CARNIVORE_FREE_RATIO));
    fight.zone_pulse(ZoneRule::carnivore, hero->index, SpellId::none);
}

void steam_hammer(Combat& fight) // above the front row; above the back one if nobody stands in front
{
    HeroLineup front;
    HeroLineup back;
    for (HeroUnit& hero : fight.standing())
        if (!hero.in_stasis())
            (hero.row == PartyRow::front ? front : back).add(hero);
    // Those in stasis were left out above, so a front row wholly in stasis counts as empty and the
    // hammer rises over the back.
    HeroLineup below = front.empty() ? back : front;
    if (below.empty() || fight.invuln_time > 0)
        return;
    // Only the warning starts here; no damage is dealt in this pulse.
    for (HeroUnit& hero : below)
        hero.ailments.hammer_time = STEAM_HAMMER_WARNING;
    fight.say("Le marteau-pilon se lève au-dessus de la première ligne !");
    fight.zone_pulse(ZoneRule::steam_hammer, WHOLE_PARTY, SpellId::none);
}

void resonance(Combat& fight)
{
    fight.resonance_time = RESONANCE_SECONDS;
    fight.say(
        "Résonance : vos soins rebondissent, mais les ennemis frappent %d %% plus fort pendant %d s.",
        whole_percent(RESONANCE_DAMAGE_MULT - 1), RESONANCE_SECONDS);
    fight.zone_pulse(ZoneRule::resonance, WHOLE_PARTY, SpellId::none);
}

void pulse(Combat& fight, ZoneRule rule)
{
    switch (rule) {
    case ZoneRule::thorns: return thorns(fight);
    case ZoneRule::rockfall: return rockfall(fight);
    case ZoneRule::bog: return bog(fight);
    case ZoneRule::silence: return silence(fight);
    case ZoneRule::lava: return lava(fight);
    case ZoneRule::scarabs: return scarabs(fight);
    case ZoneRule::darkness: return darkness(fight);
    case ZoneRule::thin_air: return thin_air(fight);
    case ZoneRule::blizzard: return blizzard(fight);
    case ZoneRule::void_: return void_(fight);
    case ZoneRule::carnivore: return carnivore(fight);
    case ZoneRule::steam_hammer: return steam_hammer(fight);
    case ZoneRule::resonance: return resonance(fight);
    default: return;
    }
}

} // namespace

void start_zone(Combat& fight)
{
    fight.inner->zone_clock = fight.player.waves.fight_zone(fight.current_wave).interval;
}

void pass_zone(Combat& fight, double seconds)
{
    double& clock = fight.inner->zone_clock;
    // A zone without an interval never starts its clock, and so never pulses.
    if (clock <= 0)
        return;
    clock -= seconds;
    if (clock > 0)
        return;
    Zone const& zone = fight.player.waves.fight_zone(fight.current_wave);
    // Starts from the full interval, whatever the step overshot: with an interval of 6, a clock at
    // 0.05 and a step of 0.1 it goes back to 6, not 5.95. A long step thus gives one pulse at
    // most.
    clock = zone.interval;
    if (fight.anyone_stands())
        pulse(fight, zone.rule);
    // The pulse may have felled the last hero, so who stands is asked again. A fight that is
    // already over is not lost a second time.
    if (!fight.over() && !fight.anyone_stands())
        party_wipes(fight);
}

double zone_strike(Combat const& fight)
{
    // A factor for the enemies' blows; 1 leaves them as they are once the resonance has run out.
    return fight.resonance_time > 0 ? RESONANCE_DAMAGE_MULT : 1;
}
