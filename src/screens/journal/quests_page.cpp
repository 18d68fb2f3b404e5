// What comes back with the calendar: a gift for each day of play, the quests of the day, the contracts of the week.
#include "base/date.h"
#include "look/marks.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/journal/rewards.h"
#include "screens/login_calendar.h"
#include "screens/pages.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

// Contracts have no reward of their own in the quest table, so these two constants let them pass
// through the same sums as the daily quests.
constexpr Reward CONTRACT{RewardKind::shards, CONTRACT_SHARDS};
constexpr Reward CONTRACT_BONUS{RewardKind::shards, CONTRACT_BONUS_SHARDS};

// --- All at once ---

struct Waiting {
    int count = 0;
    Gains gains{};

    void add(GameState const& state, Reward const& reward)
    {
        // Counts the reward whatever its kind, even one that the sums have no field for, so the
        // count and the sums may differ.
        ++count;
        gains.add(state, reward);
    }
};

// The bonus waits as soon as every contract is taken or can be taken. The gift of the day is never part of it.
Waiting waiting_rewards(GameState const& state)
{
    // Only reads the state: it predicts what claim_all would take, so both must cover the same
    // three sources, which are daily quests, contracts and the bonus. With three contracts of
    // which one is taken and two are done, it counts two contracts and the bonus, so 3 before any
    // daily quest.
    Quests const& quests = state.quests;
    Waiting waiting;
    for (QuestEntry const& entry : quests->daily.quests)
        if (!entry.claimed && quests.done(entry))
            waiting.add(state, find_quest(entry.id)->reward);
    // An empty list must start as false, or the loop would leave it true and promise a bonus for
    // no contracts.
    bool all = !quests->contracts.list.empty();
    for (QuestEntry const& entry : quests->contracts.list) {
        if (!entry.claimed && quests.done(entry))
            waiting.add(state, CONTRACT);
        all = all && (entry.claimed || quests.done(entry));
    }
    if (all && !quests->contracts.bonus)
        waiting.add(state, CONTRACT_BONUS);
    return waiting;
}

// Takes daily quests, then contracts, then the bonus. The bonus comes last because it depends on
// the contracts, which are taken by then. A claim that returns an empty text paid nothing and is
// left out of the sums, so it is harmless to try entries that are not done or were taken before.
void claim_all(Game& game)
{
    GameState& state = game.state;
    // Read before the first claim, since the season points of the message are the difference
    // between this and the total afterwards.
    int const points = state.season->season.points;
    Gains gains;
    for (std::size_t i = 0; i < state.quests->daily.quests.size(); ++i) {
        Gains more;
        more.add(state, find_quest(state.quests->daily.quests[i].id)->reward); // its gold, as it is paid now
        if (!state.quests.claim_daily(static_cast<int>(i)).empty())
            gains += more;
    }
    for (std::size_t i = 0; i < state.quests->contracts.list.size(); ++i)
        if (!state.quests.claim_contract(static_cast<int>(i)).empty())
            gains.add(state, CONTRACT);
    if (!state.quests.claim_contract_bonus().empty())
        gains.add(state, CONTRACT_BONUS);
    // Nothing was paid, so there is no sound, no message and no save.
    if (gains.empty())
        return;
    game.sounds.play(SoundId::coin);
    game.toasts.say(fill("Quêtes : %s%s.", {gains.str(), season_gain(state, points)}));
    state.save_soon();
}

void claim_all_row(Box& page, Game& game)
{
    Waiting const waiting = waiting_rewards(game.state);
    // Without anything to take, the row is not there at all, rather than shown disabled.
    if (waiting.count == 0)
        return;
    // One reward gets the shorter wording; from two on, the number is given with the sum in
    // brackets.
    std::string const words = waiting.count == 1
        ? fill("Récupérer · %s", {waiting.gains.str()})
        : fill("Tout récupérer · %d récompense%s (%s)", {waiting.count, plural(waiting.count), waiting.gains.str()});
    claim_all_button(page, words, [&game] { claim_all(game); });
}

// --- The gifts ---

void login_gifts(Box& page, Game& game)
{
    Login const& login = game.state.login;
    LoginCalendar const& calendar = login->login_calendar;
    heading(page, "Cadeaux de présence");
    Box& strip = page.column(STRIP);
    login_tiles(strip, game);
    strip.text(
        calendar.total <= 0
            ? Words{"Aucun jour de présence pour l'instant. Les récompenses en or suivent votre meilleure vague."}
            : Words{fill(
                  "%d jour%s de présence · cycle %d. Les récompenses en or suivent votre meilleure vague.",
                  {calendar.total, plural(calendar.total), calendar.cycle + 1})},
        CAPTION);
    // Three cases, in this order: the gift can be taken, the clock is known and the wait can be
    // told, or the time is unknown and no countdown is possible. The button stays in place in all
    // three but is enabled only in the first.
    bool const waits = login.login_claimable();
    std::string const words = waits ? fill("Récupérer · %s", {login.login_reward_text()})
        : game.state.clock.is_known()
        ? fill("Prochain cadeau dans %s", {duration_text(daily_seconds_left(game.state.clock))})
        : fill("Le cadeau du jour arrive dès que la connexion revient.", {});
    strip.button(words, silent(MAIN_BUTTON), [&game] { claim_login_gift(game); }).height(64).enabled(waits);
}

// --- Quests and contracts ---

struct QuestLook {
    Ink bar{};
    Art coin{};
    std::string reward{};
};

// One strip for both kinds of objective: the caller chooses the colours, the reward text and what
// a claim does. The entry's id must be known to find_quest, as the result is used without a test,
// and the goal must not be zero, as the bar divides by it.
void quest_strip(Box& page, Game const& game, QuestEntry const& entry, QuestLook const& look, Action claim)
{
    Quest const& quest = *find_quest(entry.id);
    double const progress = game.state.quests.progress(entry);
    // The key ties the strip to its quest rather than to its place in the list.
    Box& strip = page.key(entry.id).row(STRIP).gap(12).tint(entry.claimed ? TAKEN : Colour{});
    Box& texts = strip.column().gap(5).grow();
    texts.text(fill(quest.text, {Amount{quest.goal}}), ROW_TITLE);
    texts.bar(progress / quest.goal, look.bar).framed(TRACK, FILLING).height(16);
    Box& facts = texts.row().gap(6);
    facts.text(fill("%s / %s", {Amount{progress}, Amount{quest.goal}}), CAPTION).flashes();
    facts.space(6);
    facts.picture(look.coin, 20);
    facts.text(look.reward, VALUE);
    // The claimed test comes first because a quest that was taken can still have its progress at
    // the goal and would otherwise offer its button again.
    if (entry.claimed)
        received_mark(strip, "Reçu");
    else if (progress >= quest.goal)
        claim_button(strip, std::move(claim));
}

std::string time_left(GameState const& state)
{
    std::string text = fill("Nouveaux objectifs dans %s", {duration_text(daily_seconds_left(state.clock))});
    if (state.settings.on(Switch::server_clock_shown)) {
        Date const now = date_at(state.clock.now());
        // Hour and minute go in as minutes of the day, so 9:05 gives 9 * 60 + 5 = 545. The leading
        // zero for hours below ten is added here.
        std::string const time = (now.hour < 10 ? "0" : "") + clock_text(now.hour * 60 + now.minute);
        text += "\n" + fill("Heure du serveur : %s UTC", {time});
    }
    return text;
}

void claim_daily(Game& game, int index)
{
    // Must be read before the claim, which may add season points; season_gain then tells only what
    // this claim brought.
    int const points = game.state.season->season.points;
    std::string const reward = game.state.quests.claim_daily(index);
    if (reward.empty())
        return;
    game.sounds.play(SoundId::coin);
    game.toasts.say(fill("Objectif accompli : %s%s.", {reward, season_gain(game.state, points)}));
}

void daily_quests(Box& page, Game& game)
{
    heading(page, "Objectifs du jour");
    page.text(time_left(game.state), CAPTION);
    // Position in the list, which is what claim_daily expects. The button copies it, so a later
    // step of the loop does not change what an earlier button claims.
    int index = 0;
    for (QuestEntry const& entry : game.state.quests->daily.quests) {
        Reward const& reward = find_quest(entry.id)->reward;
        bool const shard = reward.kind == RewardKind::shards;
        // Shards show their amount as it stands. Other kinds go through reward_gold, so the figure
        // is the gold that the purse works out at this moment.
        QuestLook const look{
            Ink::heal_fill, reward_art(reward),
            "+" + short_number(shard ? reward.amount : game.state.purse.reward_gold(reward))};
        quest_strip(page, game, entry, look, [&game, index] { claim_daily(game, index); });
        ++index;
    }
}

// The claim has already happened when this runs: callers pass its result as the last argument. An
// empty result means that nothing was paid, so no sound, message or save follows. The contracts
// and the weekly bonus share it and differ only in the message.
void claimed_contract(Game& game, Text message, std::string const& reward)
{
    if (reward.empty())
        return;
    game.sounds.play(SoundId::coin);
    game.toasts.say(fill(message, {reward}));
    game.state.save_soon();
}

void weekly_contracts(Box& page, Game& game)
{
    // The buttons below keep this reference after the function returns, which works because it
    // points into the game state and not to a local.
    Quests& quests = game.state.quests;
    heading(page, "Contrats de la semaine");
    page.text(
        fill(
            "Nouveaux contrats dans %s. Les trois remplis rapportent %d éclats en bonus.",
            {days_left_text(static_cast<double>(Trial::challenge_seconds_left(game.state.clock))),
             CONTRACT_BONUS_SHARDS}),
        CAPTION);
    int index = 0;
    for (QuestEntry const& entry : quests->contracts.list) {
        QuestLook const look{Ink::shard_fill, {"icon_shard"}, "+" + std::to_string(CONTRACT_SHARDS)};
        quest_strip(page, game, entry, look, [&game, &quests, index] {
            claimed_contract(game, "Contrat rempli : %s.", quests.claim_contract(index));
        });
        ++index;
    }
    // Either the bonus can be taken, or it was taken and a line says so; before that, neither
    // shows and the text at the top is the only mention of it.
    if (quests.contract_bonus_ready())
        claim_all_button(page, fill("Prime de la semaine · +%d éclats", {CONTRACT_BONUS_SHARDS}), [&game, &quests] {
            claimed_contract(game, "Prime de la semaine : %s.", quests.claim_contract_bonus());
        });
    else if (quests->contracts.bonus)
        page.text("Prime de la semaine reçue. Revenez lundi pour de nouveaux contrats.", CAPTION);
}

void quests_page(Box& page, Game& game)
{
    // Added before the page is split, so that it stands above both halves and covers the quests of
    // one and the contracts of the other.
    claim_all_row(page, game);
    auto const [gifts, contracts] = halves(page, game.room);
    login_gifts(gifts, game);
    daily_quests(gifts, game);
    weekly_contracts(contracts, game);
}

// Gives one notice at most, the first that applies: the gift of the day, then a daily quest, then
// a contract.
Notice quests_notice(Game const& game)
{
    if (game.state.login.login_claimable())
        return Words{"cadeau à récupérer"};
    if (game.state.quests.has_claimable_daily())
        return Words{"objectif accompli"};
    return game.state.quests.has_claimable_contract() ? Notice{Words{"contrat rempli"}} : Notice{};
}

} // namespace

Page const QUESTS_PAGE{
    .name = "Quêtes",
    .icon = {"icon_quest"},
    .place = Place::journal,
    .columns = 2,
    .show = quests_page,
    .notice = quests_notice,
};
