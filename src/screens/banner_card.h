// A card with a painted banner on top: a place of the camp, a challenge, the guild.
#pragma once

#include "stage/box.h"

struct BannerCard {
    Art painting{};
    Colour tint{};
    Words title{};
    Words subtitle{};
    Art prop{};                               // stands at the right; none: nothing
    std::function<void(Box& banner)> badge{}; // names what is pinned on it
    float from = 0;                           // which band of the painting shows: where it begins, and how high it is
    float height = 1;                         // both as shares
};

inline constexpr Point BADGE_SHIFT{-10, 10}; // from the upper right corner

void rule_badge(Box& banner, Words const& words);

Box& banner_card(Box& page, BannerCard const& look, Where where = {}); // what lies below the banner, to be filled
