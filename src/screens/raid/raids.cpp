/*
 * Fetches the figures before anything else, then draws the duo's news, the ready check, the spell
 * choice and the invitations.
 */
#include "screens/raid/raids.h"

#include "screens/game.h"
#include "screens/raid/ready_check.h"

bool is_invited(Game const& game)
{
    return game.raids && game.raids->invitations.any();
}

Raids::Raids(Game& its_game) : game{its_game} {}

void Raids::show(Box& screen)
{
    raid_news.fetch_figures();
    duo_news.show(screen);
    ready_check(screen, game, pick);
    pick.show(screen);
    invitations.show(screen);
}
