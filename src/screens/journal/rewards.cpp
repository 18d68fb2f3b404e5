/*
 * Adds up rewards and words them for the messages and buttons of the journal, and builds the small
 * parts that its pages share. A page adds rewards to a Gains, joins several with += and turns the
 * total into text with str. Gains only does the sums for what is announced: paying is left to the
 * claim calls of the state.
 */
#include "screens/journal/rewards.h"

#include "look/marks.h"
#include "player/game_state.h"

void Gains::add(GameState const& state, Reward const& reward)
{
    switch (reward.kind) {
    // Gold depends on the state when this is called, so add before or after a claim can give
    // different sums.
    case RewardKind::gold: gold += state.purse.reward_gold(reward); break;
    case RewardKind::shards: shards += static_cast<int>(reward.amount); break;
    case RewardKind::pearls: pearls += static_cast<int>(reward.amount); break;
    // Weapons and skins have no sum; a caller that wants to name them must do so itself.
    default: break;
    }
}

Gains& Gains::operator+=(Gains const& more)
{
    gold += more.gold;
    shards += more.shards;
    pearls += more.pearls;
    return *this;
}

std::string Gains::str() const
{
    std::string text;
    // Joins the parts that are not zero: 1 shard and 5 pearls give "+1 éclat et +5 perles".
    auto const add = [&text](std::string const& part) { text += text.empty() ? part : Words{" et "}.str() + part; };
    if (gold > 0)
        add(fill("+%s or", {Amount{gold}}));
    if (shards > 0)
        add(fill("+%d éclat%s", {shards, plural(shards)}));
    if (pearls > 0)
        add(fill("+%d perle%s", {pearls, plural(pearls)}));
    return text;
}

std::string season_gain(GameState const& state, int points_before)
{
    // From 12 points before to 14 now gives 2; no gain gives an empty text that can be appended as
    // it is.
    int const gained = state.season->season.points - points_before;
    return gained > 0 ? fill(" · +%d point%s de saison", {gained, plural(gained)}) : std::string{};
}

Art reward_art(Reward const& reward)
{
    switch (reward.kind) {
    case RewardKind::shards: return {"icon_shard"};
    case RewardKind::pearls: return {"icon_pearl"};
    case RewardKind::weapon: return {"icon_bag"};
    case RewardKind::skin: return {};
    default: return {"icon_coin"};
    }
}

Button& claim_button(Box& row, Action claim, Where where)
{
    return row.button("Récupérer", silent(MAIN_BUTTON), std::move(claim), where).width(150);
}

Button& claim_all_button(Box& page, Words const& words, Action claim, Where where)
{
    return page.button(words, silent(large(MAIN_BUTTON)), std::move(claim), where);
}

void received_mark(Box& row, Words const& words, Where where)
{
    Box& mark = row.row({}, where).gap(6);
    mark.add<CheckMark>().look(20, Ink::heal);
    mark.text(words, VALUE).ink(Ink::heal);
}
