/*
 * Answers from the game's parts where the player is, and whether the fight page runs with nothing
 * open, speaking, halted or inviting.
 */
#include "screens/game.h"

#include "battle/fight_view.h"
#include "online/online_play.h"
#include "screens/dialogs.h"
#include "screens/navigation.h"
#include "screens/raid/raids.h"
#include "screens/toasts.h"

Whereabouts Game::where() const
{
    return whereabouts(state, play ? &play->raid_client : nullptr);
}

bool Game::is_quiet() const
{
    return go.page() == FIGHT_PAGE && !halted && !dialogs.any() && !fight_view.banner().speaks() &&
        !toasts.speaks() && !is_invited(*this);
}
