/*
 * Turns the illusionist's spells into French sentences, one function per SpellKind, reached
 * through the span that sentences::illusionist returns. The first four entries take their time
 * from duration and use power for a share or a count. The last four use power itself as the time
 * in seconds, so the shares they quote have to come from somewhere else.
 */
#include "screens/altar/sentences.h"

#include "data/classes/illusionist.h"
#include "player/classes/illusionist.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::decoy,
     [](Now now) {
         return fill(
             "Pendant %s, un leurre de la cible se tient devant le groupe avec %s de ses PV "
             "maximum et prend les coups.",
             {seconds_text(now.duration), percent_text(now.power)});
     }},
    {K::mirror,
     [](Now now) {
         // Power is the reflected share, which the sentence names last; the damage reduction is a
         // constant. The list therefore runs duration, constant, power.
         return fill(
             "Pendant %s, la cible subit %s de dégâts en moins et renvoie %s de chaque coup.",
             {seconds_text(now.duration), percent_text(MIRROR_GUARD_RATIO), percent_text(now.power)});
     }},
    {K::mist,
     [](Now now) {
         return fill(
             "Pendant %s, le groupe esquive %s des coups, moitié moins contre un boss.",
             {seconds_text(now.duration), percent_text(now.power)});
     }},
    {K::dodge,
     [](Now now) {
         // The text promises a whole number of dodges, so power is rounded to the nearest one: 2.6
         // reads as 3.
         return fill(
             "Pendant %s, la cible esquive les coups qui la visent, %d au plus.",
             {seconds_text(now.duration), std::round(now.power)});
     }},
    {K::mirage,
     [](Now now) {
         // As power already holds the time, the decoy's share is looked up as the power of the
         // decoy spell. The figure thus follows that spell instead of being kept a second time
         // here.
         return fill(
             "Pendant %s, chaque héros a un leurre à %s de ses PV maximum, "
             "et chaque coup esquivé rend %s de ses PV à qui l'esquive.",
             {seconds_text(now.power), percent_text(now.power_of(SpellId::decoy)),
              percent_text(illusionist::mirage_heal_ratio(now.her))});
     }},
    {K::great_veil,
     [](Now now) {
         return fill("Pendant %s, le groupe esquive tous les coups, même ceux d'un boss.", {seconds_text(now.power)});
     }},
    {K::mirror_hall,
     [](Now now) {
         return fill("Pendant %s, chaque héros renvoie tous les coups qu'il subit.", {seconds_text(now.power)});
     }},
    {K::masked_ball,
     [](Now now) {
         // Unlike mirage, this one quotes its own constant for the decoys' PV, so a stronger decoy
         // spell leaves the sentence unchanged.
         return fill(
             "Pendant %s, chaque héros a un leurre à %s de ses PV maximum, "
             "et tout ce qui vise le groupe frappe les leurres.",
             {seconds_text(now.power), percent_text(BALL_DECOY_SHARE)});
     }},
};

} // namespace

std::span<Sentence const> sentences::illusionist()
{
    return SENTENCES;
}
