// What enemies leave behind.
#include "combat/inner.h"

// Side runs and raids drop nothing, even when sure is set. Elsewhere sure skips the roll, and an
// item that add_item refuses becomes gold, priced by the current wave.
void drop_item(Combat& fight, bool sure)
{
    GameState& player = fight.player;
    if (player.waves.side_run_active() || fight.raid.running)
        return;
    double const chance = DROP_CHANCE * (1 + player.well.artifact_value(BoonId::loot));
    if (!sure && !fight.random.chance(chance))
        return;
    GearItem const item = player.gear.new_item(sure);
    if (player.gear.add_item(item))
        return fight.item_dropped(item);
    double const value = sell_value(item, fight.current_wave);
    player.purse.add_gold(value);
    fight.say("Sac plein : %s vendu %s or.", display_name(item), Amount{value});
}
