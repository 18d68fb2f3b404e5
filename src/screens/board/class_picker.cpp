/*
 * Builds a card on the dark sheet with one tile for each healer class and hands the id of the
 * pressed tile to the caller's pick. Classes that are not unlocked stay visible but disabled, and
 * tell which ascension opens them. A press on a tile runs pick alone; close serves the back action
 * and the last button, so a caller who wants the card gone after a pick has to see to it in pick.
 */
#include "screens/board/class_picker.h"

#include "look/marks.h"
#include "look/sprites.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/board/curtain.h"
#include "screens/board/ranks.h"
#include "screens/game.h"
#include "stage/widgets.h"

namespace {

constexpr Edges IN_TILE{12, 8, 12, 13};
constexpr ButtonStyle OPEN_TILE = silent(button_of(PEACH, 92, 16, IN_TILE)); // what it begins has its own sound
constexpr ButtonStyle LAST_TILE = silent(button_of(GREEN, 92, 16, IN_TILE));
constexpr ButtonStyle CLOSED_TILE = button_of(GREY, 92, 16, IN_TILE);

void class_tile(Box& tiles, Game& game, ClassPicker const& picker, HealerClass const& choice)
{
    bool const open = game.state.ascension.healer_class_unlocked(choice.id);
    // A closed class tells its ascension whatever the caller's note would say. For an open one, a
    // missing or empty note ends in the tagline below.
    Words note = !open ? Words{fill("À la %s ascension", {ordinal(choice.ascensions)})}
        : picker.note  ? picker.note(choice.id)
                       : Words{};
    if (note.empty())
        note = choice.tagline;
    // Closed is tested before last, so the class picked last time is still grey if it is not open
    // now. The handler copies pick and id, as picker is only a reference and the press comes
    // later.
    Button& tile = tiles.key(choice.id).button(
        !open                          ? CLOSED_TILE
            : choice.id == picker.last ? LAST_TILE
                                       : OPEN_TILE,
        [pick = picker.pick, id = choice.id] { pick(id); });
    tile.enabled(open).name(to_text(choice.id));
    Box& row = tile.row().gap(10);
    Portrait& face = row.add<Portrait>();
    face.show(game.sprites.portrait(game.state.looks.healer_look_folder(choice.id)), 52);
    face.art_tint(grey(1, open ? 1 : 0.5f));
    Box& texts = row.column().gap(0).grow();
    texts.text(choice.name, SUBHEAD).ink(open ? Ink::button : Ink::button_off).shrinks();
    texts.text(note, CAPTION).ink(open ? Ink::button : Ink::button_off);
}

} // namespace

void class_picker(Box& page, Game& game, ClassPicker const& picker, Action const& close)
{
    Box& card = curtain_card(page, game, picker.title, close);
    card.text(picker.lead, DETAIL).centred();
    if (picker.facts)
        picker.facts(card);
    card.text("Avec quel soigneur ?", SUBHEAD).centred();
    Box& tiles = card.scroll().grid(2).gap(8);
    // Needs an entry in find_class for each id that all_ids yields, since the result is
    // dereferenced at once.
    for (ClassId const id : all_ids<ClassId>())
        class_tile(tiles, game, picker, *find_class(id));
    card.button("Annuler", SECOND_BUTTON, close);
}
