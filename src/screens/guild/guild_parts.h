// What the pages of the guild have in common.
#pragma once

#include "data/ids.h"
#include "screens/banner_card.h"
#include "words/lists.h"

struct Game;
struct GuildState;

// What stands on top of each. False: there is no guild to tell of, and the ways into one stand there instead.
bool guild_head(Box& page, Game& game);
void no_guild(Box& page, Game& game);
bool has_no_guild(Game const& game);
void offline_line(Box& page, Game& game, Text what); // with a way to try again

Box& guild_card(Box& box, Paint line = {}, Where where = {});     // a line: it is lit
Box& section(Box& box, Words const& title, Where where = {});     // below it
Box& side_by_side(Box& page, Game const& game, Where where = {}); // on wide screens

std::string when_text(Game const& game, double unix_seconds); // "hier"; empty: never
std::string members_text(int members, int places);
