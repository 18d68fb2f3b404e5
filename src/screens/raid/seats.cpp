#include "screens/raid/seats.h"

#include "data/classes.h"
#include "data/skins.h"
#include "look/figures.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "online/online_play.h"
#include "screens/game.h"
#include "words/lists.h"

Art class_face(Game& game, ClassId healer_class, bool skin)
{
    ClassId const known = find_class(healer_class) ? healer_class : ClassId::priest; // a newer server may know others
    std::string_view const worn = skin ? skin_folder(known) : std::string_view{};
    return game.sprites.portrait(worn.empty() ? healer_sheets(known).front() : worn);
}

void seat_row(Box& list, Game& game, LobbySeat const& seat, bool checked)
{
    HealerClass const* const known = find_class(seat.class_id);
    HealerClass const& plays = known ? *known : *find_class(ClassId::priest);
    Box& row = list.key(seat.player).row(STRIP).gap(12);
    row.add<Portrait>().show(class_face(game, plays.id, seat.skin), 48);
    Box& texts = row.column().gap(4).grow();
    Box& line = texts.row();
    line.text(seat.name, ROW_TITLE).ink(seat.player == game.play->raid_client.me() ? Ink::heal : Ink::text).grow();
    if (checked)
        line.text(seat.ready ? Text{"Prêt"} : "En attente…", VALUE).ink(seat.ready ? Ink::heal : Ink::soft);
    Box& icons = texts.wrap().gap(6);
    std::string names;
    for (SpellId const id : seat.kept)
        for (Spell const& spell : plays.spells)
            if (spell.id == id) {
                icons.key(id).picture(spell_art(spell), 32).tip(spell.name);
                append_part(names, spell.name.str(), DOT);
            }
    if (checked)
        texts.text(names, CAPTION);
}
