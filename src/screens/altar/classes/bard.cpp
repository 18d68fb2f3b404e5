/*
 * Writes the French descriptions of the bard's spells from the healer's present figures. The three
 * melodies share one kind and one function, which tells them apart by spell id; the other kinds
 * have their own entry in the table that the accessor hands out.
 */
#include "screens/altar/sentences.h"

#include "data/classes/bard.h"
#include "player/classes/bard.h"

namespace {

using K = SpellKind;

std::string melody(Now now)
{
    // The upkeep is asked of the healer's spells and not read from the spell, and one of 0 is
    // written as free instead of "0 mana/s".
    double const upkeep = now.her.spells.spell_upkeep(now.spell);
    std::string const cost = upkeep > 0 ? fill("%s mana/s", {decimal(upkeep)}) : fill("sans coût", {});
    // The ballad shows power as hit points per second, the other two as a percentage. The last
    // branch takes any id that is neither ballad nor march, so a new melody needs its own test.
    std::string const text = now.spell.id == SpellId::ballad
        ? fill("Mélodie (%s) : tout le groupe récupère %s PV/s.", {cost, Amount{now.power}})
        : now.spell.id == SpellId::march
        ? fill("Mélodie (%s) : tout le groupe subit %s de dégâts en moins.", {cost, percent_text(now.power)})
        : fill("Mélodie (%s) : tout le groupe attaque %s plus vite.", {cost, percent_text(now.power)});
    return text + fill(" Une seule mélodie à la fois : relancez-la pour l'arrêter.", {});
}

constexpr Sentence SENTENCES[] = {
    {K::melody, melody},
    {K::chord,
     [](Now now) {
         // The rate comes from the healer, the ceiling is a constant: at 5% per second and a
         // ceiling of 50%, the bonus would stop growing after 10 seconds.
         return fill(
             "Soigne un allié de %s PV, %s de plus par seconde de mélodie, jusqu'à %s.",
             {Amount{now.power}, percent_text(bard::crescendo_rate(now.her)), percent_text(CRESCENDO_MAX)});
     }},
    {K::finale,
     [](Now now) {
         return fill("Arrête la mélodie et soigne tout le groupe de %s PV, plus le crescendo.", {Amount{now.power}});
     }},
    {K::solo,
     [](Now now) {
         return fill("Pendant %s, vos accords ne coûtent rien et n'ont pas de recharge.", {seconds_text(now.power)});
     }},
    {K::hymn,
     [](Now now) {
         return fill("Pendant %s, la ballade et la marche jouent ensemble, sans mana.", {seconds_text(now.power)});
     }},
    {K::charge,
     [](Now now) {
         return fill(
             "Pendant %s, le groupe inflige %s de dégâts en plus et chaque coup soigne tout le monde.",
             {seconds_text(now.power), percent_text(CHARGE_DAMAGE_BONUS)});
     }},
};

} // namespace

std::span<Sentence const> sentences::bard()
{
    return SENTENCES;
}
