/*
 * Writes the French descriptions of the chronomancer's spells, one table entry for each kind,
 * handed out as a span. Most figures come from the spell as it stands for this healer, the others
 * from constants of the class. Which field holds the time differs between entries, so check it
 * before copying one.
 */
#include "screens/altar/sentences.h"

#include "data/classes/chronomancer.h"
#include "player/classes/chronomancer.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::rewind,
     [](Now now) {
         // The length of the look back comes from the healer, while power is the healing added on
         // top.
         return fill(
             "Rend à un allié ses meilleurs PV des %s passées, jamais moins qu'à présent, et le soigne de %s PV.",
             {seconds_text(chronomancer::rewind_seconds(now.her)), Amount{now.power}});
     }},
    {K::hourglass,
     [](Now now) {
         // Two times are shown: how long damage is turned into debt, which belongs to the spell,
         // and how long it takes to pay, which is a constant.
         return fill(
             "Pendant %s, ce qu'un allié subit devient une dette, payée sur les %s suivantes. "
             "Un soin réduit d'abord la dette ; elle ne tue jamais.",
             {seconds_text(now.duration), seconds_text(DEBT_SECONDS)});
     }},
    {K::haste,
     [](Now now) {
         return fill(
             "Pendant %s, le groupe attaque %s plus vite et vos incantations aussi.",
             {seconds_text(now.duration), percent_text(now.power)});
     }},
    {K::stasis,
     [](Now now) {
         return fill(
             "Fige un allié pendant %s : rien ne l'atteint, ni coup ni soin, et les ennemis changent de cible.",
             {seconds_text(now.duration)});
     }},
    {K::echo,
     [](Now now) {
         // Here power is the share that each repeat heals: at 0.3, a heal of 100 would come back
         // as 30 after one second and 30 after two.
         return fill(
             "Pendant %s, chaque soin se répète deux fois à %s, après 1 s et 2 s.",
             {seconds_text(now.duration), percent_text(now.power)});
     }},
    {K::return_,
     [](Now now) {
         // From this entry to the end of the table power is a number of seconds, not a strength or
         // a share.
         return fill(
             "Le groupe retrouve ses meilleurs PV des %s passées et toutes vos recharges tombent à zéro.",
             {seconds_text(now.power)});
     }},
    {K::loop,
     [](Now now) {
         // As power holds the time, the share of each repeat has to come from the constant.
         return fill(
             "Pendant %s, chaque soin se répète sur chaque allié à %s.",
             {seconds_text(now.power), percent_text(LOOP_SHARE)});
     }},
    {K::time_stop,
     [](Now now) {
         return fill(
             "Les ennemis ne bougent plus pendant %s. Un boss est seulement ralenti de %s.",
             {seconds_text(now.power), percent_text(TIME_STOP_BOSS_SLOW)});
     }},
};

} // namespace

std::span<Sentence const> sentences::chronomancer()
{
    return SENTENCES;
}
