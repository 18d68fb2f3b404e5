// All that the game does with others. It lives as long as the program, not as long as a page: an answer that pays the
// player must never be lost because somebody went back to the title. Raids alone live beside the fight that shows
// them.
#pragma once

#include "online/chat.h"
#include "online/friends.h"
#include "online/guild.h"
#include "online/progress.h"
#include "online/scores.h"

struct Online {
    Online(Website& its_site, GameState& state, Profile& profile)
        : site{its_site},
          guild{its_site, state, profile},
          chat{its_site, guild, state, profile},
          progress{its_site, state, profile},
          friends{its_site, progress, state, profile},
          boards{its_site},
          scores{its_site, boards, state, profile}
    {}

    void frame(double seconds) // while a party plays
    {
        guild.frame(seconds);
        chat.frame(seconds);
        progress.frame(seconds);
        friends.frame(seconds);
        boards.frame(seconds);
        scores.frame(seconds);
    }

    Website& site;
    Guild guild;
    Chat chat;
    PublicProgress progress;
    Friends friends;
    Boards boards;
    Scores scores;
};
