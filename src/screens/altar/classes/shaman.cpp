/*
 * Produces the shaman's spell descriptions. All totems share one SpellKind, so the table sends
 * them to totem, which adds a common rule to the sentence that totem_alone picks by element; the
 * other spells are plain lambdas. sentences::shaman returns the table as a span.
 */
#include "screens/altar/sentences.h"

#include "data/classes/shaman.h"

namespace {

using K = SpellKind;

// The unit of power changes with the element: PV per pulse for rain, a share for stone and wind, a
// multiple of the blow for the burning one. An element without a case of its own gets the burning
// text.
std::string totem_alone(Now now)
{
    std::string const time = seconds_text(now.duration);
    switch (element_of(now.spell.id)) {
    case Element::rain:
        // Healing comes in pulses, so the sentence needs both times: the totem's life and the gap
        // between two pulses.
        return fill(
            "Pendant %s, toutes les %s, soigne chaque allié de %s PV.",
            {time, seconds_text(TOTEM_PULSE_SECONDS), Amount{now.power}});
    case Element::stone:
        return fill("Pendant %s, le groupe subit %s de dégâts en moins.", {time, percent_text(now.power)});
    case Element::wind: return fill("Pendant %s, le groupe attaque %s plus vite.", {time, percent_text(now.power)});
    default:
        return fill(
            "Pendant %s, brûle chaque seconde l'ennemi de tête de %s dégâts.", {time, Amount{now.blow * now.power}});
    }
}

std::string totem(Now now)
{
    // The added sentence starts with a space because the first one ends at its full stop.
    return totem_alone(now) + fill(" Un totem de chaque élément à la fois ; il tient même si vous tombez.", {});
}

constexpr Sentence SENTENCES[] = {
    {K::totem, totem},
    {K::trance,
     [](Now now) { return fill("Pendant %s, vos totems agissent deux fois plus fort.", {seconds_text(now.power)}); }},
    {K::great_tide,
     [](Now now) {
         return fill("Soigne tout le groupe de %s PV et dresse un totem de pluie.", {Amount{now.power}});
     }},
    {K::quake,
     [](Now now) {
         // Power is the time. The boss slowdown is the same constant as in the druid's roots.
         return fill(
             "Les ennemis cessent de frapper pendant %s. Un boss est seulement ralenti de %s.",
             {seconds_text(now.power), percent_text(BOSS_SLOW_CAP)});
     }},
    {K::chain_lightning,
     [](Now now) {
         return fill(
             "Un éclair frappe chaque ennemi pour %s dégâts, puis le groupe attaque %s plus vite pendant %s.",
             {Amount{now.blow * now.power}, percent_text(CHAIN_HASTE), seconds_text(CHAIN_HASTE_SECONDS)});
     }},
};

} // namespace

std::span<Sentence const> sentences::shaman()
{
    return SENTENCES;
}
