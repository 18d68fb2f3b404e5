/*
 * Holds the French wording of the priest's spells, from the single heal to the interrupt.
 * sentences::priest returns the table, whose functions format the numbers in Now and fill them in.
 * Only the heal depends on the chosen specialisation, so it alone has a named function with two
 * patterns.
 */
#include "screens/altar/sentences.h"

#include "data/classes/priest.h"

namespace {

using K = SpellKind;

// Power is the full amount in both versions. With the sacred specialisation a heal of 100 PV still
// reads 100, but the text splits it into half at once and the rest over SACRED_HEAL_SECONDS.
std::string heal(Now now)
{
    if (!now.follows(SpecId::sacred))
        return fill("Soigne un allié de %s PV.", {Amount{now.power}});
    return fill(
        "Soigne un allié de %s PV, la moitié aussitôt, le reste en %s.",
        {Amount{now.power}, seconds_text(SACRED_HEAL_SECONDS)});
}

// Cleanse and interrupt have no number to show: they leave their Now unnamed and pass fill an
// empty list.
constexpr Sentence SENTENCES[] = {
    {K::heal, heal},
    {K::hot,
     [](Now now) {
         // Power is a rate here, not a total: 10 PV/s for 8 seconds means 80 PV.
         return fill("Soigne un allié de %s PV/s pendant %s.", {Amount{now.power}, seconds_text(now.duration)});
     }},
    {K::aoe, [](Now now) { return fill("Soigne tout le groupe de %s PV.", {Amount{now.power}}); }},
    {K::shield, [](Now now) { return fill("Protège un allié d'un bouclier de %s PV.", {Amount{now.power}}); }},
    {K::invuln,
     [](Now now) { return fill("Rend tout le groupe invulnérable pendant %s.", {seconds_text(now.power)}); }},
    {K::revive, [](Now now) { return fill("Relève un allié tombé avec %s de ses PV.", {percent_text(now.power)}); }},
    {K::party_hot,
     [](Now now) {
         return fill("Soigne tout le groupe de %s PV/s pendant %s.", {Amount{now.power}, seconds_text(now.duration)});
     }},
    {K::judgement,
     [](Now now) {
         // The druid's brambles quote this same ratio, so changing the constant moves both texts.
         return fill(
             "Soigne tout le groupe de %s PV et inflige aux ennemis %s de leurs PV maximum.",
             {Amount{now.power}, percent_text(JUDGEMENT_ENEMY_RATIO)});
     }},
    {K::party_shield,
     [](Now now) { return fill("Protège tout le groupe d'un bouclier de %s PV.", {Amount{now.power}}); }},
    {K::cleanse,
     [](Now) { return fill("Dissipe poison, étourdissement, anti-soin et malédiction sur un allié.", {}); }},
    {K::interrupt, [](Now) { return fill("Interrompt l'incantation d'un ennemi.", {}); }},
};

} // namespace

std::span<Sentence const> sentences::priest()
{
    return SENTENCES;
}
