// What healers pay with: most of them mana, one chi, one her own blood. The words for it come with it.
#pragma once

#include "data/table.h"

struct ResourceRule {
    ResourceId id{};
    bool refills = false;     // gifts of mana, and what makes it rise faster, serve it, too
    bool regenerates = false; // by itself
    bool elan = false;        // spells charge a strike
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
