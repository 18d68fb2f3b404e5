/*
 * Fills a card with the picture, level and effect of the familiar that comes along. The card stays
 * as it was if there is none, so the caller need not ask first.
 */
#include "screens/familiar_info.h"

#include "look/familiar_figure.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "stage/widgets.h"

void familiar_info(Box& card, Game& game)
{
    Familiars const& familiars = game.state.familiars;
    Familiar const* const familiar = familiars.familiar_along_def();
    if (!familiar)
        return;
    Box& row = card.row().gap(12);
    row.add<FamiliarPortrait>().show(familiar->id, 0.9f);
    Box& texts = row.column().gap(0).grow();
    texts.text(familiar->name, SECTION).ink(Ink::gold);
    texts.text(
        fill("Familier · niveau %d / %d", {familiars.familiar_level(familiar->id), FAMILIAR_LEVEL_MAX}), CAPTION);
    // Under the row and not beside the picture, so the effect has the card's whole width.
    card.text(familiars.familiar_text(familiar->id), BODY);
    card.text("Il grandit à la niche, au camp, avec des perles de lune.", CAPTION);
}
