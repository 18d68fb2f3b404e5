/*
 * Turns the number of copies held of each card into a row of chips, in the order of trial_cards().
 * A chip shows picture, name and level in a rim that goes by tier, and a press explains the card
 * at the level held. The picture comes from boon_art, which tries the card's own, then its
 * fallback, then a common icon.
 */
#include "screens/board/held_cards.h"

#include "look/styles.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "stage/stage.h"
#include "stage/widgets.h"

namespace {

constexpr TextStyle ON_CHIP{Face::bold, 16, Ink::light};

Paint boon_rim(int tier)
{
    constexpr Ink RIMS[] = {Ink::bronze_card, Ink::blue_card, Ink::gold_card};
    // Tiers outside the table take the nearest rim: -1 gives bronze, 5 gives gold.
    return RIMS[std::clamp(tier, 0, 2)];
}

ButtonStyle chip_style(int tier)
{
    return steady(
        {.inside = {10, 5, 14, 5}, .fill = Ink::card_body, .line = boon_rim(tier), .line_width = 2, .radius = 10},
        ON_CHIP, Ink::light, 44);
}

} // namespace

Art boon_art(Game const& game, TrialCard const& card)
{
    auto const exists = [&stage = game.stage](Art const& art) {
        return static_cast<bool>(stage.pictures().find(art, stage.theme()));
    };
    if (Art const own{to_text(card.id), "trial"}; exists(own))
        return own;
    // The fallback is written folder first, while Art takes the name first: "ui/star" becomes
    // {"star", "ui"}.
    std::size_t const slash = card.fallback.find('/');
    if (Art const other{card.fallback.substr(slash + 1), card.fallback.substr(0, slash)}; exists(other))
        return other;
    return {"icon_challenge"};
}

Box& held_cards(Box& box, Game& game, PerId<BoonId, int> const& copies, Where where)
{
    Box& chips = box.wrap(where).gap(6);
    for (TrialCard const& card : trial_cards()) {
        int const held = copies[card.id];
        if (held <= 0)
            continue;
        std::string const words = fill("%s · niv. %d/%d", {card.name, held, TRIAL_CARD_MAX_LEVEL});
        // The handler copies the words but refers to the card, so trial_cards() must return a
        // table that outlives the chips.
        chips.key(card.id)
            .button(
                words, chip_style(card.tier),
                [&game, &card, held, words] {
                    game.dialogs.tell(words, game.state.trial_cards.trial_card_text(card, held));
                })
            .icon(boon_art(game, card), 28);
    }
    return chips;
}
