/*
 * Asks before a saved game is erased, with the summary of its slot in the question; erase is tied
 * to the second answer alone, and the first has no action.
 */
#include "screens/erase_question.h"

#include "look/styles.h"
#include "player/save_slots.h"

void ask_to_erase(Dialogs& dialogs, SaveSlots const& slots, int slot, Action erase)
{
    dialogs.ask(
        fill("Effacer la partie %d", {slot}),
        fill(
            "Effacer la partie %d ? %s\n\nTout est perdu : niveau, vagues, éclats d'âme, Arbre divin, reliques, "
            "armes et succès. Vos achats sont conservés.",
            {slot, slots.save_summary(slot)}),
        {{"Annuler"}, {"Effacer", std::move(erase), &DANGER_BUTTON}});
}
