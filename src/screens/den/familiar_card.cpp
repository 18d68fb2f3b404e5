/*
 * Builds the popup for one familiar, from its picture and effect to the buttons that raise it or
 * take it along. The level is read once in familiar_card and handed down, with 0 meaning not
 * adopted: this decides the tint, the words on the button and whether company is offered at all.
 * The buttons change the familiars in the game state, and a later run of the card shows the
 * result.
 */
#include "screens/den/familiar_card.h"

#include "look/familiar_figure.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "screens/collection.h"
#include "screens/game.h"
#include "screens/popup.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

constexpr float CARD = 600;
constexpr float FIGURE = 2.4f;
constexpr TextStyle NAME{Face::display, 24, Ink::title, true};

// Each sentence takes two figures, first the next level's and then the present one's; a new
// sentence has to keep that order.
Text power_words(FamiliarKind kind)
{
    switch (kind) {
    case FamiliarKind::shield: return "Bouclier de %s des PV au lieu de %s.";
    case FamiliarKind::breath: return "Le feu retire %s des PV maximum au lieu de %s.";
    default: return "Effet de %s au lieu de %s.";
    }
}

// What changes with the next level.
std::string next_level_text(Familiar const& familiar, int level)
{
    // Both read the same table one level apart, so the level must be below the highest; growth
    // sees to that by asking for the maximum first.
    auto const now = [level](ByLevel const& figures) { return familiar_stat(figures, level); };
    auto const next = [level](ByLevel const& figures) { return familiar_stat(figures, level + 1); };
    std::string text;
    // Only what changes is told. If neither chance nor power differs, the text stays empty.
    if (next(familiar.chance) != now(familiar.chance))
        text = fill(
            "Au niveau %d, %s de chances au lieu de %s.",
            {level + 1, percent_fine_text(next(familiar.chance)), percent_fine_text(now(familiar.chance))});
    // The space joins the two sentences and is left out when the chance did not change.
    if (next(familiar.power) != now(familiar.power))
        text += (text.empty() ? "" : " ") +
            fill(power_words(familiar.kind),
                 {percent_fine_text(next(familiar.power)), percent_fine_text(now(familiar.power))});
    return text;
}

void head(Box& card, Game const& game, Familiar const& familiar, int level)
{
    Box& row = card.row().gap(16);
    Box& basket = row.column({.inside = {4, 6, 4, 4}, .fill = tier_colour(familiar.tier).faded(0.16f), .radius = 18});
    FamiliarPortrait& pet = basket.add<FamiliarPortrait>();
    pet.show(familiar.id, FIGURE);
    pet.tint(level > 0 ? Colour{} : NOT_ADOPTED);
    Box& texts = row.column().gap(4).grow();
    Paint const ink = tier_ink(game, familiar.tier);
    texts.text(familiar.name, NAME).ink(ink);
    Text const label = familiar_tier_label(familiar.tier);
    // A familiar named after its species would be told twice, so then only the tier stands under
    // the name.
    bool const told = familiar.species.french() == familiar.name.french();
    texts.text(told ? Words{label} : Words{fill("%s · %s", {familiar.species, label})}, CAPTION).ink(ink);
    if (level > 0)
        star_row(texts, level, FAMILIAR_LEVEL_MAX, 22);
}

void raise(Game& game, Familiar const& familiar)
{
    Familiars& familiars = game.state.familiars;
    // Asked before raising: afterwards the familiar is there in both cases, and an adoption would
    // sound like a new level.
    bool const adopts = !familiars.has_familiar(familiar.id);
    if (!familiars.raise_familiar(familiar.id))
        return game.toasts.say("Pas assez de perles de lune.");
    game.sounds.play(adopts ? SoundId::relic : SoundId::loot);
    // The level is read after raising, so the toast tells the one just reached.
    game.toasts.say(
        adopts ? fill("%s rejoint la niche !", {familiar.name})
               : fill("%s passe au niveau %d !", {familiar.name, familiars.familiar_level(familiar.id)}));
}

// At the highest level there is only a line that says so, and below it what the next one brings. A
// familiar not yet adopted has no such line, just the button with its price.
void growth(Box& card, Game& game, Familiar const& familiar, int level)
{
    int const cost = game.state.familiars.familiar_next_cost(familiar.id);
    if (level == FAMILIAR_LEVEL_MAX)
        card.text("Niveau maximum atteint.", CAPTION);
    else if (level > 0)
        card.text(next_level_text(familiar, level), BODY).ink(Ink::heal);
    // Without a price there is nothing to buy, so neither button nor missing pearls are shown.
    if (cost <= 0)
        return;
    Words const words =
        level > 0 ? fill("Niveau %d · %d perles", {level + 1, cost}) : fill("Adopter · %d perles", {cost});
    // The button itself is silent because raise plays its own sound, one for an adoption and
    // another for a level. The action holds the familiar by reference, so it must outlive the
    // button.
    card.button(words, silent(MAIN_BUTTON), [&game, &familiar] { raise(game, familiar); })
        .enabled(game.state.familiars.can_raise_familiar(familiar.id))
        .name("raise_familiar");
    // With a price of 50 and 30 pearls, this tells that 20 are missing. With enough pearls the
    // line is left out.
    if (int const missing = cost - game.state.well->pearls; missing > 0)
        card.text(fill("Encore %d perle%s.", {missing, plural(missing)}), CAPTION).centred();
}

// The companion gets a line instead of the button, so it cannot be chosen twice.
void company(Box& card, Game& game, Familiar const& familiar)
{
    if (game.state.familiars->familiar_along == familiar.id) {
        card.text(fill("%s vous accompagne en ce moment.", {familiar.name}), CAPTION).centred();
        return;
    }
    // The toast comes only if the choice was accepted.
    card.button("L'emmener avec vous", ACCENT_BUTTON, [&game, &familiar] {
        if (game.state.familiars.set_familiar_along(familiar.id))
            game.toasts.say(fill("%s vous accompagne.", {familiar.name}));
    });
}

} // namespace

void familiar_card(Box& page, Game& game, Familiar const& familiar, Action const& close)
{
    int const level = game.state.familiars.familiar_level(familiar.id);
    Box& card = popup(page, game, CARD, close).gap(10);
    head(card, game, familiar, level);
    card.text(game.state.familiars.familiar_text(familiar.id), BODY);
    growth(card, game, familiar, level);
    // Only an adopted familiar can come along.
    if (level > 0)
        company(card, game, familiar);
    card.button("Fermer", SECOND_BUTTON, close);
}
