/*
 * Asks for the player's name in a dialog and keeps what is typed in a draft that outlives each
 * drawing. Both the button and the field's enter key lead to take_name: a refused name leaves the
 * dialog open with its error, an accepted one closes it, reaches the online play if there is one,
 * and then continues with what the player wanted.
 */
#include "screens/player_name.h"

#include "combat/combat.h"
#include "look/styles.h"
#include "online/online_play.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "wire/identity.h"

namespace {

constexpr int MOST = 16; // letters

struct Draft {
    std::string name;
    std::string error{};
};

void take_name(Game& game, Draft& draft, Action const& close, Action const& then)
{
    Profile& profile = game.player.profile;
    // Set on success too, so an error from an earlier try does not stay in the draft.
    draft.error = player_name_error(draft.name);
    if (!profile.set_player_name(draft.name))
        return game.sounds.play(SoundId::fail);
    // Closes before `then` runs, as that may open something of its own.
    close();
    game.sounds.play(SoundId::buy);
    game.toasts.say(fill("Bienvenue, %s !", {profile->player_name}));
    if (game.play)
        game.play->take_new_name();
    // Empty where nothing was waiting for a name, as from needs_name.
    if (then)
        then();
}

} // namespace

void ask_player_name(Game& game, Action then)
{
    // Shared, because the dialog's content, its accept action and their copies must all see the
    // same typed text.
    auto const draft = std::make_shared<Draft>(Draft{game.player.profile->player_name});
    auto const later = [&game] { game.player.profile.mark_name_prompted(); };
    auto const show = [&game, draft, later, then = std::move(then)](Box& card, Action const& close) {
        card.text(
            "Comment s'appelle votre soigneur ? Ce nom s'affiche sous votre personnage et dans les classements des "
            "défis. Vous pourrez le changer dans La tente.",
            LEAD);
        auto const accept = [&game, draft, close, then] { take_name(game, *draft, close, then); };
        Field& field = card.add<Field>();
        field.show(draft->name, "3 à 16 caractères", {Face::text, 22, Ink::text}, MOST).on_enter(accept).name("name");
        // Only at the first drawing: later ones would pull the focus back to the field.
        if (field.is_new())
            field.focus();
        card.text(draft->error, CAPTION).ink(Ink::danger);
        Box& buttons = card.row().gap(12);
        buttons
            .button(
                "Plus tard", SECOND_BUTTON,
                [later, close] {
                    later();
                    close();
                })
            .grow();
        buttons.button("Valider", MAIN_BUTTON, accept).grow();
    };
    game.dialogs.open("Votre nom", show, later);
}

void needs_name(Box& box, Game& game)
{
    box.text("Choisissez d'abord un nom de joueur.", LEAD);
    box.button("Choisir un nom", ACCENT_BUTTON, [&game] { ask_player_name(game); });
}
