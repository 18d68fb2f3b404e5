// Moon pearls: what opens the well, and all that brings them.
#pragma once

#include "data/ids.h"

inline constexpr int ARTIFACT_UNLOCK_SHARDS = 100; // opens the well for good
inline constexpr int UNLOCK_GIFT_PEARLS = 300;     // on top of those earned before it was open
inline constexpr int ARTIFACTS_PACK_WISHES = 10;
inline constexpr int WISHES_PACK_WISHES = 10;

inline constexpr int DUNGEON_FLOOR_PEARLS = 1;
inline constexpr int AD_PEARLS = 10;         // once a day
inline constexpr int RAID_DAILY_PEARLS = 10; // for the first raid won
inline constexpr int ARTIFACT_KEYS = 1;      // dungeon keys a day, with their artifact

int pack_pearls(ProductId product); // 0: no pack of pearls

// What a place on a weekly board brings. 1 is the best place, 0 stands for none.
inline constexpr int RANK_PEARLS[] = {60, 50, 40, 30, 15};
int rank_pearls(int rank, int players);
