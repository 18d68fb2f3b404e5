/*
 * Reads and writes what is told about a guild, and works out from it such figures as its size, its
 * team's level and the shards that wait. Each fields method serves both directions, and some mend
 * values right after, so that the rest need not deal with a missing role or a level of 0. Two
 * helpers carry moments as texts and lists of numbers with their doubles. GuildState gathers the
 * parts; its methods prefer a figure that was sent and otherwise derive it from the lists or the
 * rules.
 */
#include "wire/guild.h"

#include "base/date.h"
#include "base/utf8.h"

#include <cmath>

namespace {

// In memory a moment is a number of seconds, outside it is a text; an optional between them stays
// empty for 0 when writing.
void moment(Fields& f, std::string_view key, double& seconds) // 0: none
{
    std::optional<std::string> text;
    if (seconds > 0)
        text = moment_text(seconds);
    f(key, text);
    // Only reading may change seconds: a text made from them need not give back the same fraction.
    if (f.reading())
        seconds = moment_of(text.value_or(""));
}

template <class Number> // as they came: the next one may be the same
void numbers(Fields& f, std::string_view key, std::vector<Number>& values)
{
    Json list = Json::list();
    for (Number const value : values)
        list.items.push_back(Json{static_cast<double>(value)});
    f(key, list);
    // Writing ends here, and so does reading anything but a list: the old values then stay.
    if (!f.reading() || !list.is(Json::Kind::list))
        return;
    values.clear();
    // Clamped before the cast, because a double that does not fit the whole number type is
    // undefined behaviour. -5 becomes 0 and 5e12 becomes 1e9, which still fits 32 bits.
    for (Json const& item : list.items)
        values.push_back(static_cast<Number>(std::clamp(item.number, 0.0, 1e9)));
}

} // namespace

void OwnGuild::fields(Fields& f)
{
    f("name", name);
    f("leader", leader);
    f("code", code);
    f("members", members, at_least(0));
    f("max_members", max_members, at_least(0));
    f("open", open);
}

void OpenGuild::fields(Fields& f)
{
    f("id", id);
    f("name", name);
    f("leader", leader);
    f("members", members, at_least(0));
    f("online", online, at_least(0));
    f("max_members", max_members, at_least(0));
}

void GuildMember::fields(Fields& f)
{
    f("member_id", id);
    f("name", name);
    f("role", role);
    f("healer_class", class_id);
    f("healer_level", level, at_least(0));
    f("me", me);
    f("online", online);
    moment(f, "last_seen_at", seen_at);
    f("checked_in", checked_in);
    f("trained_slot", trained_slot, at_least(0));
    // Nobody keeps the role none after this; it counts as a plain member.
    if (role == GuildRole::none)
        role = GuildRole::member;
}

void GuildMe::fields(Fields& f)
{
    f("role", role);
    f("checked_in", checked_in);
    f("can_check_in", can_check_in);
    f("trained_slot", trained_slot, at_least(0));
    f("rewards", rewards);
    if (role == GuildRole::none)
        role = GuildRole::member;
}

void GuildFighter::fields(Fields& f)
{
    RaidFighter::fields(f);
    f("points", points, at_least(0));
    f("next_cost", next_cost, at_least(0));
    moment(f, "changed_at", changed_at);
    // The level is mended before the cost, which may be taken from it: level 0 without a cost
    // becomes level 1 with a cost of 1.
    level = std::max(1, level);
    next_cost = next_cost > 0 ? next_cost : level;
}

// Adds one point and, once next_cost is reached, a level, whose number is also the next cost. At
// level 3 with 2 points and a cost of 3, one more point gives level 4, 0 points and a cost of 4.
void GuildFighter::train()
{
    if (++points < next_cost)
        return;
    // The old cost must be paid before the next line replaces it.
    points -= next_cost;
    next_cost = ++level;
}

void GuildDay::fields(Fields& f)
{
    f("checkins", checkins, at_least(0));
    f("full_from", full_from);
}

void GuildRaid::fields(Fields& f)
{
    f("id", id);
    f("level", level, at_least(0));
    f("started", started);
    names(f, "present", present);
    f("result", result);
    f("blasons", blasons, at_least(0));
}

void BestRaid::fields(Fields& f)
{
    f("share", share, {0, 1});
    f("level", level, at_least(1));
    f("seconds", seconds, at_least(0));
    f("rank", rank, at_least(0));
}

void PastRaid::Healer::fields(Fields& f)
{
    f("name", name);
    f("healing", healing, at_least(0));
    f("token", token);
}

void PastRaid::fields(Fields& f)
{
    f("id", id, at_least(0));
    f("won", won);
    f("held", held);
    f("monster_left", monster_left, {0, 1});
    f("seconds", seconds, at_least(0));
    f("level", level, at_least(1));
    f("finished_at", finished_at, at_least(0));
    f("fighters_alive", fighters_alive, at_least(0));
    f("healers", healers);
}

void NextRaid::fields(Fields& f)
{
    f("level", level, at_least(0));
    f("base", base, at_least(0));
}

void GuildObjective::Tier::fields(Fields& f)
{
    f("at", at, at_least(0));
    f("shards", shards, at_least(0));
    f("reached", reached);
    f("claimed", claimed);
}

void GuildObjective::Leader::fields(Fields& f)
{
    f("name", name);
    f("waves", waves, at_least(0));
}

void GuildObjective::fields(Fields& f)
{
    f("goal", goal, at_least(1));
    f("total", total, at_least(0));
    f("mine", mine, at_least(0));
    f("blasons", blasons, at_least(0));
    moment(f, "ends_at", ends_at);
    f("tiers", tiers);
    f("top", top);
    // A tier without a threshold of its own takes the goal, so both must be read before this loop.
    // With a goal of 500, a tier at 0 moves to 500.
    for (Tier& tier : tiers)
        tier.at = tier.at > 0 ? tier.at : goal;
}

// Nothing waits for a player whose own share is 0, even if the guild has reached a tier. With
// tiers of 10 and 20 shards, both reached and the first claimed, 20 wait for one who took part.
int GuildObjective::shards_waiting() const
{
    int shards = 0;
    for (Tier const& tier : tiers)
        shards += mine > 0 && tier.reached && !tier.claimed ? tier.shards : 0;
    return shards;
}

void GuildTreasury::fields(Fields& f)
{
    f("blasons", blasons, at_least(0));
    // One key for each kind of buff, each holding a moment, which is why the inner fields go
    // through the helper.
    f.object("buffs", [this](Fields& inner) {
        for (GuildBuff const kind : all_ids<GuildBuff>())
            moment(inner, to_text(kind), buffs[kind]);
    });
    f("upgrades", upgrades, at_least(0));
}

void GuildRules::Buff::fields(Fields& f)
{
    f("cost", cost, at_least(0));
    f("bonus", bonus, at_least(0));
}

void GuildRules::Upgrade::fields(Fields& f)
{
    numbers(f, "costs", costs);
    f("step", step, at_least(0));
}

void GuildRules::fields(Fields& f)
{
    f("found_cost", found_cost, at_least(0));
    f("max_members", max_members, at_least(1));
    f("checkin_shards", checkin_shards, at_least(0));
    f("full_bonus_shards", full_bonus_shards, at_least(0));
    f("full_share", full_share, {0, 1});
    f("kick_days", kick_days, at_least(0));
    f("class_change_days", class_change_days, at_least(0));
    // These rules lie in an object of their own outside, but are direct members of GuildRules.
    f.object("treasury", [this](Fields& treasury) {
        treasury("buff_hours", buff_hours, at_least(0));
        treasury("buff_max_hours", buff_max_hours, at_least(0));
        numbers(treasury, "group", group);
        treasury("buffs", buffs);
        treasury("upgrades", upgrades);
    });
}

void GuildState::fields(Fields& f)
{
    f("guild", guild);
    f("me", me);
    f("members", members);
    f("fighters", fighters);
    f("today", today);
    f("raid", raid);
    f("raid_best", raid_best);
    f("raids", raids);
    f("raid_next", raid_next);
    f("objective", objective);
    f("treasury", treasury);
    f("rules", rules);
    f("guilds", guilds);
    f("cooling_down", cooling_down);
    f("chat_pass", chat_pass);
}

// The number sent with the guild counts if it is above 0; otherwise, and without a guild, the list
// of members is counted.
int GuildState::size() const
{
    return guild && guild->members > 0 ? guild->members : static_cast<int>(members.size());
}

// The guild's own limit goes before the general one of the rules.
int GuildState::places() const
{
    return guild && guild->max_members > 0 ? guild->max_members : rules.max_members;
}

int GuildState::online() const
{
    return static_cast<int>(
        std::count_if(members.begin(), members.end(), [](GuildMember const& member) { return member.online; }));
}

// A base above 0 that came with the next raid is taken as it is. Otherwise the level comes from
// the fighters, and is at least 1 even if there are none.
int GuildState::team_level() const
{
    if (raid_next.base > 0)
        return raid_next.base;
    std::vector<int> levels;
    for (GuildFighter const& each : fighters)
        levels.push_back(each.level);
    return std::max(1, raid_team_level(levels));
}

// Never below 1, since team_level() steps in when the next raid has no level.
int GuildState::colossus_level() const
{
    return raid_next.level > 0 ? raid_next.level : team_level();
}

// Gives nullptr if nobody has the slot. The pointer leads into fighters, so it must not be kept
// across a change of that list.
GuildFighter const* GuildState::fighter(int slot) const
{
    auto const found = std::find_if(
        fighters.begin(), fighters.end(), [slot](GuildFighter const& each) { return each.slot == slot; });
    return found == fighters.end() ? nullptr : &*found;
}

// Each banner upgrade adds its step to the factor: a bonus of 0.1 with 2 upgrades and a step of
// 0.25 gives 0.1 * 1.5 = 0.15.
double GuildState::buff_bonus(GuildBuff kind) const
{
    return rules.buffs[kind].bonus *
        (1 + treasury.upgrades[GuildUpgrade::banner] * rules.upgrades[GuildUpgrade::banner].step);
}

void GuildWish::fields(Fields& f)
{
    Identity::fields(f);
    f("name", new_guild);
    f("code", code);
    f("guild", guild);
    f("slot", slot);
}

void GuildOrder::fields(Fields& f)
{
    f("member_id", member);
    f("role", role);
    f("open", open);
    f("kind", buff);
    f("track", upgrade);
    // An order without classes is written without "slots". Reading must go on, as it is what fills
    // the map.
    if (!f.reading() && classes.empty())
        return;
    f.object("slots", [this](Fields& slots) {
        for (int slot = 1; slot <= MAX_FIGHTER_SLOT; ++slot) {
            std::string const key = std::to_string(slot);
            // Asked first, because classes[slot] would add an entry for a slot that nobody named.
            // Slots outside 1 to MAX_FIGHTER_SLOT are passed over in both directions.
            if (slots.reading() ? slots.has(key) : classes.count(slot) > 0)
                slots(key, classes[slot]);
        }
    });
}

void GuildPayment::fields(Fields& f)
{
    f("shards", shards, at_least(0));
    f("days", days, at_least(0));
    f("objective", objective);
}

void RaidEntrance::fields(Fields& f)
{
    f("url", url);
    // The pass puts its keys beside "url", not into an object of its own.
    pass.fields(f);
}

void RaidCall::fields(Fields& f)
{
    Identity::fields(f);
    f("members", members);
}

void SignedCall::fields(Fields& f)
{
    f("invite", ticket);
    f("sig", sig);
}

// Brings the ways of typing a code to one form: " ab-12 cd" becomes "AB12CD". Other signs stay,
// and the length is not checked here.
std::string clean_guild_code(std::string_view typed)
{
    std::string code = upper_case(trimmed(typed));
    for (std::string_view const sign : {"-", " "})
        replace_all(code, sign, "");
    return code;
}
