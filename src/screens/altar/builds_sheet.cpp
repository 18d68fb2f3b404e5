/*
 * Shows the build slots of the current class in a dialog and lets the player save, rename, replace
 * or load each one. An empty slot offers a save; a filled one has a name field, a summary and two
 * buttons. The builds themselves belong to the game state, and the dialog keeps just the text
 * being typed. Replacing asks first, while loading acts at once, reports what could not be put
 * back, and closes the dialog.
 */
#include "screens/altar/builds_sheet.h"

#include "base/utf8.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

constexpr TextStyle NAME{Face::text, 18, Ink::text};

// A name as it is being written: the build itself goes without the spaces at its ends.
struct Writing {
    // Tells whether name was already filled from the saved build; times counts the presses of
    // Enter and serves as the key of the field.
    bool begun = false;
    std::string name;
    int times = 0;
};

// The slot is not checked here: it must lie between 0 and BUILD_SLOTS - 1, as the loop in
// open_builds ensures.
Build const& build_in(Game const& game, int slot)
{
    return game.state.builds.build_slots()[static_cast<std::size_t>(slot)];
}

std::string usual_name(int slot)
{
    return fill("Build %d", {slot + 1});
}

void name_field(Box& card, Game& game, int slot)
{
    Writing& writing = card.keep<Writing>();
    // Copies the saved name on the first pass alone. Doing it each time would overwrite what the
    // player is typing, such as a space at the end.
    if (!std::exchange(writing.begun, true))
        writing.name = build_in(game, slot).name;
    // Compares without the outer spaces, so that "Raid " over a saved "Raid" does not rename the
    // build again on every pass.
    if (trimmed(writing.name) != build_in(game, slot).name)
        game.state.builds.rename_build(slot, writing.name);
    card.key(writing.times) // Enter leaves the field: a new one comes, in which nobody writes
        .add<Field>()
        .show(writing.name, usual_name(slot), NAME, BUILD_NAME_MAX)
        .on_enter([&writing] { ++writing.times; })
        .name("build_name");
}

void save(Game& game, int slot)
{
    if (game.state.builds.save_build(slot))
        game.toasts.say("Build enregistré.");
}

void ask_to_replace(Game& game, int slot)
{
    std::string const& name = build_in(game, slot).name;
    game.dialogs.ask(
        fill("Remplacer « %s » par votre build actuel ?", {name.empty() ? usual_name(slot) : name}),
        [&game, slot] { save(game, slot); });
}

void load(Game& game, int slot)
{
    game.sounds.play(SoundId::equip);
    // The load goes through even if parts are refused; the report counts those parts, and a count
    // of 0 adds nothing to the message.
    BuildReport const refused = game.state.builds.load_build(slot);
    std::string missing;
    auto const add = [&missing](Text pattern, int count) {
        if (count > 0)
            append_part(missing, fill(pattern, {count}));
    };
    add("talents faute de points (%d)", refused.talents);
    add("armes vendues ou fusionnées (%d)", refused.weapons);
    add("reliques plus en votre possession (%d)", refused.relics);
    add("compagnons pas encore recrutés (%d)", refused.heroes);
    game.toasts.say(missing.empty() ? Words{"Build chargé."} : fill("Build chargé, sauf : %s.", {missing}));
}

void slot_card(Box& card, Game& game, int slot, Action const& close)
{
    if (!build_in(game, slot).saved) {
        card.text(usual_name(slot), ROW_TITLE).ink(Ink::soft);
        card.text("Vide : enregistrez-y votre build actuel.", CAPTION);
        card.button("Enregistrer", SECOND_BUTTON, [&game, slot] { save(game, slot); });
        return;
    }
    name_field(card, game, slot);
    card.text(game.state.builds.build_summary(build_in(game, slot)), CAPTION);
    Box& buttons = card.row();
    // The button is silent because load plays its own sound. The callback keeps a copy of close,
    // as it runs after this function has returned.
    buttons
        .button(
            "Charger", silent(MAIN_BUTTON),
            [&game, slot, close] {
                load(game, slot);
                close();
            })
        .grow();
    buttons.button("Remplacer", SECOND_BUTTON, [&game, slot] { ask_to_replace(game, slot); }).grow();
}

} // namespace

void open_builds(Game& game)
{
    game.dialogs.open(
        fill("Builds · %s", {game.state.healer.healer_class_def().name}), [&game](Box& card, Action const& close) {
            card.text(
                "Un build garde votre voie, vos talents, vos gambits, vos reliques, les armes portées et la "
                "formation. Chargez-le pour tout remettre en place d'un geste.",
                CAPTION);
            Box& slots = card.scroll();
            // The slot is the key of its card, so the text kept by name_field stays with its own
            // build.
            for (int slot = 0; slot < BUILD_SLOTS; ++slot)
                slot_card(slots.key(slot).column(STRIP), game, slot, close);
            card.button("Fermer", SECOND_BUTTON, close);
        });
}
