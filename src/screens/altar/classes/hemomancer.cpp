/*
 * Supplies the hemomancer's spell descriptions as a table from SpellKind to a function that fills
 * a French pattern. Damage is given as a multiple of the healer's blow, while healing, shares and
 * times come from power, the class constants or the current lifesteal.
 */
#include "screens/altar/sentences.h"

#include "data/classes/hemomancer.h"
#include "player/classes/hemomancer.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::blood_link,
     [](Now now) {
         return fill(
             "Lie un allié, que %s de vos dégâts soignent ; ils vous soignent aussi, de %s.",
             {percent_text(now.power), percent_text(hemomancer::lifesteal(now.her))});
     }},
    {K::bleed,
     [](Now now) {
         // Power counts blows: a blow of 50 and a power of 3 announce 150 damage. The returned
         // share is the same lifesteal the blood link text shows.
         return fill(
             "L'ennemi de tête saigne : %s dégâts en %s, dont %s vous reviennent en PV.",
             {Amount{now.blow * now.power}, seconds_text(now.duration),
              percent_text(hemomancer::lifesteal(now.her))});
     }},
    {K::pact,
     [](Now now) {
         // Power is the length in seconds. The doubled lifesteal is written in words, so it does
         // not follow a change of any constant.
         return fill(
             "Pendant %s, vos sorts ne coûtent rien et vous volez deux fois plus de vie.", {seconds_text(now.power)});
     }},
    {K::scarlet_tide,
     [](Now now) {
         return fill(
             "Soigne tout le groupe de %s PV ; pendant %s, la moitié de vos dégâts soigne aussi chacun.",
             {Amount{now.power}, seconds_text(SCARLET_TIDE_SECONDS)});
     }},
    {K::feast,
     [](Now now) {
         return fill("Draine %s PV à chaque ennemi et soigne d'autant chaque allié.", {Amount{now.blow * now.power}});
     }},
    {K::offering,
     [](Now now) {
         // The shield's factor of three is fixed wording; only the PV given up comes from power.
         return fill(
             "Vous perdez %s de vos PV et chaque allié reçoit un bouclier de trois fois cela.",
             {percent_text(now.power)});
     }},
};

} // namespace

std::span<Sentence const> sentences::hemomancer()
{
    return SENTENCES;
}
