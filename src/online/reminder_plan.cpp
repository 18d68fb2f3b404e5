/*
 * Turns a snapshot of the player into the notices she may get while away. possible_reminders lists
 * the kinds whose condition holds, with their texts and raw times. pick_reminders moves those
 * times into the permitted hours, drops what comes too soon or too late and keeps one a local day;
 * plan_reminders runs both. No state is kept and no clock is read here: `now` and `zone` come from
 * the caller, and both steps need the same ones.
 */
#include "online/reminder_plan.h"

#include "base/date.h"
#include "data/device.h"
#include "data/login.h"
#include "data/seasons.h"
#include "data/trial.h"
#include "data/weeks.h"
#include "words/lists.h"
#include "words/text.h"

namespace {

constexpr double HOUR = 3600;
constexpr double TRIAL_END_LEAD = DAY_SECONDS;
constexpr double GUILD_RAID_DELAY = HOUR;
constexpr std::size_t MOST = 3;

// Indexed by the order of ReminderKind: whoever reorders the enum must reorder this too, as the
// static_assert notices only a wrong count. guild_raid wins over all others with 6, daily gives
// way to all with 1. No two kinds share a number.
constexpr int priority(ReminderKind kind) // of two on the same day the higher one stays
{
    constexpr int PRIORITIES[] = {3, 1, 2, 4, 5, 6};
    static_assert(std::size(PRIORITIES) == static_cast<std::size_t>(ReminderKind::count));
    return PRIORITIES[static_cast<std::size_t>(kind)];
}

// Counts days by the player's clock. With a zone of 3600, 23:00 UTC on day 0 is already day 1:
// (82800 + 3600) / 86400 = 1.
double local_day(double at, int zone)
{
    return std::floor((at + zone) / DAY_SECONDS);
}

double day_start(double at, int zone)
{
    return local_day(at, zone) * DAY_SECONDS - zone;
}

// Midnight on the player's clock at the start of the next month, given in Unix seconds. In
// December the flag adds 1 to the year and the month goes back to 1.
double month_end(double at, int zone)
{
    Date const day = date_at(at + zone);
    bool const december = day.month == 12;
    return static_cast<double>(unix_seconds_at({day.year + december, december ? 1 : day.month + 1, 1})) - zone;
}

// Moves a time forward or leaves it, never back. Too early waits for the opening of the same local
// day; the closing hour itself is already too late and goes to the next day's opening. Were the
// window 9 to 21, 21:00 would become 9:00 tomorrow.
double into_window(double at, int zone)
{
    double const start = day_start(at, zone);
    double const opens = start + NOTIFY_WINDOW_START_HOUR * HOUR;
    if (at < opens)
        return opens;
    return at >= start + NOTIFY_WINDOW_END_HOUR * HOUR ? opens + DAY_SECONDS : at;
}

// Rounds to the nearest hour, halves up: 5400 seconds give "2 h", and less than 1800 give "0 h".
std::string hours_text(double seconds)
{
    return fill("%d h", {std::lround(seconds / HOUR)});
}

std::string daily_body(NotifySnapshot const& player)
{
    std::string gifts;
    std::string last;
    // The newest part waits in `last`, so that it can stand after the "et"; `gifts` takes those
    // before it. With a login day and keys, the keys end up in `last`. If the goals are the sole
    // part, `gifts` is empty and the other sentence is used.
    auto const add = [&](std::string part) {
        append_part(gifts, last);
        last = std::move(part);
    };
    add(fill("Trois nouveaux objectifs", {}));
    // The max keeps the total from falling below the day: past LOGIN_DAYS, day and total are the
    // same number.
    if (player.login_day > 0)
        add(fill(
            "votre cadeau de présence (jour %d sur %d)", {player.login_day, std::max(player.login_day, LOGIN_DAYS)}));
    if (int const keys = player.dungeon_keys; keys > 0)
        add(fill("%d clé%s de donjon", {keys, plural(keys)}));
    return gifts.empty()
        ? fill("Trois nouveaux objectifs vous attendent aujourd'hui, chacun rapporte aussi un point de saison.", {})
        : fill("%s et %s vous attendent.", {gifts, last});
}

std::string trial_end_body(NotifySnapshot const& player)
{
    if (player.trial_left == TrialLeft::paused)
        return fill(
            "Votre tentative en pause attend : reprenez-la avant la fin de la semaine pour garder votre place au "
            "classement.",
            {});
    return fill(
        "Vous n'avez pas encore tenté l'épreuve « %s » : il reste moins de 24 h, et des éclats d'âme à gagner.",
        {player.trial_rule});
}

// `at` must still lie in the ending month, since the month's name is taken from it; the month's
// end itself would name the next one.
std::string season_body(double at, int zone, int count)
{
    Text const month = month_name(date_at(at + zone).month);
    if (count == 1)
        return fill(
            "Saison de %s : 1 récompense vous attend encore. Récupérez-la avant la fin de la journée de demain.",
            {month});
    return fill(
        "Saison de %s : %d récompenses vous attendent encore. Récupérez-les avant la fin de la journée de demain.",
        {month, count});
}

} // namespace

// The number must stay the same between runs, since a reminder is cancelled by it later:
// offline_full is 4101, guild_raid 4106. A kind put before others shifts theirs.
int reminder_id(ReminderKind kind)
{
    return 4101 + static_cast<int>(kind);
}

// Times are raw here: they may fall at night, lie in the past or share a day. The order is that of
// the checks below, not that of time or kind.
std::vector<Reminder> possible_reminders(NotifySnapshot const& player, double now, int zone)
{
    using Kind = ReminderKind;
    std::vector<Reminder> all;
    int const next_week = week_number(now) + 1;
    if (!player.side_run && player.offline_gains && player.offline_cap_seconds > 0)
        all.push_back(
            {Kind::offline_full, now + player.offline_cap_seconds, fill("Veille terminée", {}),
             fill(
                 "Votre groupe a combattu %s sans vous et n'avance plus. Venez récupérer l'or et l'XP gagnés !",
                 {hours_text(player.offline_cap_seconds)})});
    if (player.tutorial_done)
        all.push_back(
            {Kind::daily, day_start(now, zone) + DAY_SECONDS + NOTIFY_DAILY_HOUR * HOUR, fill("Nouvelle journée", {}),
             daily_body(player)});
    if (!player.side_run && player.best_wave_ever >= NOTIFY_CHALLENGE_MIN_BEST_WAVE) {
        ChallengeRuleRow const& rule = challenge_rule_of_week(next_week);
        all.push_back(
            {Kind::challenge, week_start(next_week), fill("Nouvelle épreuve : %s", {rule.name}),
             fill("%s Jusqu'à %d éclats d'âme selon votre classement.", {rule.desc, TRIAL_RANK_SHARDS[0]})});
    }
    // On the last day of the week this time has already passed; pick_reminders decides what
    // becomes of it. A move into the window only goes forward, so the text's "moins de 24 h" still
    // fits.
    if (player.trial_left != TrialLeft::nothing)
        all.push_back(
            {Kind::trial_end, week_start(next_week) - TRIAL_END_LEAD,
             fill("L'épreuve de la semaine se termine bientôt", {}), trial_end_body(player)});
    if (player.guild_raid > 0)
        all.push_back(
            {Kind::guild_raid, now + GUILD_RAID_DELAY, fill("Le cor de la guilde a sonné", {}),
             fill("Le raid de votre guilde est ouvert : rejoignez vos compagnons face au Colosse.", {})});
    if (player.season_claimable > 0) {
        // Taken before the move into the window, so that season_body gets a time ahead of the
        // month's end.
        double const at = month_end(now, zone) - NOTIFY_SEASON_LEAD_SECONDS;
        all.push_back(
            {Kind::season_end, at, fill("La saison se termine demain soir", {}),
             season_body(at, zone, player.season_claimable)});
    }
    return all;
}

// Gives at most MOST reminders, the earliest first, on different local days.
std::vector<Reminder> pick_reminders(std::span<Reminder const> possible, double now, int zone)
{
    std::map<double, Reminder> of_day;
    for (Reminder reminder : possible) {
        // Moved before it is checked: the move can carry a reminder past the horizon, or bring one
        // that was too soon far enough from `now`. The day it counts for is the one after the
        // move, too.
        reminder.at = into_window(reminder.at, zone);
        if (reminder.at < now + NOTIFY_MIN_DELAY_SECONDS || reminder.at > now + NOTIFY_HORIZON_SECONDS)
            continue;
        // try_emplace leaves a day that is taken as it is, and `kept` then points to the one
        // already there. A guild raid after a daily gives 6 - 1 = 5 and replaces it. Priorities
        // differ between kinds, so a tie means the same kind twice, and the earlier stays.
        auto const [kept, is_first] = of_day.try_emplace(local_day(reminder.at, zone), reminder);
        int const more = priority(reminder.kind) - priority(kept->second.kind);
        if (!is_first && (more > 0 || (more == 0 && reminder.at < kept->second.at)))
            kept->second = reminder;
    }
    std::vector<Reminder> plan;
    // The map runs by day, so the nearest days win here: a fourth day is left out whatever its
    // priority.
    for (auto const& each : of_day)
        if (plan.size() < MOST)
            plan.push_back(each.second);
    return plan;
}

std::vector<Reminder> plan_reminders(NotifySnapshot const& player, double now, int zone)
{
    return pick_reminders(possible_reminders(player, now, zone), now, zone);
}

// Works on its own copy of the snapshot and makes each condition of possible_reminders true; a new
// kind needs its condition met here as well. Real values stay where they are high enough, so the
// samples show the player's own numbers. The times are not filtered.
std::vector<Reminder> sample_reminders(NotifySnapshot player, double now, int zone)
{
    player.side_run = false;
    player.tutorial_done = player.offline_gains = true;
    player.offline_cap_seconds = std::max(player.offline_cap_seconds, static_cast<int>(HOUR));
    player.best_wave_ever = std::max(player.best_wave_ever, NOTIFY_CHALLENGE_MIN_BEST_WAVE);
    player.season_claimable = std::max(player.season_claimable, 1);
    player.trial_left = TrialLeft::unplayed;
    // The text for an unplayed trial quotes this name, which the snapshot need not hold when she
    // has played.
    player.trial_rule = challenge_rule_of_week(week_number(now) + 1).name.str();
    player.guild_raid = 1;
    std::vector<Reminder> samples = possible_reminders(player, now, zone);
    // possible_reminders puts trial_end before season_end, the enum has them the other way round.
    std::sort(samples.begin(), samples.end(), [](Reminder const& a, Reminder const& b) { return a.kind < b.kind; });
    return samples;
}

// The hours stand in reverse, since the quiet time runs from the window's end to its start. The
// promise of one a day is kept by pick_reminders.
std::string reminder_rules_text()
{
    return fill(
        "Au plus une par jour, jamais entre %d h et %d h.", {NOTIFY_WINDOW_END_HOUR, NOTIFY_WINDOW_START_HOUR});
}

std::string reminder_offer_text(double longest_absence)
{
    return fill(
        "Votre groupe continue de se battre jusqu'à %s sans vous. Voulez-vous une notification quand sa veille est "
        "finie, quand une nouvelle journée ou une nouvelle épreuve commence, ou avant la fin de la saison ?\n\n%s "
        "Vous pourrez changer d'avis dans les réglages.",
        {hours_text(longest_absence), reminder_rules_text()});
}

std::string reminder_settings_text()
{
    return fill(
        "Veille terminée, nouvelle journée, épreuve, raid de guilde et fin de saison. %s", {reminder_rules_text()});
}
