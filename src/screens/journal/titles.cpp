/*
 * Shows which title the player wears and lets them change it. The strip reads the titles won and
 * the one worn from the achievements, and its button opens a dialog with one choice for each title
 * and one for none. A choice passes through wear, which stores it and announces it, and then
 * closes the dialog. Titles are kept as achievement ids throughout; their names are looked up only
 * for display.
 */
#include "screens/journal/titles.h"

#include "data/achievements.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/widgets.h"

namespace {

Text title_name(AchievementId id) // empty: it gives none
{
    Achievement const* const achievement = find_achievement(id);
    // An unknown id and an achievement without a title both give an empty text, which title_strip
    // reads as no title worn.
    return achievement && achievement->title ? achievement->name : Text{};
}

void wear(Game& game, AchievementId title)
{
    // If the change is refused, no message claims that it was made.
    if (!game.state.achievements.set_player_title(title))
        return;
    game.toasts.say(
        title == AchievementId::none ? Words{"Vous ne portez plus de titre."}
                                     : Words{fill("Titre porté : « %s ».", {title_name(title)})});
}

void title_choices(Box& card, Game& game, Action const& close)
{
    std::vector<AchievementId> titles = game.state.achievements.titles_unlocked();
    // The choice to wear nothing is not among the titles won, so it is put in front of them.
    titles.insert(titles.begin(), AchievementId::none);
    Scroll& list = card.scroll();
    for (AchievementId const title : titles) {
        bool const worn = title == game.state.achievements->player_title;
        // Title and close are copied, as the button is pressed after this function has returned.
        auto const choose = [&game, title, close] {
            wear(game, title);
            close();
        };
        Words const words = title == AchievementId::none ? Words{"Aucun titre"} : Words{title_name(title)};
        list.button(words, worn ? MAIN_BUTTON : SECOND_BUTTON, choose).width(320).align(Align::centre);
    }
    card.button("Fermer", SECOND_BUTTON, close);
}

} // namespace

void title_strip(Box& page, Game& game)
{
    std::vector<AchievementId> const titles = game.state.achievements.titles_unlocked();
    Text const worn = title_name(game.state.achievements->player_title);
    auto const count = static_cast<double>(titles.size());
    Box& strip = page.row(STRIP).gap(12);
    Box& texts = strip.column().gap(2).grow();
    if (worn.empty())
        texts.text("Aucun titre porté", ROW_TITLE);
    else
        texts.text(fill("Titre : %s", {worn}), ROW_TITLE).ink(Ink::gold);
    texts.text(
        titles.empty()
            ? Words{"Les succès marqués « titre » donnent leur nom comme titre, affiché sous votre nom dans "
                    "les classements et sur votre profil."}
            : Words{fill(
                  "%d titre%s gagné%s. Celui que vous portez s'affiche sous votre nom, dans les classements "
                  "et sur votre profil.",
                  {titles.size(), plural(count), agree(plural(count))})},
        CAPTION);
    // Without a title there is nothing to choose, so the strip ends with its explanation and has
    // no button.
    if (titles.empty())
        return;
    auto const choose = [&game] {
        game.dialogs.open(
            "Choisir un titre", [&game](Box& card, Action const& close) { title_choices(card, game, close); });
    };
    strip.button("Changer", ACCENT_BUTTON, choose).width(130);
}
