/*
 * Draws a healer's portrait and name, pale if she has left the room, and hands back the boxes for
 * whatever the caller adds about her.
 */
#include "screens/raid/seats.h"

#include "data/classes.h"
#include "look/figures.h"
#include "look/marks.h"
#include "online/online_play.h"
#include "screens/class_looks.h"
#include "screens/game.h"

SeatLines show_seat(Box& row, Game& game, LobbySeat const& seat)
{
    row.add<Portrait>().tint(grey(1, seat.here ? 1 : 0.4f)).show(class_face(game, seat.class_id, seat.skin), 48);
    Box& texts = row.column().gap(2).grow();
    Box& name = texts.row().gap(8);
    bool const own = seat.player == game.play->raid_client.me();
    name.text(seat.name, HEALER_NAME).ink(own ? Ink::heal : Ink::text).shrinks(14);
    return {name, texts};
}

void spell_icons(Box& line, ClassId plays, std::vector<SpellId> const& spells, Colour tint)
{
    // Ids that the class does not know are passed over, so fewer pictures than ids can appear.
    for (SpellId const id : spells)
        if (Spell const* const spell = find_class_spell(plays, id))
            line.key(id).picture(spell_art(*spell), 30).tip(spell->name).tint(tint);
}
