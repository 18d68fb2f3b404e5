/*
 * Asks the page every half second how this tab stands and, when the answer is new and not empty,
 * sets the write gate and then tells the listeners.
 */
#include "online/tab_lock.h"

constexpr float POLL_EVERY = 0.5f; // seconds

TabLock::TabLock(WriteGate& gate, Page page) : gate_{gate}, page_{std::move(page)} {}

Text TabLock::card_text(std::string_view for_state)
{
    if (for_state == "busy")
        return "Le jeu est déjà ouvert dans un autre onglet.";
    if (for_state == "taken")
        return "La partie continue dans un autre onglet : celui-ci n'enregistre plus rien.";
    if (for_state == "elsewhere")
        return "Le jeu est déjà ouvert dans une autre fenêtre. Fermez-la pour jouer ici.";
    return {};
}

void TabLock::frame(float seconds)
{
    since_question_ += seconds;
    if (!page_ || since_question_ < POLL_EVERY)
        return;
    since_question_ = 0;
    if (std::string seen = page_(WriteGate::STATE_JS); !seen.empty() && seen != state_)
        apply_state(std::move(seen));
}

void TabLock::apply_state(std::string new_state)
{
    state_ = std::move(new_state);
    // The gate follows the card: "held" has none and allows writing, "taken" has one and stops it.
    // It is set before the signal, so listeners find it already right.
    gate_.writes_allowed = card_text(state_).empty();
    state_changed(state_);
}

void TabLock::take_over()
{
    if (page_)
        page_("take over");
}
