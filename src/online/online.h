// All that the game does with others. It lives as long as the program, not as long as a page: an answer that pays the
// player must never be lost because somebody went back to the title. Raids alone live beside the fight that shows
// them.
#pragma once

#include "online/guild.h"

struct Online {
    Online(Website& its_site, GameState& state, Profile& profile) : site{its_site}, guild{its_site, state, profile} {}

    Website& site;
    Guild guild;

    void frame(double seconds) { guild.frame(seconds); } // while a party plays
};
