/*
 * Runs the daily dungeon: counts its keys, walks a run through its floors and pays each floor as
 * it falls. start_dungeon opens a run, clear_dungeon_floor accepts only the current floor, and
 * end_dungeon closes the run, called by the last floor or from outside. One DungeonRecord holds
 * both the day's counters and the run, so the methods that grant or spend keys refresh the day
 * first. The remaining methods word rewards and previews for the player.
 */
#include "player/game_state.h"

#include "data/pearls.h"
#include "player/calendar.h"
#include "words/lists.h"

void DungeonRecord::fields(Fields& f)
{
    f("date", date);
    f("keys_used", keys_used, {0, 99});
    f("ad_keys", ad_keys, {0, DUNGEON_AD_KEYS_PER_DAY});
    f("found_keys", found_keys, {0, FAMILIAR_KEYS_PER_DAY});
    f("seen_date", seen_date);
    f("shard_date", shard_date);
}

void Dungeon::settle(Fields const*)
{
    refresh_dungeon();
}

void Dungeon::each_second()
{
    // Announced only when the day has really turned; settle does the same refresh silently.
    if (refresh_dungeon())
        state_.announcer.tell(Change::meta);
}

bool Dungeon::refresh_dungeon()
{
    std::string const today = server_date(state_.clock);
    if (!period_over(state_.clock, data().dungeon.date, std::string{}, today))
        return false;
    DungeonRecord& dungeon = edit().dungeon;
    dungeon.date = today;
    // Only the key counters start again. A run under way goes on, and seen_date and shard_date
    // keep their own days.
    dungeon.keys_used = dungeon.ad_keys = dungeon.found_keys = 0;
    return true;
}

bool Dungeon::dungeon_unlocked() const
{
    return state_.waves->best_wave_ever >= DUNGEON_UNLOCK_WAVE;
}

int Dungeon::daily_dungeon_keys() const
{
    return DUNGEON_KEYS_PER_DAY +
        (state_.well->artifacts_unlocked && state_.well.has_artifact(BoonId::keys) ? ARTIFACT_KEYS : 0);
}

int Dungeon::dungeon_keys_total() const
{
    return daily_dungeon_keys() + data().dungeon.ad_keys + data().dungeon.found_keys;
}

int Dungeon::dungeon_keys_left() const
{
    // The saved count of used keys may go up to 99, beyond the total, so it is held at 0: 4 used
    // out of 3 leaves 0, not -1.
    return std::max(0, dungeon_keys_total() - data().dungeon.keys_used);
}

bool Dungeon::dungeon_ad_key_offered() const
{
    return data().dungeon.ad_keys < DUNGEON_AD_KEYS_PER_DAY && !state_.trial.trial_running();
}

bool Dungeon::grant_dungeon_ad_key()
{
    // Without this, a key granted just after the day turned would be added to the old day's count
    // and wiped by the next refresh.
    refresh_dungeon();
    if (!dungeon_ad_key_offered())
        return false;
    ++edit().dungeon.ad_keys;
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return true;
}

bool Dungeon::grant_familiar_key()
{
    refresh_dungeon();
    // Familiar keys have their own daily limit, apart from the ad keys, and need the dungeon to be
    // unlocked.
    if (!dungeon_unlocked() || data().dungeon.found_keys >= FAMILIAR_KEYS_PER_DAY)
        return false;
    ++edit().dungeon.found_keys;
    state_.announcer.tell(Change::meta);
    return true;
}

int Dungeon::dungeon_base_wave() const
{
    // During a run the stored wave answers, so floor levels and gold stay put even if the main
    // run's best wave changes.
    return dungeon_active() ? data().dungeon.base_wave : std::max(DUNGEON_MIN_BASE, state_.waves->best_wave_run);
}

int Dungeon::dungeon_floor_level(int floor) const
{
    return dungeon_level(dungeon_base_wave(), floor);
}

bool Dungeon::can_start_dungeon() const
{
    return dungeon_unlocked() && !state_.waves.side_run_active() && dungeon_keys_left() > 0;
}

bool Dungeon::start_dungeon()
{
    refresh_dungeon();
    if (!can_start_dungeon())
        return false;
    // Must be read before active is set: from then on dungeon_base_wave returns the stored value,
    // which would still be the previous run's.
    int const base_wave = dungeon_base_wave();
    DungeonRecord& dungeon = edit().dungeon;
    dungeon.active = true;
    dungeon.base_wave = base_wave;
    dungeon.floor = 1;
    dungeon.cleared = 0;
    // Starting costs no key yet. It is charged when the first floor falls, so a run given up
    // before that is free.
    dungeon.key_spent = false;
    state_.tally.start_side_tally(SideRun::dungeon);
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return true;
}

FloorReward Dungeon::clear_dungeon_floor(int floor)
{
    // A repeated call for a floor already cleared, or one that skips ahead, gets an empty reward
    // and changes nothing.
    if (!dungeon_active() || floor != data().dungeon.floor)
        return {};
    refresh_dungeon();
    // exchange returns the old flag, so only the first floor of a run counts a key. With the
    // refresh above, a run begun before the day turned and first won after it uses one of the new
    // day's keys.
    if (!std::exchange(edit().dungeon.key_spent, true))
        ++edit().dungeon.keys_used; // of the day on which the first floor falls

    // Paid while the run is still open, because the floor's level depends on the frozen base wave
    // and the side tally is still collecting.
    FloorReward reward = pay_floor(floor);
    edit().dungeon.cleared = floor;
    state_.tally.tally_floor(floor);
    state_.stats.add(StatId::dungeon_floors, 1);
    state_.save_soon();
    if (floor < DUNGEON_FLOOR_COUNT) {
        ++edit().dungeon.floor;
        return reward;
    }
    reward.finished = true;
    state_.stats.add(StatId::dungeon_clears, 1);
    // end_dungeon runs before tell does, so listeners find the run already closed and receive its
    // result.
    state_.announcer.tell(state_.events.dungeon_finished, end_dungeon());
    return reward;
}

double Dungeon::floor_gold(int floor) const
{
    // Leaves out the purse's gold multiplier; pay_floor and the preview each apply it, so adding
    // it here would count it twice. An artifact value of 0.5 raises the amount by half.
    return gold_per_enemy(dungeon_floor_level(floor)) * dungeon_floor_def(floor).gold_enemies *
        (1 + state_.well.artifact_value(BoonId::keys));
}

bool Dungeon::pays_shard(int floor) const
{
    // The floor must offer a shard, and the last one paid must belong to an earlier day.
    return dungeon_floor_def(floor).shard &&
        period_over(state_.clock, data().dungeon.shard_date, std::string{}, server_date(state_.clock));
}

FloorReward Dungeon::pay_floor(int floor)
{
    FloorReward reward;
    reward.gold = floor_gold(floor) * state_.purse.gold_multiplier();
    state_.purse.add_gold(reward.gold, false);

    if (gives_weapon(dungeon_floor_def(floor))) {
        GearItem const item = state_.gear.new_item(true, dungeon_floor_def(floor).weights);
        if (state_.gear.add_item(item)) {
            reward.items.push_back(item);
        } else {
            // When the bag refuses the weapon, its value goes to the purse at once, at this
            // floor's level. It is kept apart from the floor's own gold so that the reward text
            // can name both.
            reward.sold_gold = sell_value(item, dungeon_floor_level(floor)) * state_.purse.gold_multiplier();
            state_.purse.add_gold(reward.sold_gold, false);
            state_.tally.tally_side(TallyKey::sold_gold, reward.sold_gold);
        }
    }
    if (pays_shard(floor)) {
        // Written together with the payment: pays_shard, which the preview also asks, judges by
        // this date.
        edit().dungeon.shard_date = server_date(state_.clock);
        reward.shards = DUNGEON_DAILY_SHARDS;
        state_.purse.grant_shards(reward.shards);
        state_.tally.tally_side(TallyKey::shards, reward.shards);
    }
    // The reward and the tally take the amount that add_pearls returns, not the constant asked
    // for.
    reward.pearls = state_.well.add_pearls(DUNGEON_FLOOR_PEARLS);
    state_.tally.tally_side(TallyKey::pearls, reward.pearls);
    return reward;
}

bool Dungeon::gives_weapon(DungeonFloor const& floor)
{
    // A floor whose weights are all 0 gives no weapon.
    return std::any_of(floor.weights.begin(), floor.weights.end(), [](int weight) { return weight > 0; });
}

SideRunResult Dungeon::end_dungeon()
{
    DungeonRecord& dungeon = edit().dungeon;
    SideRunResult result;
    // The result is filled before the run's fields are reset below; the other way round, it would
    // report no floors and no key.
    result.tally = state_.tally.take_side_tally();
    result.cleared = dungeon.cleared;
    // A run left early ends here too, with complete false.
    result.complete = dungeon.cleared >= DUNGEON_FLOOR_COUNT;
    result.key_spent = dungeon.key_spent;
    result.level = dungeon.base_wave;
    dungeon.active = dungeon.key_spent = false;
    dungeon.floor = 1;
    dungeon.cleared = 0;
    state_.announcer.tell(Change::upgrades); // the guild's help for the party's health is back
    state_.announcer.tell(Change::meta);
    state_.save_soon();
    return result;
}

std::string Dungeon::dungeon_reward_text(FloorReward const& reward)
{
    std::string text;
    // Parts that are worth nothing are left out, so an empty reward gives an empty text.
    if (reward.gold > 0)
        append_part(text, fill("+%s or", {Amount{reward.gold}}), DOT);
    for (GearItem const& item : reward.items)
        append_part(text, display_name(item).str(), DOT);
    if (reward.sold_gold > 0)
        append_part(text, fill("arme vendue %s or (sac plein)", {Amount{reward.sold_gold}}), DOT);
    if (reward.shards > 0)
        append_part(text, fill("+%d éclat%s d'âme", {reward.shards, plural(reward.shards)}), DOT);
    if (reward.pearls > 0)
        append_part(text, fill("+%d perle%s de lune", {reward.pearls, plural(reward.pearls)}), DOT);
    return text;
}

std::string Dungeon::dungeon_floor_preview(int floor) const
{
    DungeonFloor const& def = dungeon_floor_def(floor);
    std::string text;
    if (def.gold_enemies > 0)
        append_part(text, fill("+%s or", {Amount{floor_gold(floor) * state_.purse.gold_multiplier()}}), DOT);
    if (gives_weapon(def)) {
        // The index of the first weight above 0 is the lowest rarity that can drop: weights of 0,
        // 0, 3, 1 give 2. gives_weapon has made sure that one exists, so the search cannot run off
        // the end.
        auto const least =
            std::find_if(def.weights.begin(), def.weights.end(), [](int weight) { return weight > 0; });
        Text const rarity = rarity_def(static_cast<int>(least - def.weights.begin())).weapon;
        append_part(text, fill("arme %s ou mieux", {rarity}), DOT);
    }
    if (pays_shard(floor))
        append_part(text, fill("+%d éclat (premier donjon complet du jour)", {DUNGEON_DAILY_SHARDS}), DOT);
    if (state_.well->artifacts_unlocked)
        append_part(text, fill("+%d perle%s de lune", {DUNGEON_FLOOR_PEARLS, plural(DUNGEON_FLOOR_PEARLS)}), DOT);
    return text;
}

bool Dungeon::dungeon_notice() const
{
    // Looking at the page silences the notice for the day, even if keys are left.
    return can_start_dungeon() && data().dungeon.seen_date != server_date(state_.clock);
}

void Dungeon::mark_dungeon_seen()
{
    edit().dungeon.seen_date = server_date(state_.clock);
}
