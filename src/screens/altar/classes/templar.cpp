/*
 * Supplies the templar's spell descriptions through the span from sentences::templar. Spells paid
 * in Foi read their price from the spell's own faith field, so the text follows the spell data.
 * Power may be healing, a share, a multiple of the blow or a time in seconds, and the formatter
 * around it shows which.
 */
#include "screens/altar/sentences.h"

#include "data/classes/templar.h"
#include "player/classes/templar.h"

namespace {

using K = SpellKind;

constexpr Sentence SENTENCES[] = {
    {K::consecration,
     [](Now now) {
         // Power is healing per second, while the damage reduction is a constant of the class.
         return fill(
             "Pendant %s, le sol soigne chacun de %s PV/s et le groupe subit %s de dégâts en moins. "
             "S'éteint si vous tombez.",
             {seconds_text(now.duration), Amount{now.power}, percent_text(CONSECRATION_RATIO)});
     }},
    {K::oath,
     [](Now now) {
         // Three shares in one text, in reading order: the blows taken over, the bonus on heals,
         // and the templar's own PV level at which the link breaks.
         return fill(
             "Vous lie à un héros : %s de ses coups passent sur vous, sans vous faire tomber, "
             "et vos soins sur lui gagnent %s. Le lien se rompt sous %s de vos PV.",
             {percent_text(now.power), percent_text(templar::oath_heal_bonus(now.her)),
              percent_text(OATH_BREAK_RATIO)});
     }},
    {K::sentence,
     [](Now now) {
         // The heal is a share of the damage just announced, not a strength of its own: a blow of
         // 50 at power 4 deals 200, and a share of 0.5 then heals 100. Both products must keep the
         // same base.
         return fill(
             "Frappe l'ennemi de tête pour %s dégâts et soigne le héros du serment, "
             "sinon le plus blessé, de %s PV.",
             {Amount{now.blow * now.power}, Amount{now.blow * now.power * SENTENCE_HEAL_SHARE}});
     }},
    {K::rampart,
     [](Now now) {
         return fill(
             "Pendant %s, le groupe subit %s de dégâts en moins. Coûte %d de Foi, pas de mana.",
             {seconds_text(now.power), percent_text(RAMPART_RATIO), now.spell.faith});
     }},
    {K::aegis,
     [](Now now) {
         return fill(
             "Protège chaque héros d'un bouclier de %s PV. Coûte %d de Foi.", {Amount{now.power}, now.spell.faith});
     }},
    {K::verdict,
     [](Now now) {
         // Power multiplies the blow, and the constant is the part of each hit that heals the
         // group.
         return fill(
             "Frappe chaque ennemi pour %s dégâts ; %s de chaque coup soigne tout le groupe. Coûte %d de Foi.",
             {Amount{now.blow * now.power}, percent_text(VERDICT_HEAL_SHARE), now.spell.faith});
     }},
    {K::eternal_vow,
     [](Now now) {
         // Power is how long the vow lasts; the share of the blows taken is a constant.
         return fill(
             "Pendant %s, tout le groupe est lié : %s de tous les coups passent sur vous et vous ne pouvez pas "
             "tomber. Coûte %d de Foi.",
             {seconds_text(now.power), percent_text(ETERNAL_VOW_SHARE), now.spell.faith});
     }},
};

} // namespace

std::span<Sentence const> sentences::templar()
{
    return SENTENCES;
}
