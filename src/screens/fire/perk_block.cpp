/*
 * Shows the perks of a companion and lets the player choose among them. While a choice is pending,
 * perk_block() lays the tiers open; otherwise it shows a one-line summary with a button that folds
 * them in and out. A tap goes through choose() to the perks of the game state, and the colours,
 * marks and labels are worked out from that state at each build. perk_summary() also gives the
 * same text to other callers.
 */
#include "screens/fire/perk_block.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

// Taken from the table of levels, so a new level there adds a tier here.
constexpr int TIERS = std::size(PERK_LEVELS);
constexpr TextStyle TIER{Face::bold, 16, Ink::gold, true};
constexpr TextStyle PERK_NAME{Face::bold, 16, Ink::button, true};
constexpr TextStyle PERK_DESC{Face::text, 16, Ink::button, true};

// Kept with the card, because the fold button holds a reference to the flag and flips it after the
// build is over.
struct Fold {
    bool open = false;
};

// --- One perk ---

void choose(Game& game, HeroPerk const& perk)
{
    // A refused choice changes nothing, so neither sound nor toast follows.
    if (!game.state.perks.choose_perk(perk.hero, perk.tier, perk.id))
        return;
    game.sounds.play(SoundId::equip);
    game.toasts.say(fill("%s : atout %s.", {hero_def(perk.hero).name, perk.name}));
}

void perk_button(Box& row, Game& game, HeroPerk const& perk)
{
    PerkId const picked = game.state.perks.hero_perk(perk.hero, perk.tier);
    bool const open = game.state.heroes.hero_level(perk.hero) >= PERK_LEVELS[perk.tier];
    bool const chosen = picked == perk.id;
    // Waiting means that the level is reached and the tier has no pick yet. Below the level
    // nothing is picked either, but the button is merely disabled.
    bool const waits = open && picked == PerkId::none;
    // The chosen perk comes first, then a pending choice. In an open tier without a pick, the
    // offers all have the accent; after one is picked, it gets the main style and the others turn
    // plain and greyed.
    ButtonStyle const& style = chosen ? MAIN_BUTTON : waits ? ACCENT_BUTTON : SECOND_BUTTON;

    // The perk is captured by reference, so the entries from perk_offers() must outlive the
    // button.
    Button& button = row.button(silent(style), [&game, &perk] { choose(game, perk); });
    button.enabled(open).height(68).gap(0).grow().align(Align::fill);
    button.tint(open && !chosen && !waits ? grey(1, 0.6f) : Colour{});
    Paint const ink = open ? Ink::button : Ink::button_off;
    button.text(perk.name, PERK_NAME).ink(ink).centred();
    button.text(perk.desc, PERK_DESC).ink(ink).centred();
    if (chosen)
        button.add<CheckMark>().look(18, Ink::light, Ink::dark).pin(1, 0, {-5, 5});
    // The setting for notices hides only the dot; the accent on a pending choice stays.
    if (waits && game.state.settings.on(Switch::notices_enabled))
        button.add<NoticeDot>().pin(1, 0, {-6, 6});
}

// --- All of them ---

void tiers(Box& card, Game& game, HeroId hero)
{
    Box& list = card.column();
    for (int tier = 0; tier < TIERS; ++tier) {
        int const level = PERK_LEVELS[tier];
        bool const open = game.state.heroes.hero_level(hero) >= level;
        bool const waits = open && game.state.perks.hero_perk(hero, tier) == PerkId::none;
        Box& row = list.row();
        // A tier with a pending choice says so in place of its level. The level returns once a
        // perk is picked, in gold because it has been reached.
        Label& label = row.text(waits ? Words{"À choisir"} : Words{fill("Niv. %d", {level})}, TIER);
        label.ink(open ? Ink::gold : Ink::soft).width(84);
        for (HeroPerk const& perk : perk_offers(hero, tier))
            perk_button(row, game, perk);
    }
}

std::vector<Text> chosen_perks(GameState const& state, HeroId hero)
{
    std::vector<Text> names;
    for (int tier = 0; tier < TIERS; ++tier)
        if (HeroPerk const* const perk = find_perk(hero, state.perks.hero_perk(hero, tier)))
            names.push_back(perk->name);
    return names;
}

void summary(Box& card, Game& game, HeroId hero, bool& open)
{
    bool const complete = chosen_perks(game.state, hero).size() == TIERS;
    Box& row = card.row().gap(10);
    row.text(fill("Atouts : %s", {perk_summary(game.state, hero)}), DETAIL)
        .ink(complete ? Ink::shard : Ink::soft)
        .grow();
    // An open fold can only be closed. A closed one offers to change the perks if each tier has
    // its pick, and otherwise just to look.
    Text const act = open ? Text{"Fermer"} : complete ? Text{"Changer"} : "Voir";
    row.button(act, PILL, [&open] { open = !open; }).width(110);
}

} // namespace

void perk_block(Box& card, Game& game, HeroId hero)
{
    // Heroes without offers in the first tier get no block at all.
    if (perk_offers(hero, 0).empty())
        return;
    bool& open = card.keep<Fold>().open;
    bool const waits = game.state.perks.pending_perk_count(hero) > 0;
    if (waits)
        card.text(fill("Atouts de %s", {hero_def(hero).name}), SUBHEAD).ink(Ink::shard);
    else
        summary(card, game, hero, open);
    // A pending choice shows the tiers whatever the fold says and leaves the flag alone. After the
    // last pick the block returns to the state the player had left it in.
    if (waits || open)
        tiers(card, game, hero);
}

std::string perk_summary(GameState const& state, HeroId hero)
{
    std::vector<Text> const names = chosen_perks(state, hero);
    std::string chosen;
    for (Text const name : names)
        append_part(chosen, name.str(), DOT);
    // This return also guards the index below, which would run past the table if each tier had its
    // pick.
    if (names.size() == TIERS)
        return chosen;
    // The count of picks serves as the index of the next tier: with none it names the first level,
    // with one the second.
    int const next = PERK_LEVELS[names.size()];
    return names.empty() ? fill("premier au niveau %d", {next}) : fill("%s · prochain au niveau %d", {chosen, next});
}
