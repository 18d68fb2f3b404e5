/*
 * Words the druid's spell descriptions in French, with the numbers that hold for the player right
 * now. sentences::druid hands out a table that pairs a SpellKind with a function; that function
 * takes a Now, formats its power, its duration and some class constants, and fills them into a
 * pattern. Values meet their placeholders by position, so a pattern and its list have to change
 * together. What power means depends on the spell: healing, a share, a multiplier or a time in
 * seconds.
 */
#include "screens/altar/sentences.h"

#include "data/classes/druid.h"
#include "data/classes/priest.h"
#include "player/classes/druid.h"

namespace {

using K = SpellKind;

// Power is a time in seconds here. Following the root specialisation only swaps the pattern; both
// patterns take the same two values in the same order, so one fill serves both.
std::string entangle(Now now)
{
    Text const words = now.follows(SpecId::root)
        ? Text{"Des racines empêchent les deux ennemis les plus dangereux de frapper pendant %s. "
               "Un boss est seulement ralenti de %s."}
        : "Des racines empêchent l'ennemi le plus dangereux de frapper pendant %s. "
          "Un boss est seulement ralenti de %s.";
    return fill(words, {seconds_text(now.power), percent_text(BOSS_SLOW_CAP)});
}

constexpr Sentence SENTENCES[] = {
    {K::entangle, entangle},
    {K::bloom,
     [](Now now) {
         // The stack limit is worked out from now.her, so it follows the player's state instead of
         // being written into the text.
         return fill(
             "Une floraison soigne un allié de %s PV/s pendant %s, jusqu'à %d sur le même allié.",
             {Amount{now.power}, seconds_text(now.duration), druid::bloom_max_stacks(now.her)});
     }},
    {K::shower,
     [](Now now) {
         return fill(
             "Soigne tout le groupe de %s PV/s pendant %s, %s de plus sur qui porte une floraison.",
             {Amount{now.power}, seconds_text(now.duration), percent_text(SHOWER_BLOOM_BONUS)});
     }},
    {K::bark,
     [](Now now) {
         return fill(
             "Un allié subit %s de dégâts en moins pendant %s.",
             {percent_text(now.power), seconds_text(now.duration)});
     }},
    {K::burst,
     [](Now now) {
         return fill(
             "Consume les floraisons du groupe : chacune rend d'un coup ce qu'elle devait encore soigner, %s.",
             {mult_text(now.power)});
     }},
    {K::forest,
     [](Now now) {
         return fill(
             "Trois floraisons s'ouvrent sur chaque membre du groupe : %s PV/s chacune pendant %s.",
             {Amount{now.power}, seconds_text(now.duration)});
     }},
    {K::brambles,
     [](Now now) {
         // The enemies' share is the constant that the priest's judgement text prints too, hence
         // the priest header above; changing it alters both descriptions.
         return fill(
             "Soigne tout le groupe de %s PV, laisse une floraison sur chacun et inflige aux ennemis "
             "%s de leurs PV maximum.",
             {Amount{now.power}, percent_text(JUDGEMENT_ENEMY_RATIO)});
     }},
    {K::oak,
     [](Now now) {
         return fill(
             "Soigne tout le groupe de %s PV ; une écorce retire à chacun %s des dégâts pendant %s.",
             {Amount{now.power}, percent_text(BARK_THICK_RATIO), seconds_text(now.duration)});
     }},
};

} // namespace

std::span<Sentence const> sentences::druid()
{
    // The array has static storage, so the span stays valid after the return.
    return SENTENCES;
}
