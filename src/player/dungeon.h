// The dungeon: five bosses in a row on one of the day's keys, beside the main run.
#pragma once

#include "data/dungeon.h"
#include "player/tally.h"
#include "player/topic.h"

struct DungeonRecord {
    std::string date; // of the day that the keys belong to
    int keys_used = 0;
    int ad_keys = 0;
    int found_keys = 0;     // dug up by the familiar
    std::string seen_date;  // its page was looked at
    std::string shard_date; // the day's shard was paid

    // A run under way is not saved: what it won is paid floor by floor.
    bool active = false;
    int floor = 1;
    int cleared = 0;
    bool key_spent = false;
    int base_wave = 1;

    void fields(Fields& f);
};

struct DungeonGame {
    static constexpr Life LIFE = Life::game;
    DungeonRecord dungeon;

    void fields(Fields& f) { f("dungeon", dungeon); }
};

struct FloorReward {
    double gold = 0;
    std::vector<GearItem> items;
    double sold_gold = 0; // for a weapon that the bag had no room for
    int shards = 0;
    int pearls = 0;
    bool finished = false; // that was the last floor
};

class Dungeon : public Topic<DungeonGame> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;
    void each_second() override;

    bool refresh_dungeon(); // a new day's keys
    bool dungeon_unlocked() const;
    bool dungeon_active() const { return data().dungeon.active; }

    int daily_dungeon_keys() const;
    int dungeon_keys_total() const;
    int dungeon_keys_left() const;
    bool dungeon_ad_key_offered() const; // never in the weekly challenge, whose end would take it back
    bool grant_dungeon_ad_key();
    bool grant_familiar_key();

    int dungeon_base_wave() const;            // frozen when a run starts
    int dungeon_floor_level(int floor) const; // strength of its boss
    bool can_start_dungeon() const;
    bool start_dungeon();
    FloorReward clear_dungeon_floor(int floor); // pays at once; the last one ends the run
    SideRunResult end_dungeon();

    static std::string dungeon_reward_text(FloorReward const& reward);
    std::string dungeon_floor_preview(int floor) const; // what it would pay
    bool dungeon_notice() const;                        // keys are left, and nobody looked today
    void mark_dungeon_seen();

private:
    static bool gives_weapon(DungeonFloor const& floor);
    double floor_gold(int floor) const; // before the player's bonuses
    bool pays_shard(int floor) const;
    FloorReward pay_floor(int floor);
};
