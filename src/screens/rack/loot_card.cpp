/*
 * Builds the toast for a dropped weapon: its picture, a one-line verdict and, if a hero gains by
 * it, a button to equip it. loot_verdict() scores the weapon against what the active party wears,
 * and the card keeps that answer between builds. wear() writes the outcome into the same kept
 * verdict, so the card itself reports success or failure.
 */
#include "screens/rack/loot_card.h"

#include "look/styles.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/rack/weapon_sheet.h"
#include "screens/rack/weapon_slot.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"

namespace {

constexpr float WIDTH = 480; // or more

void wear(Game& game, LootVerdict& verdict, int uid)
{
    Gear& gear = game.state.gear;
    // The hero is taken out of the verdict before anything else, so the next build of the card has
    // no button and the weapon is tried once.
    HeroId const hero = std::exchange(verdict.hero, HeroId::none);
    if (gear.equip_item(hero, uid)) {
        game.sounds.play(SoundId::equip);
        verdict.words = fill("Équipée sur %s", {hero_def(hero).name});
        return;
    }
    game.sounds.play(SoundId::fail);
    verdict.words =
        Words{gear.item(uid) ? Text{"Impossible de l'équiper"} : "Plus dans le sac : rien à équiper"}.str();
    verdict.ink = Ink::danger;
}

void loot_card(Box& card, Game& game, GearItem const& item)
{
    LootVerdict& verdict = card.keep<LootVerdict>();
    if (verdict.words.empty())
        verdict = loot_verdict(game.state, item); // it stays what it was when the card came
    Box& row = card.width(WIDTH).row().gap(12);
    weapon_slot(row, game, item, 48, [&game, uid = item.uid] { open_weapon(game, uid); });
    Box& texts = row.column().gap(0).grow();
    texts.text(display_name(item), ROW_TITLE).ink(rarity_ink(game, item.rarity));
    texts.text(verdict.words, CAPTION).ink(verdict.ink);
    if (verdict.hero != HeroId::none)
        row.button("Équiper", silent(GREEN_PILL), [&game, &verdict, uid = item.uid] { wear(game, verdict, uid); })
            .width(120);
}

} // namespace

void show_loot(Game& game, GearItem const& item)
{
    // The item is captured by value because the card may be built after the caller's reference has
    // ended.
    game.toasts.card([&game, item](Box& card) { loot_card(card, game, item); });
}

LootVerdict loot_verdict(GameState const& state, GearItem const& item)
{
    HeroRoll const party = state.party.active_party();
    std::vector<HeroId> const heroes = wielders(item.type, {party.begin(), party.end()});
    if (heroes.empty())
        return {Words{"Personne ne la manie : à vendre"}.str()};

    HeroId best = HeroId::none;
    // Only a gain above zero counts, and on a tie the earlier hero stays. A weapon of 50 against
    // worn ones of 40 and 20 gains 10 and 30, so the second hero is chosen.
    double most = 0;
    for (HeroId const hero : heroes) {
        GearItem const* const worn = state.gear.equipped_item(hero);
        double const gain = item_score(item) - (worn ? item_score(*worn) : 0);
        if (gain > most) {
            most = gain;
            best = hero;
        }
    }
    if (best == HeroId::none)
        return {fill("Moins bonne que l'arme de %s", {hero_def(heroes.front()).name})};
    return {fill("%s : meilleure arme", {hero_def(best).name}), Ink::heal, best};
}
