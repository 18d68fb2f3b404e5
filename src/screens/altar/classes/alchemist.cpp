/*
 * Writes the French descriptions of the alchemist's spells. The table pairs each spell kind with a
 * function that fills in the present figures of the healer, and the accessor hands it out as a
 * span. The vials share one kind, so their sentence is chosen by ingredient and then extended with
 * the recipes.
 */
#include "screens/altar/sentences.h"

#include "data/classes/alchemist.h"

namespace {

using K = SpellKind;

// What power means depends on the ingredient: hit points for life and stone, a factor on the blow
// for acid, a share of speed for the last one. With a blow of 50 and a power of 3, acid shows 150.
std::string vial_alone(Now now)
{
    switch (ingredient_of(now.spell.id)) {
    case Ingredient::life: return fill("Soigne un allié de %s PV. Ingrédient Vie.", {Amount{now.power}});
    case Ingredient::stone:
        return fill("Protège un allié d'un bouclier de %s PV. Ingrédient Pierre.", {Amount{now.power}});
    case Ingredient::acid:
        return fill(
            "L'ennemi de tête subit %s dégâts en %s. Ingrédient Acide.",
            {Amount{now.blow * now.power}, seconds_text(now.duration)});
    default:
        return fill(
            "La cible attaque %s plus vite pendant %s. Ingrédient Braise.",
            {percent_text(now.power), seconds_text(now.duration)});
    }
}

// Adds one line for each recipe that holds this ingredient, naming the partner, so a recipe added
// to the data appears here by itself.
std::string vial(Now now)
{
    std::string text = vial_alone(now);
    Ingredient const ingredient = ingredient_of(now.spell.id);
    for (Recipe const& recipe : recipes())
        if (recipe.holds(ingredient))
            text += "\n" +
                fill("Avec %s : %s, %s.", {ingredient_name(recipe.partner(ingredient)), recipe.name, recipe.desc});
    return text;
}

constexpr Sentence SENTENCES[] = {
    {K::vial, vial},
    {K::elixir,
     [](Now now) {
         return fill(
             "Soigne tout le groupe de %s PV ; pendant %s, vos recettes font le double.",
             {Amount{now.power}, seconds_text(now.duration)});
     }},
    {K::panacea,
     [](Now now) {
         return fill(
             "Soigne tout le groupe de %s PV et dissipe ses maux ; "
             "les %d prochains ingrédients déclenchent toutes leurs recettes.",
             {Amount{now.power}, PANACEA_CHARGES});
     }},
    {K::opus,
     [](Now now) {
         return fill("Pendant %s, chaque ingrédient déclenche toutes ses recettes.", {seconds_text(now.power)});
     }},
    {K::nitro,
     [](Now now) {
         return fill(
             "Frappe chaque ennemi pour %s dégâts ; chacun perd %s d'action.",
             {Amount{now.blow * now.power}, seconds_text(NITRO_STUN_SECONDS)});
     }},
};

} // namespace

std::span<Sentence const> sentences::alchemist()
{
    return SENTENCES;
}
