/*
 * Gives the monk's spells their French descriptions, as a table of SpellKind and function that
 * sentences::monk exposes. The functions share no state: each one reads the Now it is given,
 * formats the values and fills its pattern. Check the unit of power before editing an entry, since
 * it may be PV, a share of PV, a damage reduction or seconds.
 */
#include "screens/altar/sentences.h"

#include "data/classes/monk.h"
#include "player/classes/monk.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::life_palm,
     [](Now now) {
         return fill(
             "Pendant %s, chacun de vos coups soigne l'allié le plus blessé de %s PV.",
             {seconds_text(now.duration), Amount{now.power}});
     }},
    {K::chi_wave,
     [](Now now) {
         // The constant is the part that each bounce keeps, while the sentence tells the loss,
         // hence the subtraction: 0.75 kept is announced as 25 percent lost.
         return fill(
             "Soigne un allié de %s PV, puis rebondit vers le plus blessé en perdant %s à chaque rebond.",
             {Amount{now.power}, percent_text(1 - CHI_WAVE_FALLOFF)});
     }},
    {K::transfer,
     [](Now now) {
         // Power is the share of the monk's own maximum PV that is given; the gain then multiplies
         // it for the receiver. Giving 200 PV with a gain of 1.5 means 300 received.
         return fill(
             "Donne %s de vos PV maximum à un allié, qui en reçoit %s.",
             {percent_text(now.power), mult_text(monk::transfer_gain(now.her))});
     }},
    {K::guard,
     [](Now now) {
         return fill(
             "Pendant %s, les coups destinés à un allié tombent sur vous, réduits de %s.",
             {seconds_text(now.duration), percent_text(now.power)});
     }},
    {K::meditation,
     [](Now now) {
         return fill(
             "Pendant %s, vous ne frappez plus et récupérez %s de vos PV et tout votre chi.",
             {seconds_text(now.duration), percent_text(now.power)});
     }},
    {K::crane_flight,
     [](Now now) { return fill("Soigne tout le groupe de %s PV et dissipe ses maux.", {Amount{now.power}}); }},
    {K::fists,
     [](Now now) {
         // Time and speed are constants here, and power is the healing per blow.
         return fill(
             "Pendant %s, vous frappez %s plus vite et chaque coup soigne l'allié le plus blessé de %s PV.",
             {seconds_text(FISTS_SECONDS), mult_text(FISTS_SPEED), Amount{now.power}});
     }},
    {K::shell,
     [](Now now) {
         // The reverse of the fists: power is the time, and the reduction is the constant.
         return fill(
             "Pendant %s, le groupe subit %s de dégâts en moins.",
             {seconds_text(now.power), percent_text(SHELL_RATIO)});
     }},
};

} // namespace

std::span<Sentence const> sentences::monk()
{
    return SENTENCES;
}
