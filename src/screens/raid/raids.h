// Raids and duos as players meet them, over whatever page is in front. Pages ask here for the way in.
#pragma once

#include "screens/raid/duo_news.h"
#include "screens/raid/invitations.h"
#include "screens/raid/raid_news.h"
#include "screens/raid/spell_pick.h"

bool is_invited(Game const& game); // a card waits for her answer: other questions come later

struct Raids {
    explicit Raids(Game& its_game); // the game has its online half
    void show(Box& screen);

    Game& game;
    SpellPick pick{game};
    Invitations invitations{game};
    DuoNews duo_news{game, pick, invitations};
    RaidNews raid_news{game, pick, invitations, duo_news};
};
