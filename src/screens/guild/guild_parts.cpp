/*
 * Holds what the guild's pages share: the head that decides whether there is a guild to show, and
 * the frames, lines and texts from which the rest is built. A page calls guild_head first and
 * stops if it returns false, since offline_line and the pages use game.online unchecked.
 */
#include "screens/guild/guild_parts.h"

#include "look/marks.h"
#include "online/online.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/guild/hall.h"
#include "words/ago.h"

namespace {

std::string summary(GuildState const& state)
{
    // Reads state.guild without a test, so it may only be called once guild_head has found a
    // guild.
    std::vector<std::string> parts{members_text(state.size(), state.places()), fill("%d en ligne", {state.online()})};
    if (!state.guild->leader.empty())
        parts.push_back(fill("chef : %s", {state.guild->leader}));
    return joined(parts, DOT);
}

} // namespace

bool guild_head(Box& page, Game& game)
{
    if (!game.online) {
        page.text("Le site ne répond pas : réessayez plus tard.", STATUS);
        return false;
    }
    Guild& guild = game.online->guild;
    guild.watch();
    guild.note_visit();
    // Only a new page asks for fresh data; drawing it again does not. This stands before the test
    // for a guild, so a player without one has his state looked up too.
    if (page.is_new())
        guild.refresh();
    GuildState const& state = guild.state();
    if (!state.guild) {
        no_guild(page, game);
        return false;
    }
    guild_hall(page, game, state.guild->name, summary(state));
    if (guild.is_offline())
        offline_line(page, game, "la guilde telle que le site l'a décrite la dernière fois.");
    return true;
}

void offline_line(Box& page, Game& game, Text what)
{
    Guild& guild = game.online->guild;
    Box& row = page.row().gap(8);
    row.text(fill("Hors ligne : %s", {what}), CAPTION).ink(Ink::danger).grow();
    row.button("Réessayer", PILL, [&guild] { guild.refresh(); }).width(130).enabled(!guild.is_looking());
}

Box& guild_card(Box& box, Paint line, Where where)
{
    // Without a paint the card gets the usual border, 2 wide; a given paint replaces it and is
    // drawn 3 wide.
    return box
        .column(
            {.inside = {14, 12, 14, 14},
             .fill = Ink::panel,
             .line = line ? line : Ink::border,
             .line_width = line ? 3.0f : 2.0f,
             .radius = 14},
            where)
        .gap(10);
}

Box& section(Box& box, Words const& title, Where where)
{
    Box& part = box.column(Frame{}, where).gap(10);
    heading(part, title);
    return part;
}

Box& side_by_side(Box& page, Game const& game, Where where)
{
    return page.grid(game.room.columns > 1 ? 2 : 1, where).gap(16);
}

std::string when_text(Game const& game, double unix_seconds)
{
    return ago_text(
        {.now = "il y a %d min",
         .minutes = "il y a %d min",
         .hours = "il y a %d h",
         .days = "il y a %d j",
         .yesterday = "hier"},
        unix_seconds, game.state.clock.now());
}

std::string members_text(int members, int places)
{
    return fill("%d/%d membres", {members, places});
}
