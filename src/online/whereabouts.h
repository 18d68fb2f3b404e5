// Where the player is just now: in one place at a time. What may begin from there, what her pause stops and what may
// lie over the fight all follow from it.
#pragma once

#include <cstdint>

class GameState;
class RaidClient;

enum class Whereabouts : std::uint8_t {
    adventure, // her own, from which everything else begins
    dungeon,
    trial,
    way_in, // to a raid or duo: its server is asked, and her own fight goes on
    waiting_room,
    raid, // or duo
};
Whereabouts whereabouts(GameState const& state, RaidClient const* raid); // null: there is no raid server

constexpr bool in_side_run(Whereabouts at)
{
    return at == Whereabouts::dungeon || at == Whereabouts::trial;
}

constexpr bool with_others(Whereabouts at)
{
    return at >= Whereabouts::way_in;
}

constexpr bool in_own_fight(Whereabouts at) // which waits for her; nobody else's does
{
    return at <= Whereabouts::way_in;
}
