/*
 * Hands out the daily login gift and moves the calendar on. The next gift follows from the day and
 * the cycle, while the date of the last claim decides whether one is due. Claiming pays first and
 * then advances, and the text methods put the same reward into words.
 */
#include "player/game_state.h"

#include "base/utf8.h"
#include "player/calendar.h"
#include "words/numbers.h"

namespace {

// Checks the shape only: ten characters, with dashes at positions 4 and 7 and digits elsewhere. A
// month of 99 would pass.
bool is_date(std::string_view text) // "2026-03-09"
{
    if (text.size() != 10)
        return false;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (i == 4 || i == 7 ? text[i] != '-' : text[i] < '0' || text[i] > '9')
            return false;
    return true;
}

} // namespace

void LoginCalendar::fields(Fields& f)
{
    f("day", day, {0, LOGIN_DAYS - 1});
    f("cycle", cycle, at_least(0));
    f("last", last);
    f("total", total, at_least(0));
    // An empty date sorts before any other, so an unreadable one counts as never claimed.
    if (!is_date(last))
        last.clear();
}

bool Login::login_claimable() const
{
    // Dates written as year, month, day compare correctly as text: "2026-03-10" is greater than
    // "2026-03-09". Without a known clock nothing can be claimed.
    return state_.clock.is_known() && server_date(state_.clock) > data().login_calendar.last;
}

Reward Login::login_reward(int day) const
{
    LoginCalendar const& calendar = data().login_calendar;
    return login_day_reward(day < 0 ? calendar.day : day, calendar.cycle);
}

std::string Login::login_reward_text(int day) const
{
    Reward const reward = login_reward(day);
    switch (reward.kind) {
    case RewardKind::shards: return fill("+%d éclat d'âme", {reward.amount});
    case RewardKind::weapon: return fill("Arme %s", {rarity_def(static_cast<int>(reward.amount)).weapon});
    default: return fill("+%s or", {Amount{state_.purse.reward_gold(reward)}});
    }
}

std::string Login::login_tile_text(int day) const
{
    Reward const reward = login_reward(day);
    switch (reward.kind) {
    case RewardKind::shards: return std::to_string(static_cast<int>(reward.amount));
    case RewardKind::weapon: return capitalized(rarity_def(static_cast<int>(reward.amount)).weapon.str());
    default: return short_number(state_.purse.reward_gold(reward));
    }
}

LoginGift Login::claim_login()
{
    if (!login_claimable() || state_.trial.trial_running())
        return {};
    // The text and the payment both read the current day and cycle, so they must come before the
    // calendar moves.
    LoginGift gift{.text = login_reward_text(), .item = {}};
    gift.item = state_.purse.pay_reward(login_reward());

    LoginCalendar& calendar = edit().login_calendar;
    calendar.last = server_date(state_.clock);
    ++calendar.total;
    // With seven gifts, day 6 becomes 7, wraps to 0 and starts the next cycle.
    if (++calendar.day == LOGIN_DAYS) {
        calendar.day = 0;
        ++calendar.cycle;
    }
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return gift;
}

void Login::mark_login_prompted()
{
    edit().login_prompted = server_date(state_.clock);
}
