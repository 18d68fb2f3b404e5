/*
 * Shows the weapons that the party does not wear, sorted by score, under a heading with the counts
 * and buttons that act on many at once. Each drawing builds its own list from the state and offers
 * only the actions that have something to do. Selling and fusing can first ask in a dialog; the
 * action then reports by sound and toast what it really did. A press on a slot opens that weapon's
 * sheet by its uid.
 */
#include "screens/rack/bag.h"

#include "look/marks.h"
#include "player/game_state.h"
#include "screens/collection.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/hero_header.h"
#include "screens/rack/weapon_sheet.h"
#include "screens/rack/weapon_slot.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/lists.h"

namespace {

constexpr float SLOT_SIDE = 84;
constexpr float LEAST_CELL = 110; // five in a row on a phone
constexpr int MOST_CELLS = 12;
constexpr std::size_t MOST_SHOWN = 120;
constexpr int NEARLY_FULL = 4; // places left

// --- Many at once ---

void wear_the_best(Game& game)
{
    int const changed = game.state.gear.auto_equip();
    game.sounds.play(changed > 0 ? SoundId::equip : SoundId::fail);
    std::string_view const s = plural(changed);
    game.toasts.say(
        changed > 0 ? Words{fill("%d arme%s équipée%s.", {changed, s, agree(s)})} : "Rien de mieux à équiper.");
}

void sell_commons(Game& game)
{
    double const gold = game.state.gear.sell_common_items();
    game.sounds.play(gold > 0 ? SoundId::sell : SoundId::fail);
    game.toasts.say(gold > 0 ? Words{fill("+%s or.", {Amount{gold}})} : "Aucun objet commun à vendre.");
}

// Common weapons that somebody would wear with gain. Empty: nothing is lost by selling.
std::string gains_among_commons(GameState const& state)
{
    // The uids already named: two heroes who would gain from the same weapon name it once.
    std::vector<int> named;
    std::string names;
    for (HeroId const hero : state.party.active_party()) {
        GearItem const* const better = state.gear.better_item_for(hero);
        // Only the one weapon that better_item_for gives is looked at. If it is rare, a common one
        // that would also help this hero is not named, as he has something better to put on.
        if (!better || better->rarity > 0 || better->locked ||
            std::find(named.begin(), named.end(), better->uid) != named.end())
            continue;
        named.push_back(better->uid);
        append_part(names, display_name(*better).str());
    }
    return names;
}

void ask_to_sell_commons(Game& game)
{
    std::string const gains = gains_among_commons(game.state);
    // No question where nobody would gain: the press sells at once.
    if (gains.empty())
        return sell_commons(game);
    game.dialogs.ask(
        fill("Mieux que ce que porte le groupe : %s. Vendre quand même ?", {gains}), [&game] { sell_commons(game); });
}

void fuse_all(Game& game)
{
    // Runs only when the question is answered, so the toast takes its numbers from this result and
    // not from the steps counted when the button was drawn.
    FusionResult const result = game.state.gear.fuse_all();
    game.sounds.play(result.fusions > 0 ? SoundId::relic : SoundId::fail);
    if (result.fusions == 0)
        return game.toasts.say("Rien à fusionner.");
    std::string_view const s = plural(result.fusions);
    std::string words = fill("%d fusion%s réussie%s.", {result.fusions, s, agree(s)});
    std::string ranked;
    for (Text const name : result.ranked)
        append_part(ranked, name.str());
    // Most fusions add a star; the second sentence comes only if some weapon rose in rank.
    if (!ranked.empty())
        words += " " + fill("Rang supérieur : %s !", {ranked});
    game.toasts.say(words);
}

void ask_to_fuse_all(Game& game, int steps)
{
    std::string const question = fill("Lancer %d fusion%s ?", {steps, plural(steps)}) + "\n" +
        Words{"Trois armes identiques (même type, même rang, mêmes étoiles) en font une avec une étoile de plus ; "
              "trois armes à 5 étoiles passent au rang supérieur. Les fusions s'enchaînent tant qu'il en reste. Les "
              "armes équipées gardent leur porteur ; les armes verrouillées ne sont jamais consommées."}
            .str();
    game.dialogs.ask("Fusionner tout", question, {{"Annuler"}, {"Fusionner", [&game] { fuse_all(game); }}});
}

void grow_bag(Game& game)
{
    // A refusal stays without sound or words. The size told below is read after the upgrade and so
    // is the new one.
    if (!game.state.gear.upgrade_bag())
        return;
    game.sounds.play(SoundId::buy);
    game.toasts.say(fill("Sac agrandi : %d places.", {game.state.gear.bag_size()}));
}

void actions(Box& page, Game& game)
{
    Gear const& gear = game.state.gear;
    Box& list = cards(page, game.room);
    Box& row = list.row().gap(10);
    // Silent buttons leave the sound to their action, which chooses it by the outcome.
    if (gear.has_better_gear())
        row.button(
               fill("Équiper le meilleur (%d)", {gear.better_gear_count()}), silent(MAIN_BUTTON),
               [&game] { wear_the_best(game); })
            .name("equip_best") // a lesson points at it
            .grow();
    if (int const commons = gear.common_items_count(); commons > 0)
        row.button(
               fill("Vendre %d commun%s · %s", {commons, agree(plural(commons)), Amount{gear.common_items_value()}}),
               silent(ACCENT_BUTTON), [&game] { ask_to_sell_commons(game); })
            .icon({"icon_coin"}, 22)
            .grow();
    // The steps are copied into the press, so the question names the same number as the button
    // did.
    if (int const steps = static_cast<int>(gear.fusion_plan().size()); steps > 0)
        list.button(
            fill("Fusionner tout · %d", {steps}), MAIN_BUTTON, [&game, steps] { ask_to_fuse_all(game, steps); });
    // Where the bag cannot be enlarged now, its price is still told as a goal, except during a
    // trial.
    if (gear.can_upgrade_bag())
        list.button(
            fill("Agrandir le sac · +%d places · %d éclats d'âme", {BAG_STEP, gear.bag_upgrade_cost()}),
            silent(SECOND_BUTTON), [&game] { grow_bag(game); });
    else if (!game.state.trial.trial_running())
        page.text(fill("Agrandir le sac coûte %d éclats d'âme", {gear.bag_upgrade_cost()}), CAPTION);
}

// --- The weapons ---

std::vector<GearItem> spare_weapons(GameState const& state) // that nobody in the party wears, the best first
{
    HeroRoll const party = state.party.active_party();
    std::vector<GearItem> spare;
    // A weapon worn on the bench stays in the list, since only the party's equipment is compared.
    for (GearItem const& item : state.gear->inventory)
        if (std::none_of(
                party.begin(), party.end(), [&](HeroId hero) { return state.gear->equipment[hero] == item.uid; }))
            spare.push_back(item);
    // Stable, so weapons of equal score keep their order in the inventory and do not change places
    // between drawings.
    std::stable_sort(spare.begin(), spare.end(), [](GearItem const& one, GearItem const& other) {
        return item_score(one) > item_score(other);
    });
    return spare;
}

// The first in the party to whom it would be a gain, else the first who can wield it.
HeroId wielder(GameState const& state, GearItem const& item)
{
    HeroRoll const party = state.party.active_party();
    std::vector<HeroId> const heroes = wielders(item.type, {party.begin(), party.end()});
    auto const gains = std::find_if(
        heroes.begin(), heroes.end(), [&](HeroId hero) { return is_better(item, state.gear.equipped_item(hero)); });
    // If two heroes can wield it and only the second would gain, the second is given; if neither
    // would, the first; if nobody in the party can wield it, none.
    return gains != heroes.end() ? *gains : heroes.empty() ? HeroId::none : heroes.front();
}

void bag_slot(Box& grid, Game& game, GearItem const& item)
{
    // The uid is copied because the item lies in a list that is gone when the drawing ends. As the
    // key, it ties the slot to its weapon and not to its place, which changes with sales and
    // fusions.
    Button& slot =
        weapon_slot(grid.key(item.uid), game, item, SLOT_SIDE, [&game, uid = item.uid] { open_weapon(game, uid); });
    slot.name("spare_weapon");
    star_row(slot, item.stars, item.stars, 11).pin(0.5f, 0, {0, 5});
    // A wearer goes before any candidate, so the face on a worn weapon is that of the hero who has
    // it.
    HeroId const wearer = wearer_of(game.state, item.uid); // on the bench
    HeroId const hero = wearer != HeroId::none ? wearer : wielder(game.state, item);
    // Nobody to show: the slot is dimmed and gets neither face nor mark, but can still be pressed.
    if (hero == HeroId::none) {
        slot.tint(grey(1, 0.55f));
        return;
    }
    slot.picture(hero_face(game, hero), 22).pin(0, 1, {6, -6});
    // Checked again, because wielder() also gives a hero who would gain nothing.
    if (wearer == HeroId::none && is_better(item, game.state.gear.equipped_item(hero)))
        slot_mark(slot, Ink::heal_fill).text(std::string{"+"}, TAG).centred();
}

} // namespace

void bag(Box& page, Game& game)
{
    GameState const& state = game.state;
    std::vector<GearItem> const spare = spare_weapons(state);
    // Spare and free differ by the bench. With 40 weapons held, 4 worn in the party and 2 on the
    // bench, 36 are listed, 34 are called free, and 40 count against the places.
    auto const free = std::count_if(
        spare.begin(), spare.end(), [&](GearItem const& item) { return !state.gear.is_equipped(item.uid); });
    int const held = static_cast<int>(state.gear->inventory.size());
    int const places = state.gear.bag_size();
    std::string_view const s = plural(static_cast<double>(free));
    std::string const count = fill("%d arme%s libre%s", {free, s, agree(s)});
    // Worn weapons take places too. With 60 places the heading turns to the danger ink from 56
    // held.
    heading(page, fill("Sac · %s · %d / %d places", {count, held, places}))
        .ink(held >= places - NEARLY_FULL ? Ink::danger : Ink::title)
        .shrinks(18);
    // Before the check for an empty list, so the bag can still be enlarged when no slot is drawn.
    actions(page, game);
    if (spare.empty()) {
        page.text(
            held == 0
                ? Text{"Le sac est vide : les armes tombent pendant les combats, à coup sûr sur les boss."}
                : "Toutes vos armes sont portées : d'autres tombent pendant les combats, à coup sûr sur les boss.",
            BODY);
        return;
    }

    Box& grid = page.cells(LEAST_CELL, MOST_CELLS).gap(8);
    // Limits the slots built for each drawing. Of 150 spare weapons the first 120 get one and the
    // caption tells of the other 30, which have the lowest scores as the list is sorted.
    std::size_t const shown = std::min(spare.size(), MOST_SHOWN);
    for (std::size_t i = 0; i < shown; ++i)
        bag_slot(grid, game, spare[i]);
    // Never wraps below zero, as shown is at most the size.
    if (std::size_t const left = spare.size() - shown; left > 0) {
        std::string_view const more = plural(static_cast<double>(left));
        page.text(
            fill(
                "Encore %d arme%s plus faible%s : « Fusionner tout » et les ventes les comptent aussi.",
                {left, more, agree(more)}),
            CAPTION);
    }
}
