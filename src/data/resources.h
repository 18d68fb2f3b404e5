// What healers pay with: most of them mana, one chi, one her own blood. The words for it come with it.
#pragma once

#include "data/table.h"

struct ResourceRule {
    struct Points {
        double first = 0; // at level 1
        double by_level = 0;
        double by_upgrade = 0;
        double by_divine_rank = 0;

        constexpr double at(int level, int upgrades, int divine_ranks = 0) const
        {
            return first + by_level * (level - 1) + by_upgrade * upgrades + by_divine_rank * divine_ranks;
        }
    };

    ResourceId id{};
    bool refills = false;     // gifts of mana, and what makes it rise faster, serve it, too
    bool regenerates = false; // by itself
    bool elan = false;        // spells charge a strike
    Points pool{};            // the most that she holds; blood is her health, and a point of it a hundredth
    Points rise{};            // gained each second; chi: with each blow
    double tap_cost = 0;      // of a tap heal
    double tap_cheap = 0;     // less with the talent for it
    Text word{};
    Text shortage{};
    Text level_up{};
    Text drained{}; // by an enemy's cast; empty: it cannot be
};
ResourceRule const& resource_rule(ResourceId id);

// Texts that speak of mana elsewhere and read otherwise for chi or blood.
enum class PoolText {
    upgrade_name_mana,
    upgrade_name_regen,
    upgrade_desc_mana,
    upgrade_desc_regen,
    divine_desc_mana,
    gambit_mana_above,
    relic_tome_clarity,
    wave_blessing,
    wave_eclipse,
    duo_eclipse,
    duo_tide,
    challenge_scarce_mana,
    challenge_short_scarce_mana,
    rule_note_only_mana,
    rule_note_partly_mana,
};
Text pool_text(ResourceId resource, PoolText text); // empty: the text that speaks of mana serves
