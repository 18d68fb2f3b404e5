/*
 * Works out what a held card would do to one hero, as amounts and as a short line of words with
 * its ink. card_preview() first settles the price in blood and whether the card reaches this hero
 * at all, then picks the effect by the kind of card. Kinds without words of their own end in
 * tell_balance(), which sums up healing and price. Nothing in the run is changed.
 */
#include "screens/deck/preview.h"

#include "deck/cards.h"
#include "look/inks.h"

namespace {

using Kind = DeckCardKind;

// Each enemy can give no more than he has left, and the best single one counts. At 10 %, one with
// 20 of 500 gives 20 and one with 300 of 300 gives 30, so the result is 30; without enemies it is
// 0.
double most_drained(DeckRun const& run, double percent)
{
    double most = 0;
    for (DeckEnemy const& enemy : run.fight.enemies)
        most = std::max(most, std::min(enemy.hp, enemy.max_hp * percent / 100));
    return most;
}

void tell_balance(CardPreview& preview)
{
    // A balance between -1 and 1 leaves the words empty.
    double const net = preview.heal - preview.damage;
    if (net >= 1) {
        preview.words = fill("+%s", {Amount{net}});
        preview.ink = Ink::heal_fill;
    } else if (net <= -1) {
        preview.words = fill("-%s", {Amount{-net}});
        preview.ink = Ink::health_low;
    }
}

} // namespace

CardPreview card_preview(DeckRun const& run, int card_index, DeckHero const& hero, int aimed_hero)
{
    HeldCard const held = run.fight.hand[static_cast<std::size_t>(card_index)];
    DeckCard const& card = *find_deck_card(held.id);
    int const value = deck::card_value(card, held.up);
    // Only the healer pays in blood.
    double const blood = hero.is_healer() ? std::max(0.0, deck::blood_cost(run, card)) : 0;
    double const amount = hero.max_hp * value / 100;
    // The price is taken before the healing: at 90 of 100 with a price of 15, 25 are missing. A
    // large enough heal then restores 25, and the balance reads +10.
    double const missing = std::max(0.0, hero.max_hp - (hero.hp - blood));
    bool const companion = hero.alive && !hero.is_healer();
    // A card that is not aimed at an ally reaches every living hero. An aimed one reaches only the
    // chosen hero, and card_blocker() decides whether he may be chosen, fallen or not.
    bool const meant = card.target != DeckTarget::ally
        ? hero.alive
        : hero.index == aimed_hero && deck::card_blocker(run, card_index, hero.index) == CardBlocker::none;

    CardPreview preview;
    preview.damage = blood;
    auto const tell = [&preview](Words words, Ink ink) {
        preview.words = std::move(words);
        preview.ink = ink;
    };
    // The healer still sees her price when the card goes to someone else.
    if (!meant) {
        tell_balance(preview);
        return preview;
    }
    double const heal = std::min(missing, amount);
    switch (deck::base_kind(card)) {
    case Kind::heal:
    case Kind::potion:
    case Kind::cleanse:
    case Kind::heal_all: preview.heal = heal; break;
    case Kind::sacrifice: preview.heal = companion ? heal : 0; break;
    // Gives back what was lost since hp_turn, plus the card's own amount: from 80 down to 50 with
    // an amount of 10, that is 40, if as much is missing.
    case Kind::rewind: preview.heal = std::min(missing, std::max(0.0, hero.hp_turn - hero.hp) + amount); break;
    case Kind::drain:
        // Compared by address, so the hero passed in must be the one inside the run, not a copy.
        if (deck::most_wounded_hero(run) == &hero)
            preview.heal = std::min(missing, most_drained(run, value));
        break;
    case Kind::hot:
    case Kind::hot_all:
        preview.heal = heal;
        // The words give the full amount of each of the three heals, while preview.heal is capped
        // at what is missing now.
        tell(fill("+%s × 3", {Amount{amount}}), Ink::heal_fill);
        break;
    case Kind::shield:
    case Kind::shield_all:
        preview.shield = amount;
        tell(fill("+%s bouclier", {Amount{amount}}), Ink::shield_fill);
        break;
    case Kind::dragon:
        preview.heal = heal;
        if (hero.is_healer())
            tell("Prend les coups", Ink::gold_card);
        break;
    case Kind::revive: tell(fill("Relève à %s", {Amount{amount}}), Ink::gold_card); break;
    case Kind::stasis: tell("Figé ce tour", Ink::shield_fill); break;
    case Kind::random: tell("?", Ink::gold_card); break;
    case Kind::redirect: tell(fill("Serment %d %%", {value}), Ink::gold_card); break;
    case Kind::guard_all: tell(fill("-%d %% de dégâts", {value}), Ink::shield_fill); break;
    case Kind::link: tell(fill("Fil %d %%", {value}), Ink::gold_card); break;
    case Kind::web: tell("Toile", Ink::gold_card); break;
    // Counts the dodges he already has: 1 held and 2 from the card show ×3.
    case Kind::dodge: tell(fill("Esquive ×%d", {hero.now.dodge + value}), Ink::shield_fill); break;
    case Kind::reflect: tell(fill("Miroir %d %%", {value}), Ink::shield_fill); break;
    case Kind::glyph: tell(fill("Glyphe %d %%", {value}), Ink::heal_fill); break;
    case Kind::lifeblade:
    case Kind::lifeblade_all:
        if (companion)
            tell(fill("Vol de vie %d %%", {value}), Ink::heal_fill);
        break;
    case Kind::rise:
        if (companion)
            tell(fill("Retour %d %%", {value}), Ink::gold_card);
        break;
    default: break;
    }
    if (preview.words.empty())
        tell_balance(preview);
    return preview;
}
