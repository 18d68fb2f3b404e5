// The head of the fight: where the party stands, what it owns, how far the healer is.
#pragma once

#include "stage/theme.h"

#include <string>

class Box;
class Combat;
struct Game;
struct ZoneMap;

void fight_header(Box& page, Game& game, ZoneMap& map);

struct HeaderTitle {
    std::string words;
    Ink ink{};
};
HeaderTitle header_title(Combat const& fight);
std::string zone_rule_text(Combat const& fight); // what is special about the present fight
