// What everybody wears, what would be better, and the bag.
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/collection.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "screens/rack/bag.h"
#include "screens/rack/weapon_sheet.h"
#include "screens/rack/weapon_slot.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"
#include "words/numbers.h"
#include "words/typesetting.h"

namespace {

constexpr float SLOT_SIDE = 60;

// --- What everybody wears ---

void advice(Box& card, Text pattern, GearItem const& item, Text act, Action press)
{
    Box& row = card.row().gap(10);
    row.text(fill(pattern, {display_name(item), item.stars, STAR_MAX}), DETAIL).ink(Ink::heal).grow();
    row.button(act, silent(PILL), std::move(press)).width(112);
}

void advice_for(Box& card, Game& game, HeroId hero)
{
    // At most one piece of advice for each hero: a fusion is only proposed when no better weapon
    // is ready in the bag.
    Gear const& gear = game.state.gear;
    if (GearItem const* const better = gear.better_item_for(hero)) {
        // The uid is copied, as the weapon may have moved or gone by the time of the press. The
        // sound comes only if the hero really took it.
        advice(card, "Mieux dans le sac : %s · %d/%d étoiles", *better, "Équiper", [&game, hero, uid = better->uid] {
            if (game.state.gear.equip_item(hero, uid))
                game.sounds.play(SoundId::equip);
        });
    } else if (UsefulFusion const fusion = gear.useful_fusion_for(hero); fusion.base != 0) {
        // A base of 0 means that no fusion helps this hero. The text describes the result, while
        // the press names the weapon to start from.
        advice(card, "Fusion possible : %s · %d/%d étoiles", fusion.result, "Fusionner", [&game, uid = fusion.base] {
            fuse_weapon(game, uid);
        });
    }
}

// The weapon's slot opens its sheet; a hero without a weapon gets an empty slot of the type he
// wields, so the row keeps its shape. The advice goes under the row, inside the same card.
void hero_row(Box& list, Game& game, HeroId hero)
{
    GearItem const* const worn = game.state.gear.equipped_item(hero);
    Box& card = list.key(hero).column(STRIP);
    Box& row = card.row().gap(12);
    row.add<Portrait>().show(hero_face(game, hero), SLOT_SIDE);
    Box& texts = row.column().gap(1).grow();
    texts.text(name_and_title(game, hero), ROW_TITLE);
    if (worn) {
        Box& weapon = texts.wrap();
        weapon.text(display_name(*worn), VALUE).ink(rarity_ink(game, worn->rarity));
        star_row(weapon, worn->stars, STAR_MAX, 22);
        texts.text(describe_item(*worn), CAPTION);
        weapon_slot(row, game, *worn, SLOT_SIDE, [&game, uid = worn->uid] { open_weapon(game, uid); });
    } else {
        WeaponType const type = hero_weapon(hero);
        texts.text(fill("Aucune arme (%s)", {within_sentence(type_def(type).name.str())}), CAPTION);
        empty_weapon_slot(row, type, SLOT_SIDE);
    }
    advice_for(card, game, hero);
}

bool all_best_worn(GameState const& state)
{
    HeroRoll const party = state.party.active_party();
    // Nothing better to find is not enough: a hero with empty hands and no weapon for him in the
    // bag would pass the first two checks, so the last asks that everybody wears one.
    return !state.gear.has_better_gear() && !state.gear.has_useful_fusion() &&
        std::all_of(party.begin(), party.end(), [&](HeroId hero) { return state.gear.equipped_item(hero); });
}

// --- The set ---

std::string bonus_text(int tier)
{
    SetBonus const& bonus = set_bonus_at(tier);
    std::string text;
    if (bonus.hp > 0)
        text = fill("+%d %% PV", {whole_percent(bonus.hp)});
    // Parts that are zero are left out. With both, the text reads like "+5 % PV et +10 % dégâts
    // pour tout le groupe."
    if (bonus.dps > 0)
        append_part(text, fill("+%d %% dégâts", {whole_percent(bonus.dps)}), Words{" et "}.str());
    return fill("%s pour tout le groupe.", {text});
}

int worn_count(GameState const& state, int rarity) // or better
{
    int count = 0;
    for (HeroId const hero : state.party.active_party())
        if (GearItem const* const worn = state.gear.equipped_item(hero))
            count += worn->rarity >= rarity;
    return count;
}

// Tiers of the set and rarities of weapons share one scale here: the tier picks the ink of a
// rarity, and the next tier is counted in weapons of at least that rarity.
void set_panel(Box& page, Game& game)
{
    SetBonus const now = game.state.gear.set_bonus();
    Box& card = page.column(STRIP).gap(2);
    // No set yet: the panel tells how far the party is and what the first tier would bring, and
    // stops there.
    if (now.tier == 0) {
        card.text(fill("Panoplie (%d / %d)", {now.count, SET_SIZE}), ROW_TITLE);
        card.text(fill("Équipez %d combattants d'armes rares ou mieux : %s", {SET_SIZE, bonus_text(1)}), DETAIL);
        return;
    }
    card.text(fill("%s active", {now.name}), ROW_TITLE).ink(rarity_ink(game, now.tier));
    card.text(bonus_text(now.tier), DETAIL);
    int const next = now.tier + 1;
    // At the highest rarity there is no next set to look up.
    if (next <= RARITY_MAX)
        card.text(
            fill(
                "Prochaine : %s · %d / %d armes %s › %s",
                {set_bonus_at(next).name, worn_count(game.state, next), SET_SIZE, rarity_plural(next),
                 bonus_text(next)}),
            CAPTION);
}

void worn_weapons(Box& page, Game& game)
{
    heading(page, "Armes portées");
    Box& list = cards(page, game.room);
    for (HeroId const hero : game.state.party.active_party())
        hero_row(list, game, hero);
    // Said once for the whole party, below the rows, which then hold no advice of their own.
    if (all_best_worn(game.state))
        page.text("Chacun porte déjà sa meilleure arme.", CAPTION);
    set_panel(page, game);
}

void gear_page(Box& page, Game& game)
{
    // The worn weapons go into the first half and the bag into the second; both are drawn from the
    // same state, so a change in one shows in the other.
    auto const [worn, spare] = halves(page, game.room);
    worn_weapons(worn, game);
    bag(spare, game);
}

Notice gear_notice(Game const& game)
{
    // In the same order as the advice on the rows: a better weapon goes before a fusion. With
    // neither, the notice is empty.
    if (game.state.gear.has_better_gear())
        return Words{"meilleure arme"};
    return game.state.gear.has_useful_fusion() ? Notice{Words{"fusion possible"}} : Notice{};
}

} // namespace

// The functions above are private to this file; the rest of the program reaches them through this
// page's pointers.
Page const GEAR_PAGE{
    .name = "Équipement",
    .icon = {"icon_bag"},
    .place = Place::rack,
    .show = gear_page,
    .notice = gear_notice,
    .closed = closed_in_trial};
