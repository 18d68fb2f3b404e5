/*
 * Works out what a season gives and what it is called. A season id such as "2026-10" becomes a
 * count of months, which picks one class from a rotation of sixteen; that class, or none, is then
 * passed by the caller to season_tier_reward. Month names go through month_name, which
 * season_title also uses.
 */
#include "data/seasons.h"

#include <algorithm>

namespace {

using C = ClassId;
using K = RewardKind;

// One class a month, from the first season on.
constexpr std::array SEASON_SKIN_ORDER{C::templar,     C::chronomancer, C::weaver,      C::alchemist,
                                       C::necromancer, C::enchantress,  C::illusionist, C::scribe,
                                       C::dragon,      C::priest,       C::druid,       C::bard,
                                       C::monk,        C::shaman,       C::cartomancer, C::hemomancer};
constexpr int SEASON_SKIN_START = 2026 * 12 + 10; // in months

constexpr int SEASON_FREE_SHARD_EVERY = 5;
constexpr double SEASON_FREE_GOLD_WAVES = 4;
constexpr double SEASON_PREMIUM_GOLD_WAVES = 8;
constexpr double SEASON_PREMIUM_PEARLS = 20;

constexpr std::array<Text, 12> MONTH_NAMES{"janvier", "février", "mars",      "avril",   "mai",      "juin",
                                           "juillet", "août",    "septembre", "octobre", "novembre", "décembre"};

// -1 for anything but digits.
int whole_number(std::string_view text)
{
    int number = 0;
    for (char digit : text) {
        // The limit is tested before the multiplication, so the result stays at 999999 or less and
        // year * 12 cannot overflow an int.
        if (digit < '0' || digit > '9' || number > 99'999)
            return -1;
        number = number * 10 + (digit - '0');
    }
    return text.empty() ? -1 : number;
}

} // namespace

Reward season_tier_reward(int tier, bool premium, ClassId skin)
{
    if (!premium)
        return tier % SEASON_FREE_SHARD_EVERY == 0 ? Reward{K::shards, 1} : Reward{K::gold, SEASON_FREE_GOLD_WAVES};
    // Must come before the switch: 30 % 3 is 0, which would turn the last premium tier into a
    // shard.
    if (tier == SEASON_TIERS)
        return skin == C::none ? Reward{K::pearls, SEASON_SKIN_PEARLS} : Reward{K::skin, 1, skin};
    switch (tier % 3) {
    case 0: return {K::shards, 1};
    case 1: return {K::gold, SEASON_PREMIUM_GOLD_WAVES};
    default: return {K::pearls, SEASON_PREMIUM_PEARLS};
    }
}

ClassId season_skin_class(std::string_view season_id)
{
    std::size_t const dash = season_id.find('-');
    int const year = whole_number(season_id.substr(0, dash));
    int const month = dash == season_id.npos ? -1 : whole_number(season_id.substr(dash + 1));
    if (year < 0 || month < 0)
        return SEASON_SKIN_ORDER.front();

    constexpr int CLASSES = SEASON_SKIN_ORDER.size();
    // "2026-10" gives 0, the templar; "2028-02" gives 16 % 16 = 0, the templar again.
    int const passed = (year * 12 + month - SEASON_SKIN_START) % CLASSES;
    // The remainder is negative for earlier months: "2026-09" gives -1, and (-1 + 16) % 16 = 15
    // picks the hemomancer.
    return SEASON_SKIN_ORDER[static_cast<std::size_t>((passed + CLASSES) % CLASSES)];
}

Text month_name(int month)
{
    // Clamping keeps the index inside the table: 0 reads as janvier, 13 as décembre.
    return MONTH_NAMES[static_cast<std::size_t>(std::clamp(month, 1, 12) - 1)];
}

std::string season_title(int month)
{
    return fill("Saison de %s", {month_name(month)});
}
