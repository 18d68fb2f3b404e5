/*
 * Writes the French descriptions of the cartomancer's spells. The cards share one kind: their own
 * effect is chosen by arcana, and the rules of drawing are added to each. The remaining spells
 * have fixed or short sentences in the table that the accessor hands out.
 */
#include "screens/altar/sentences.h"

#include "data/classes/cartomancer.h"
#include "player/classes/cartomancer.h"

namespace {

using K = SpellKind;

std::string card_alone(Now now)
{
    // Power is a share for strength and chariot but hit points for the tower and the last case,
    // hence percent_text or Amount. The default speaks for any arcana not named above it.
    switch (arcana_of(now.spell.id)) {
    case Arcana::strength:
        return fill(
            "Un héros frappe %s plus fort pendant %s.", {percent_text(now.power), seconds_text(now.duration)});
    case Arcana::chariot:
        return fill(
            "Un héros attaque %s plus vite pendant %s.", {percent_text(now.power), seconds_text(now.duration)});
    case Arcana::tower: return fill("Protège un héros d'un bouclier de %s PV.", {Amount{now.power}});
    default: return fill("Soigne tout le groupe de %s PV, le double en Grand arcane.", {Amount{now.power}});
    }
}

std::string card(Now now)
{
    // The time between draws and the number of cards for a Grand arcane are taken from the
    // healer's present state, so the text changes along with them.
    return card_alone(now) +
        fill(" Elle se joue quand vous l'avez en main (un tirage toutes les %s) ; "
             "toutes les %d cartes du même arcane, un Grand arcane touche tout le groupe.",
             {seconds_text(now.draw_seconds), cartomancer::grand_every(now.her)});
}

constexpr Sentence SENTENCES[] = {
    {K::card, card},
    {K::wheel, [](Now) { return fill("Tire aussitôt une carte, qui sera un Grand arcane.", {}); }},
    {K::world,
     [](Now now) {
         return fill("Pendant %s, tout le groupe reçoit la Force et le Chariot.", {seconds_text(now.power)});
     }},
    {K::magician, [](Now) { return fill("Joue les quatre arcanes d'un coup, chacun en Grand arcane.", {}); }},
};

} // namespace

std::span<Sentence const> sentences::cartomancer()
{
    return SENTENCES;
}
