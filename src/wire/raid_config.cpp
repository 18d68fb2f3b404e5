/*
 * Reads and writes what a raid or duo is fought with. Reading also puts it in order: sound() drops
 * fighters that cannot take part, and a duo gets its fixed duration whatever was sent.
 */
#include "wire/raid_config.h"

namespace {

// Nobody takes a place that is taken, or that no raid has.
std::vector<RaidFighter> sound(std::vector<RaidFighter> const& listed)
{
    std::vector<RaidFighter> fighters;
    int place = 0;
    for (RaidFighter fighter : listed) {
        ++place;
        // Place counts dropped fighters too. With slots 2 and 0 listed, the second gets slot 2,
        // which is taken, and is dropped.
        if (fighter.slot == 0)
            fighter.slot = place;
        auto const same = [&](RaidFighter const& other) { return other.slot == fighter.slot; };
        if (fighter.slot > 0 && fighter.slot <= MAX_FIGHTER_SLOT && fighters.size() < RAID_FIGHTERS &&
            std::none_of(fighters.begin(), fighters.end(), same))
            fighters.push_back(fighter);
    }
    return fighters;
}

} // namespace

void RaidFighter::fields(Fields& f)
{
    f("slot", slot);
    f("class", id);
    f("level", level, {1, GUILD_FIGHTER_LEVEL_MAX});
}

void RaidConfig::fields(Fields& f)
{
    f("fighters", fighters);
    f("seconds", seconds, at_least(0));
    f("level", level, at_least(1));
    if (f.reading())
        fighters = sound(fighters);
    std::string mode = duo ? "duo" : "";
    // A raid is written without a mode, so anything but "duo" reads as a raid.
    if (f.reading() || duo)
        f("mode", mode);
    duo = mode == "duo";
    if (!duo)
        return;
    f("rule", rule);
    f("day", day);
    if (f.reading())
        seconds = DUO_MAX_SECONDS;
}

int RaidConfig::healer_level() const
{
    std::vector<int> levels;
    for (RaidFighter const& fighter : fighters)
        levels.push_back(fighter.level);
    return raid_healer_level(raid_team_level(levels));
}
