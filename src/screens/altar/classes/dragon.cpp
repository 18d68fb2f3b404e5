/*
 * Writes the French descriptions of the dragon healer's spells, handed out as one table. Several
 * spells act differently once she is transformed, so their sentences give both versions, the
 * second worked out by in_form. The four transformations have entries of their own, in which power
 * is the number of seconds that the form lasts.
 */
#include "screens/altar/sentences.h"

#include "data/classes/dragon.h"
#include "player/classes/dragon.h"

namespace {

using K = SpellKind;

// Scales the power by what the form does to this spell: a power of 200 and a factor of 1.5 give
// 300.
double in_form(Now now) // its power, cast as the dragon that she becomes
{
    // The kind is looked up through the healer's own spells, so the figure follows the form that
    // metamorph stands for at present. The result of spell_def is used without a test, so it must
    // exist for metamorph.
    SpellKind const form = now.her.spells.spell_def(SpellId::metamorph)->kind;
    return now.power * dragon::form_power(now.her, now.spell.id, form);
}

constexpr Sentence SENTENCES[] = {
    {K::heal,
     [](Now now) {
         return fill(
             "Soigne un allié de %s PV. En dragon : un souffle soigne tout le groupe de %s PV.",
             {Amount{now.power}, Amount{in_form(now)}});
     }},
    {K::shield,
     [](Now now) {
         return fill(
             "Protège un allié d'un bouclier de %s PV. En dragon : tout le groupe, de %s PV.",
             {Amount{now.power}, Amount{in_form(now)}});
     }},
    {K::party_hot,
     [](Now now) {
         // Both figures are hit points per second; the duration is written once and not repeated
         // for the form.
         return fill(
             "Soigne tout le groupe de %s PV/s pendant %s. En dragon : sans incantation, de %s PV/s.",
             {Amount{now.power}, seconds_text(now.duration), Amount{in_form(now)}});
     }},
    {K::wing_shelter,
     [](Now now) {
         return fill(
             "Pendant %s, la cible subit %s de dégâts en moins. En dragon : tout le groupe, %s.",
             {seconds_text(now.duration), percent_text(now.power), percent_text(DRAGON_WING_ALL_RATIO)});
     }},
    {K::roar,
     [](Now now) {
         // Power is the share taken off the enemies' blows; the Breath gained is the constant of
         // the roar times the healer's own gain, so it grows with her.
         return fill(
             "Pendant %s, les ennemis frappent %s moins fort et votre Souffle monte de %d.",
             {seconds_text(now.duration), percent_text(now.power),
              DRAGON_BREATH_ROAR * dragon::breath_gain(now.her)});
     }},
    {K::metamorph,
     [](Now now) {
         // The share held back by the scales is asked of the healer, unlike the shares of the
         // bronze and celestial forms, which are constants.
         return fill(
             "Souffle plein : vous devenez dragon pendant %s. "
             "Vous passez devant, les ennemis vous frappent (un boss, une fois sur deux), "
             "vos écailles retirent %s des dégâts, vous ne passez pas sous 1 PV et vos soins deviennent des "
             "souffles sur tout le groupe.",
             {seconds_text(now.power), percent_text(dragon::scales(now.her))});
     }},
    {K::solar_dragon,
     [](Now now) {
         return fill(
             "Souffle plein : vous devenez dragon pendant %s, et vos souffles soignent deux fois plus.",
             {seconds_text(now.power)});
     }},
    {K::bronze_dragon,
     [](Now now) {
         return fill(
             "Souffle plein : vous devenez dragon pendant %s ; "
             "chaque coup que vous subissez protège le héros le plus blessé d'un bouclier de %s de sa valeur.",
             {seconds_text(now.power), percent_text(DRAGON_BRONZE_SHARE)});
     }},
    {K::celestial_dragon,
     [](Now now) {
         return fill(
             "Souffle plein : vous devenez dragon pendant %s ; "
             "les ennemis frappent %s moins vite et le groupe esquive %s des coups.",
             {seconds_text(now.power), percent_text(DRAGON_CELESTIAL_SLOW), percent_text(DRAGON_CELESTIAL_DODGE)});
     }},
};

} // namespace

std::span<Sentence const> sentences::dragon()
{
    return SENTENCES;
}
