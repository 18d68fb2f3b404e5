/*
 * Words the weaver's spells, most of which create, use or cut threads between heroes.
 * sentences::weaver returns the table, and its functions turn a Now into a finished sentence.
 * Values that belong to the thread spell, or that the player's state can change, are fetched when
 * the text is built, so related descriptions agree.
 */
#include "screens/altar/sentences.h"

#include "data/classes/weaver.h"
#include "player/classes/weaver.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::thread,
     [](Now now) {
         // Power is the thread's life in seconds; the shares of damage and healing passed along
         // are both worked out from the player's state.
         return fill(
             "Lie un héros au plus blessé des autres pendant %s : "
             "%s des coups passent de l'un à l'autre, et les soins refluent à %s.",
             {seconds_text(now.power), percent_text(weaver::thread_share(now.her)),
              percent_text(weaver::thread_heal_share(now.her))});
     }},
    {K::knot,
     [](Now now) {
         // The bonus counts per thread held: a 100 PV shield with a bonus of 0.2 and two threads
         // would gain 40 PV.
         return fill(
             "Protège un allié d'un bouclier de %s PV, %s de plus par fil qu'il tient.",
             {Amount{now.power}, percent_text(KNOT_THREAD_BONUS)});
     }},
    {K::mend_all,
     [](Now now) {
         return fill("Soigne de %s PV chaque héros qui tient un fil, sinon la cible seule.", {Amount{now.power}});
     }},
    {K::weave,
     [](Now now) {
         // The thread it creates lasts as long as one from the thread spell, so the time is read
         // from that spell and not from this one's power.
         return fill(
             "Tend un fil de %s entre les deux héros les plus blessés.",
             {seconds_text(now.power_of(SpellId::thread))});
     }},
    {K::scissors,
     [](Now now) {
         // The returned share is the base constant times the player's multiplier, so 0.5 and 1.5
         // make 75 percent. Power is the minimum healing.
         return fill(
             "Coupe le plus ancien fil : %s des dégâts qu'il a partagés reviennent en soin, au moins %s PV, "
             "répartis entre ses bouts.",
             {percent_text(SCISSORS_SHARED_RETURN * weaver::scissors_return_mult(now.her)), Amount{now.power}});
     }},
    {K::web,
     [](Now now) {
         return fill(
             "Pendant %s, tous les héros sont liés : chaque coup se répartit sur le groupe et nul ne tombe tant "
             "qu'un autre tient debout.",
             {seconds_text(now.power)});
     }},
    {K::mend_web,
     [](Now now) {
         return fill(
             "Soigne tout le groupe de %s PV et tend un fil entre les trois héros les plus blessés.",
             {Amount{now.power}});
     }},
    {K::great_cut,
     [](Now now) {
         // The roles are reversed from the scissors: power is the returned share, and the minimum
         // per thread is computed from the player's state.
         return fill(
             "Coupe tous les fils : %s des dégâts partagés reviennent en soin, au moins %s PV par fil, "
             "et les ennemis perdent %s d'action.",
             {percent_text(now.power), Amount{weaver::great_cut_least(now.her)},
              seconds_text(GREAT_CUT_HOLD_SECONDS)});
     }},
};

} // namespace

std::span<Sentence const> sentences::weaver()
{
    return SENTENCES;
}
