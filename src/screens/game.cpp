#include "screens/game.h"

#include "online/online_play.h"

Whereabouts Game::where() const
{
    return whereabouts(state, play ? &play->raid_client : nullptr);
}
