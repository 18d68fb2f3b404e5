/*
 * Decides where the player is, asking the raid client first: while it connects, waits or fights,
 * the mode of her own run is not looked at; otherwise that mode decides.
 */
#include "online/whereabouts.h"

#include "online/raid_client.h"

Whereabouts whereabouts(GameState const& state, RaidClient const* raid)
{
    switch (raid ? raid->state() : RaidClient::State::away) {
    case RaidClient::State::connecting: return Whereabouts::way_in;
    case RaidClient::State::waiting: return Whereabouts::waiting_room;
    case RaidClient::State::fighting: return Whereabouts::raid;
    case RaidClient::State::away: break;
    }
    switch (state.waves.run_mode()) {
    case RunMode::challenge: return Whereabouts::trial;
    case RunMode::dungeon: return Whereabouts::dungeon;
    default: return Whereabouts::adventure;
    }
}
