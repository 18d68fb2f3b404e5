/*
 * Writes the necromancer's spell descriptions, keyed by SpellKind, with damage, healing shares,
 * times and the price in souls. The soul price is requested from the player's spells for the spell
 * at hand, not written into the pattern, so the text shows what that call returns now. Several
 * entries need more than one strength, and since Now carries a single power, the others are built
 * from constants or read from another spell.
 */
#include "screens/altar/sentences.h"

#include "data/classes/necromancer.h"
#include "player/classes/necromancer.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::siphon,
     [](Now now) {
         // Power is the PV lost over the whole duration, not per second. Siphon, plague and crow
         // swarm each have their own healing share, so tuning one leaves the other texts alone.
         return fill(
             "L'ennemi de tête perd %s PV en %s, dont %s soignent l'allié le plus blessé. Rapporte une Âme.",
             {Amount{now.power}, seconds_text(now.duration), percent_text(SIPHON_HEAL_SHARE)});
     }},
    {K::plague,
     [](Now now) {
         return fill(
             "Chaque ennemi perd %s PV en %s, dont %s soignent l'allié le plus blessé.",
             {Amount{now.power}, seconds_text(now.duration), percent_text(PLAGUE_HEAL_SHARE)});
     }},
    {K::specter,
     [](Now now) {
         // Power is how long the specter stands; its strength is worked out from the player's
         // state.
         return fill(
             "Un héros tombé se lève en spectre pendant %s : "
             "rien ne l'atteint et il frappe à %s de sa force, puis il retombe. "
             "Une résurrection le relève pour de bon. Coûte %d Âmes.",
             {seconds_text(now.power), percent_text(necromancer::specter_power(now.her)),
              now.her.spells.spell_souls(now.spell)});
     }},
    {K::bone_ward,
     [](Now now) {
         // The shield comes from power, but the damage for breaking it is counted in blows: a blow
         // of 40 with a constant of 2.5 gives 100.
         return fill(
             "Protège un allié d'un bouclier de %s PV ; qui le brise subit %s dégâts.",
             {Amount{now.power}, Amount{now.blow * BONE_WARD_BREAK_BLOWS}});
     }},
    {K::cortege,
     [](Now now) {
         // Power is taken by the time, so the healing per kill is computed on the spot: the base
         // constant times the healer's multiplier, for instance 20 times 1.5 for 30 PV.
         return fill(
             "Pendant %s, chaque soin blesse aussi l'ennemi de tête de %s de sa valeur, "
             "et chaque ennemi tué soigne tout le groupe de %s PV. Coûte %d Âmes, pas de mana.",
             {seconds_text(now.power), percent_text(CORTEGE_HURT_SHARE),
              Amount{CORTEGE_KILL_POWER * now.her.healer.healing_multiplier()},
              now.her.spells.spell_souls(now.spell)});
     }},
    {K::dead_army,
     [](Now now) {
         // Power is the shield. The specters' time is the specter spell's own power, so both
         // descriptions quote the same number of seconds.
         return fill(
             "Chaque héros tombé se lève en spectre pendant %s et chaque héros debout reçoit un bouclier de "
             "%s PV. Coûte %d Âmes.",
             {seconds_text(now.power_of(SpellId::specter)), Amount{now.power},
              now.her.spells.spell_souls(now.spell)});
     }},
    {K::crow_swarm,
     [](Now now) {
         return fill(
             "Chaque ennemi perd %s PV en %s, dont %s soignent l'allié le plus blessé. Coûte %d Âmes.",
             {Amount{now.power}, seconds_text(now.duration), percent_text(CROW_SWARM_HEAL_SHARE),
              now.her.spells.spell_souls(now.spell)});
     }},
    {K::reaping,
     [](Now now) {
         // Power is the healing per soul: at 50 PV, three souls heal everyone for 150. The price
         // is every soul held, so the text states a minimum instead of a cost.
         return fill(
             "Consume toutes vos Âmes : chacune soigne tout le groupe de %s PV, "
             "et les ennemis perdent %s d'action. Il faut au moins 1 Âme.",
             {Amount{now.power}, seconds_text(REAPING_HOLD_SECONDS)});
     }},
};

} // namespace

std::span<Sentence const> sentences::necromancer()
{
    return SENTENCES;
}
