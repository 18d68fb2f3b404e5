#include "screens/player_name.h"

#include "look/styles.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "wire/identity.h"

void ask_player_name(Game& game)
{
    game.dialogs.open("Votre nom", [&game](Box& card, Action const& close) {
        constexpr int MOST = 16; // letters
        struct Draft {
            bool begun = false;
            std::string name;
        };
        Draft& draft = card.keep<Draft>();
        if (!std::exchange(draft.begun, true))
            draft.name = game.player.profile->player_name;
        std::string const error = player_name_error(draft.name);
        auto const accept = [&game, &draft, close] {
            if (!game.player.profile.set_player_name(draft.name))
                return game.sounds.play("fail");
            game.sounds.play("buy");
            if (game.online)
                game.online->guild.refresh(); // others see the new name
            close();
        };
        Field& field = card.add<Field>();
        field.show(draft.name, "Nom", BODY, MOST).on_enter(accept);
        card.text(draft.name.empty() ? std::string{} : error, CAPTION).ink(Ink::danger);
        Box& buttons = card.row().gap(12);
        buttons.button("Annuler", SECOND_BUTTON, close).grow();
        buttons.button("Choisir", MAIN_BUTTON, accept).enabled(error.empty()).grow();
    });
}
