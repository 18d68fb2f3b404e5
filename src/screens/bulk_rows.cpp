/*
 * Offers to spend gold on many upgrades with one press, and a switch that lets them buy
 * themselves. A Buyer says for whom: its plan gives a button's label and whether it can be
 * pressed, and spend makes the action that buys through the same Buyer. bulk_rows puts the share
 * buttons above the automatic row, and leaves them out while automatic upgrades are active for the
 * scope. Labels are worked out when the buttons are built, budgets when they are pressed.
 */
#include "screens/bulk_rows.h"

#include "look/styles.h"
#include "player/game_state.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/lessons/tutor.h"
#include "screens/offer.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/numbers.h"
#include "words/typesetting.h"

namespace {

constexpr double SHARES[] = {0.25, 0.5, 0.75};
// Silent, like SHARE below, because spend plays the sound itself and only after something was
// bought.
constexpr ButtonStyle WHOLE = silent(large(MAIN_BUTTON));
constexpr ButtonStyle SHARE = silent(PILL);

// What a press spends on: the whole party, one hero, or the healer.
struct Buyer {
    // The hero counts only together with the party scope: for other scopes plan and buy go to the
    // healer's upgrades and ignore it.
    UpgradeScope scope{};
    HeroId hero{}; // none: everybody

    std::vector<HeroId> heroes(GameState const& state) const
    {
        if (hero != HeroId::none)
            return {hero};
        // The party is read anew on each call, so a press spends on whoever is in it at that
        // moment.
        HeroRoll const party = state.party.active_party();
        return {party.begin(), party.end()};
    }
    UpgradePlan plan(GameState const& state, double budget) const
    {
        return scope == UpgradeScope::party ? state.upgrades.hero_upgrade_plan(heroes(state), budget)
                                            : state.upgrades.healer_upgrade_plan(scope, budget);
    }
    int buy(GameState& state, double budget) const
    {
        // Takes the same branches as plan. The two must change together, or a label would promise
        // something other than what the press buys.
        return scope == UpgradeScope::party ? state.upgrades.buy_hero_upgrades_evenly(heroes(state), budget)
                                            : state.upgrades.buy_healer_upgrades_evenly(scope, budget);
    }
};

std::string bought_text(int count, bool ranks)
{
    if (count == 1)
        return Words{ranks ? Text{"+1 rang"} : "+1 niveau"}.str();
    return fill(ranks ? Text{"+%d rangs"} : "+%d niveaux", {count});
}

// The Buyer is copied into the action, and the budget comes from the purse at the time of the
// press. Shares therefore apply to what is left: with 1000 gold, a press on 50 % may spend 500,
// and if it spends all of that, the next one may spend 250.
Action spend(Game& game, Buyer buyer, double share)
{
    return [&game, buyer, share] {
        int const bought = buyer.buy(game.state, game.state.purse->gold * share);
        // A press that buys nothing must not reach the tutor as a purchase, nor sound or read like
        // one.
        if (bought == 0)
            return;
        game.sounds.play(SoundId::buy);
        game.tutor.note(Deed::buy);
        // Attributes are counted in levels, the other scopes in ranks.
        game.toasts.say(bought_text(bought, buyer.scope != UpgradeScope::attributes));
    };
}

Words whole_text(UpgradePlan const& plan, Buyer const& buyer)
{
    bool const one = buyer.hero != HeroId::none;
    // An empty plan has no cost to name, so the text says that gold is short.
    if (plan.count == 0)
        return fill("%s · pas assez d'or", {one ? Text{"Améliorer"} : "Tout améliorer"});
    std::string_view const s = plural(plan.count);
    if (one)
        return with_groups_kept(fill(
            "Dépenser %s or sur %s · %d achat%s", {Amount{plan.cost}, hero_def(buyer.hero).name, plan.count, s}));
    return with_groups_kept(fill("Dépenser %s or · %d achat%s", {Amount{plan.cost}, plan.count, s}));
}

void share_buttons(Box& page, Game& game, UpgradeScope scope)
{
    Buyer const buyer{scope};
    double const gold = game.state.purse->gold;
    Box& row = page.row().gap(8);
    UpgradePlan const all = buyer.plan(game.state, gold);
    // The button has its name only while it can be pressed, so a lesson looking for that name does
    // not find a disabled one.
    row.button(whole_text(all, buyer), WHOLE, spend(game, buyer, 1))
        .icon({"icon_coin"}, 24)
        .enabled(all.count > 0)
        .name(all.count > 0 ? "bulk_upgrade" : "") // lessons point at it
        .grow();
    for (double const share : SHARES) {
        // Each share gets its own plan, since a part of the gold may buy nothing where the whole
        // does. With 100 gold and a cheapest upgrade at 40, the 25 % button has a budget of 25 and
        // stays disabled, while 50 % can be pressed.
        UpgradePlan const part = buyer.plan(game.state, gold * share);
        Button& button = row.button(percent_text(share), SHARE, spend(game, buyer, share));
        button.enabled(part.count > 0).width(66);
        if (part.count > 0)
            button.tip(whole_text(part, buyer));
    }
}

// --- Upgrades that buy themselves ---

void help_pill(Box& row, Game& game, UpgradeScope scope)
{
    row.button(
           "?", PILL,
           [&game, scope] {
               std::string text =
                   Words{"Achetée une fois pour les sorts, les attributs du soigneur et les compagnons, gardée aux "
                         "ascensions."}
                       .str() +
                   "\n\n" +
                   Words{"Activée, elle dépense l'or dès qu'il suffit, sur l'amélioration la moins chère."}.str();
               if (scope == UpgradeScope::spells)
                   text += "\n\n" +
                       Words{"Seulement le petit soin et les sorts que vous lancez ou que vos gambits lancent."}
                           .str();
               if (scope == UpgradeScope::party)
                   text += "\n\n" + Words{"Elle recrute aussi les nouveaux compagnons dès que l'or suffit."}.str();
               game.dialogs.tell("Amélioration auto", text);
           })
        .width(48);
}

void ask_to_unlock(Game& game)
{
    Words const question = fill(
        "Débloquer l'amélioration auto pour %d éclats d'âme ? Elle sert aux sorts, aux attributs du soigneur et aux "
        "compagnons.",
        {AUTO_UPGRADE_SHARDS});
    game.dialogs.ask(question, [&game] {
        // The answer comes later than the question, so the unlocking itself has the last word. If
        // it returns false, nothing is played or announced.
        if (!game.state.upgrades.unlock_auto_upgrade())
            return;
        game.sounds.play(SoundId::ascend);
        game.toasts.say("Amélioration auto débloquée : activez-la sur les sorts, les attributs et les compagnons.");
    });
}

// Empty while the scope's switch is off, and a running trial replaces all else with the pause.
// Otherwise up to two parts are joined by a dot: the purchases counted so far, and the next hero
// to recruit with the price.
std::string status_text(GameState const& state, UpgradeScope scope)
{
    Upgrades const& upgrades = state.upgrades;
    if (!upgrades.auto_upgrade_on(scope))
        return {};
    if (state.trial.trial_running())
        return Words{"En pause pendant l'épreuve de la semaine."}.str();
    std::string text;
    if (int const count = upgrades->auto_upgrade_counts[scope]; count > 0)
        text = fill("%d achat%s depuis l'ouverture du jeu", {count, plural(count)});
    // The reserve is asked for without a scope, so the same hero and price can show under each of
    // them. Whether the text promises that the hero joins, or only that the gold is kept, depends
    // on the party's switch and not on this scope's.
    HeroId const next = upgrades.auto_upgrade_reserve_hero();
    if (next == HeroId::none)
        return text;
    if (!text.empty())
        text += " · ";
    Amount const price{upgrades.auto_upgrade_reserve()};
    Text const name = hero_def(next).name;
    return text +
        (upgrades.auto_upgrade_on(UpgradeScope::party) ? fill("%s rejoint le groupe à %s or", {name, price})
                                                       : fill("%s or gardés pour recruter %s", {price, name}));
}

void automatic_row(Box& page, Game& game, UpgradeScope scope)
{
    Upgrades& upgrades = game.state.upgrades;
    // There are three cases: no offer yet, which adds nothing; an offer, with a button for shards
    // and, if the store has the pack, one for money; and unlocked, with the switch and its status.
    if (!upgrades->auto_upgrade_unlocked) {
        if (!upgrades.auto_upgrade_offer_shown())
            return;
        bool const open = upgrades.can_unlock_auto_upgrade();
        Box& row = page.row().gap(8);
        row.button(
               fill("Amélioration auto · %d éclats", {AUTO_UPGRADE_SHARDS}),
               compact(open ? ACCENT_BUTTON : SECOND_BUTTON), [&game] { ask_to_unlock(game); })
            .icon({"icon_shard"}, 20)
            .enabled(open)
            .grow();
        if (game.purchases.store.offers(ProductId::auto_upgrade_pack))
            row.button(
                   find_product(ProductId::auto_upgrade_pack)->price, compact(MONEY_BUTTON),
                   [&game] { game.purchases.buy(ProductId::auto_upgrade_pack); })
                .sound(SoundId::buy)
                .width(104);
        return help_pill(row, game, scope);
    }
    Box& row = page.row().gap(8);
    row.text("Amélioration auto", LEAD).grow();
    // The toggle keeps a reference to the upgrades inside game.state, so the state must outlive
    // the page.
    row.add<Toggle>().sound(SoundId::tap).show(upgrades.auto_upgrade_on(scope), [&upgrades, scope](bool on) {
        upgrades.set_auto_upgrade(scope, on);
    });
    help_pill(row, game, scope);
    if (scope == UpgradeScope::spells)
        page.text("Les sorts de votre barre et de vos gambits seulement.", CAPTION);
    page.text(status_text(game.state, scope), CAPTION).ink(Ink::heal);
}

} // namespace

void bulk_rows(Box& page, Game& game, UpgradeScope scope)
{
    if (!game.state.upgrades.auto_upgrade_active(scope))
        share_buttons(page, game, scope);
    automatic_row(page, game, scope);
}

void hero_bulk_button(Box& card, Game& game, HeroId hero)
{
    if (game.state.upgrades.auto_upgrade_active(UpgradeScope::party))
        return;
    // With the party scope and a hero set, plan and purchase cover that hero alone. The share of 1
    // below puts the whole purse at its disposal.
    Buyer const buyer{UpgradeScope::party, hero};
    UpgradePlan const plan = buyer.plan(game.state, game.state.purse->gold);
    card.button(whole_text(plan, buyer), PRICE_PILL, spend(game, buyer, 1))
        .icon({"icon_coin"}, 24)
        .enabled(plan.count > 0);
}
