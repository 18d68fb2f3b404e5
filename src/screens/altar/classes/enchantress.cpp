/*
 * Describes the enchantress's spells through a table of SpellKind and function pairs, which
 * sentences::enchantress returns as a span. The enchantment itself needs a named function, because
 * one kind covers several blades with different effects; the other entries are short lambdas. For
 * most of those, power is the number of seconds the effect lasts, so any strength they mention
 * comes from a constant or from the player's state.
 */
#include "screens/altar/sentences.h"

#include "data/classes/enchantress.h"
#include "player/classes/enchantress.h"

namespace {

using K = SpellKind;

std::string enchant(Now now)
{
    std::string const time = seconds_text(now.duration);
    // The blade is derived from the spell's id, as the kind is the same for them all. A blade
    // other than guard or echo gets the default text, which is also the one that states the limit
    // of one enchantment per hero.
    switch (blade_of(now.spell.id)) {
    case Blade::guard:
        // The shield share is the spell's power times the player's multiplier: 0.2 with a
        // multiplier of 1.5 gives 0.3, shown as 30 percent. The cap is an amount of PV, not a
        // share.
        return fill(
            "Pendant %s, chaque coup du héros enchanté lui donne un bouclier de %s de ses dégâts, "
            "cumulé jusqu'à %s PV.",
            {time, percent_text(now.power * enchantress::shield_mult(now.her)),
             Amount{enchantress::guard_cap(now.her)}});
    case Blade::echo:
        return fill(
            "Pendant %s, chaque coup du héros enchanté soigne l'allié le plus blessé de %s de ses dégâts.",
            {time, percent_text(now.power)});
    default:
        return fill(
            "Pendant %s, chaque coup du héros enchanté le soigne de %s de ses dégâts. "
            "Un enchantement par héros, jamais sur vous ; il tombe avec le héros.",
            {time, percent_text(now.power)});
    }
}

constexpr Sentence SENTENCES[] = {
    {K::enchant, enchant},
    {K::empower,
     [](Now now) {
         return fill(
             "Pendant %s, les héros enchantés attaquent %s plus vite et leurs enchantements font le double.",
             {seconds_text(now.power), percent_text(enchantress::empower_haste(now.her))});
     }},
    {K::arsenal,
     [](Now now) { return fill("Pendant %s, chaque héros porte les trois lames.", {seconds_text(now.power)}); }},
    {K::eternal_forge,
     [](Now now) {
         // Two different times: power is how long the doubling lasts, FORGE_SECONDS is what the
         // running enchantments restart with.
         return fill(
             "Pendant %s, tous les enchantements font le double, et chacun repart pour %s.",
             {seconds_text(now.power), seconds_text(FORGE_SECONDS)});
     }},
    {K::steel_storm,
     [](Now now) {
         // Power is a number of strikes here, so it goes to %d without a formatter.
         return fill(
             "Chaque héros frappe %d fois d'un coup, et chaque coup déclenche son enchantement.", {now.power});
     }},
    {K::rune_bastion,
     [](Now now) {
         return fill(
             "Pendant %s, les héros enchantés subissent %s de dégâts en moins et leurs boucliers ne s'usent pas.",
             {seconds_text(now.power), percent_text(BASTION_RATIO)});
     }},
};

} // namespace

std::span<Sentence const> sentences::enchantress()
{
    return SENTENCES;
}
