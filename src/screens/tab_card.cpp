/*
 * Lays a dark layer with a short message over the screen while the gate names another owner of the
 * game. words_for decides both the message and whether there is a layer at all, since an empty
 * text ends tab_card before anything is drawn.
 */
#include "screens/tab_card.h"

#include "foundations/write_gate.h"
#include "look/depths.h"
#include "look/styles.h"
#include "stage/widgets.h"

namespace {

constexpr Colour NEARLY_OPAQUE{0.03f, 0.05f, 0.12f, 0.92f};
constexpr float TEXT_WIDTH = 420;

Text words_for(WriteGate::Owner owner) // none: this one may go on
{
    switch (owner) {
    case WriteGate::Owner::other_tab: return "Le jeu est déjà ouvert dans un autre onglet.";
    case WriteGate::Owner::later_tab:
        return "La partie continue dans un autre onglet : celui-ci n'enregistre plus rien.";
    case WriteGate::Owner::other_program:
        return "Le jeu est déjà ouvert dans une autre fenêtre. Fermez-la pour jouer ici.";
    // An owner that blocks nothing falls here, and its empty text means no card.
    default: return {};
    }
}

} // namespace

void tab_card(Box& screen, WriteGate const& gate)
{
    Text const text = words_for(gate.owner());
    if (text.empty())
        return;
    Box& layer = screen.over({.fill = NEARLY_OPAQUE}, OTHER_TAB).cover().name("TabLockLayer");
    // The empty back handler takes the step back and does nothing with it, so the card cannot be
    // dismissed that way.
    layer.on_back([] {}).on_key([](Key) {}); // the game below hears no key either
    Box& card = layer.column(POPUP).gap(16).pin(0.5f, 0.5f);
    card.text(text, BODY).centred().width(TEXT_WIDTH).name("TabLockText");
    // Without a page to ask, there is no button. The handler holds the gate by reference, so the
    // gate must outlive the layer.
    if (gate.page)
        card.button("Jouer ici", MAIN_BUTTON, [&gate] { gate.page("take over"); }).name("PlayHere");
}
