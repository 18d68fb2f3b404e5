/*
 * Lets the player pick the healer class for the life after the next ascension. next_life_picker
 * walks through the classes and gives a full tile to the open ones and to the first locked one,
 * which serves as the next goal; the remaining locked ones become small faces below. Tiles and
 * faces both lead to choose, which either records the class or explains when it unlocks. The
 * chosen class is kept in the ascension state, and the tiles read it back from there.
 */
#include "screens/altar/next_life.h"

#include "look/landmarks.h"
#include "look/marks.h"
#include "look/sprites.h"
#include "player/game_state.h"
#include "screens/board/ranks.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/widgets.h"

namespace {

constexpr Edges IN_TILE{12, 10, 12, 15};
// The three styles differ only in colour, so a tile keeps its size and padding when its state
// changes.
constexpr ButtonStyle NEXT_TILE = button_of(GREEN, 92, 16, IN_TILE);
constexpr ButtonStyle OPEN_TILE = button_of(PEACH, 92, 16, IN_TILE);
constexpr ButtonStyle CLOSED_TILE = button_of(GREY, 92, 16, IN_TILE);

void choose(Game& game, HealerClass const& choice)
{
    Ascension& ascension = game.state.ascension;
    // Asks the same question as the picker, so a tile drawn as closed also answers as closed. A
    // locked class opens a dialog and leaves the current choice alone.
    if (!ascension.healer_class_unlocked(choice.id, true))
        return game.dialogs.tell(
            choice.name, fill("%s\n\nSe débloque à votre %s ascension.", {choice.desc, ordinal(choice.ascensions)}));
    // The message appears only if the ascension accepts the change.
    if (ascension.set_next_healer_class(choice.id))
        game.toasts.say(fill("Prochaine vie : %s.", {choice.name}));
}

std::string note(GameState const& state, HealerClass const& choice, bool open)
{
    // A locked class shows only the ascension that opens it. An open one shows its tagline, then
    // up to two more lines.
    if (!open)
        return fill("À la %s ascension", {ordinal(choice.ascensions)});
    std::string text{choice.tagline.str()};
    // A class whose origin has no synergy simply loses this line.
    if (SynergyDef const* const origin = find_synergy(healer_origin(choice.id)))
        text.append("\n").append(origin->name.str());
    // No record line for a class that has not reached a wave yet, where the value is 0.
    if (auto const record = static_cast<int>(state.stats[best_wave_stat(choice.id)]); record > 0)
        text.append("\n").append(fill("Record : vague %d", {record}));
    return text;
}

void class_tile(Box& tiles, Game& game, HealerClass const& choice, bool open)
{
    bool const next = choice.id == game.state.ascension.upcoming_healer_class();
    // Closed is tested first, so a locked class keeps the grey style whatever the upcoming class
    // is.
    ButtonStyle const& style = !open ? CLOSED_TILE : next ? NEXT_TILE : OPEN_TILE;
    // The callback holds the game and the class by reference, so both must live as long as the
    // button.
    Button& tile = tiles.key(choice.id).button(style, [&game, &choice] { choose(game, choice); });
    Box& row = tile.row().gap(10);
    row.picture(game.sprites.portrait(game.state.looks.healer_look_folder(choice.id)), 64);
    Box& texts = row.column().gap(0).grow();
    texts.text(choice.name, {Face::display, 22, Ink::button}).shrinks();
    texts.text(note(game.state, choice, open), CAPTION).ink(Ink::button);
    if (next)
        tile.add<CheckMark>().pin(1, 0, {-6, 4});
}

void class_face(Box& faces, Game& game, HealerClass const& choice)
{
    Button& face = faces.key(choice.id).button(GREY_PILL, [&game, &choice] { choose(game, choice); });
    // The face carries no text, so the tooltip is what names the class.
    face.width(60).height(60).tip(choice.name);
    face.picture(game.sprites.portrait(game.state.looks.healer_look_folder(choice.id)), 44).align(Align::centre);
}

} // namespace

void next_life_picker(Box& page, Game& game)
{
    heading(page, "Votre prochaine vie");
    page.text(
        "À chaque ascension, choisissez la classe de soigneur de la partie suivante : chacune soigne à sa façon.",
        CAPTION);
    Box& tiles = page.grid(2).gap(10);
    tiles.name(landmark::NEXT_LIFE);
    // Holds pointers to the class definitions, not copies; class_face hands them on to its button.
    std::vector<HealerClass const*> later;
    bool goal_shown = false;
    for (ClassId const id : all_ids<ClassId>()) {
        // Dereferenced without a test: each ClassId must have a class definition.
        HealerClass const& choice = *find_class(id);
        bool const open = game.state.ascension.healer_class_unlocked(id, true);
        // exchange returns the old flag and sets it, and runs only for a locked class because an
        // open one ends the test early. With open, locked, open, locked, locked, the first three
        // become tiles and the last two go to later.
        if (open || !std::exchange(goal_shown, true))
            class_tile(tiles, game, choice, open);
        else
            later.push_back(&choice);
    }
    // With nothing left over, neither the count nor an empty row is added.
    if (later.empty())
        return;
    page.text(
        fill("Encore %d classe%s à débloquer.", {later.size(), plural(static_cast<double>(later.size()))}), CAPTION);
    Box& faces = page.wrap().gap(8);
    for (HealerClass const* choice : later)
        class_face(faces, game, *choice);
}
