/*
 * Keeps the monthly season record: starts it anew when the month is over, adds points from
 * achievements and daily counts, and pays the rewards of the free and premium tracks. Methods that
 * change the record call refresh_season first, so points and claims land in the current month,
 * while the const queries read the record as it stands. The tier is not stored but worked out from
 * the points; the record's two lists hold what was claimed.
 */
#include "player/game_state.h"

#include "player/calendar.h"

#include "base/date.h"
#include "data/quests.h"
#include "data/skins.h"

void SeasonRecord::fields(Fields& f)
{
    f("id", id);
    f("points", points, at_least(0));
    f("premium", premium);
    f("free", free, {1, SEASON_TIERS});
    f("paid", paid, {1, SEASON_TIERS});
    f("achievements", achievements);
    f("daily_date", daily_date);
    f("daily_count", daily_count, at_least(0));
}

std::string Season::current_season_id(ServerClock const& clock)
{
    // The first seven characters are year and month: 2026-10-14 gives 2026-10.
    return server_date(clock).substr(0, 7);
}

std::string Season::season_label(ServerClock const& clock)
{
    return season_title(date_at(clock.now()).month);
}

void Season::settle(Fields const*)
{
    refresh_season();
}

void Season::refresh_season()
{
    std::string const now = current_season_id(state_.clock);
    if (!period_over(state_.clock, data().season.id, std::string{}, now))
        return;
    // The whole record goes, and with it points, pass, claims and the achievements already
    // counted; rewards left unclaimed cannot be claimed afterwards.
    edit().season = {};
    edit().season.id = now;
    state_.announcer.tell(Change::meta);
}

ClassId Season::season_skin_class() const
{
    return ::season_skin_class(data().season.id);
}

bool Season::season_premium() const
{
    return data().season.premium;
}

bool Season::activate_season_premium()
{
    if (!state_.clock.is_known())
        return false;
    refresh_season();
    // The result is true also when the pass was active already, as honour_pass then simply
    // returns.
    honour_pass(data().season.id);
    return true;
}

void Season::honour_pass(std::string const& season)
{
    refresh_season();
    // A pass of another month has no effect, and one that is active is not announced again.
    if (season != data().season.id || season_premium())
        return;
    edit().season.premium = true;
    state_.announcer.tell(Change::meta);
    state_.announcer.tell(Change::boosts);
}

void Season::add_season_points(int amount)
{
    refresh_season();
    edit().season.points += amount;
    state_.announcer.tell(Change::meta);
}

void Season::add_achievement_points(AchievementId id)
{
    refresh_season();
    if (edit().season.achievements.add(id))
        add_season_points(SEASON_POINTS_ACHIEVEMENT);
}

void Season::count_daily_point()
{
    refresh_season();
    SeasonRecord& season = edit().season;
    std::string const today = server_date(state_.clock);
    // The count belongs to one server date; the first call on another date starts it from 0.
    if (season.daily_date != today) {
        season.daily_date = today;
        season.daily_count = 0;
    }
    // Past the daily limit neither points nor an announcement follow.
    if (season.daily_count >= static_cast<int>(DAILY_COUNT))
        return;
    ++season.daily_count;
    add_season_points(SEASON_POINTS_DAILY);
}

int Season::season_tier() const
{
    return season_tier_at(data().season.points);
}

Reward Season::season_reward(int tier, bool premium) const
{
    ClassId const skin = season_skin_class();
    // When the skin is owned already, the reward is asked for with no class, so that the track
    // does not offer it twice.
    return season_tier_reward(tier, premium, state_.looks.skin_owned(skin) ? ClassId::none : skin);
}

std::string Season::season_reward_text(int tier, bool premium) const
{
    Reward const reward = season_reward(tier, premium);
    switch (reward.kind) {
    case RewardKind::shards: return fill("%d éclat%s", {reward.amount, plural(reward.amount)});
    case RewardKind::pearls:
        return fill(
            state_.well->artifacts_unlocked ? Text{"%d perle%s"} : Text{"%d perle%s pour le puits"},
            {reward.amount, plural(reward.amount)});
    // A reward of this kind must name a class that has a skin, since the result of find_skin is
    // used unchecked.
    case RewardKind::skin: return std::string{find_skin(reward.skin)->name.str()};
    default: return fill("%s or", {Amount{state_.purse.reward_gold(reward)}});
    }
}

bool Season::season_claimed(int tier, bool premium) const
{
    std::vector<int> const& claimed = premium ? data().season.paid : data().season.free;
    return std::find(claimed.begin(), claimed.end(), tier) != claimed.end();
}

bool Season::season_claimable(int tier, bool premium) const
{
    // The premium track needs the pass besides the points; the free one needs only the tier.
    return tier >= 1 && tier <= season_tier() && !season_claimed(tier, premium) && (!premium || season_premium());
}

bool Season::has_claimable_season() const
{
    for (int tier = 1; tier <= season_tier(); ++tier)
        if (season_claimable(tier, false) || season_claimable(tier, true))
            return true;
    return false;
}

std::string Season::claim_season(int tier, bool premium)
{
    refresh_season();
    if (state_.trial.trial_running() || !season_claimable(tier, premium))
        return {};
    // The text has to be made before paying: season_reward depends on whether the skin is owned,
    // so after the payment it could describe another reward.
    std::string text = season_reward_text(tier, premium);
    state_.purse.pay_reward(season_reward(tier, premium));
    (premium ? edit().season.paid : edit().season.free).push_back(tier);
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return text;
}
