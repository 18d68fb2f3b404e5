// The fight of one room. Players' orders go in; a snapshot ten times a second comes out, and at last the result.
#pragma once

#include "combat/raid_events.h"
#include "player/game_state.h"
#include "wire/room_messages.h"

class Fight {
public:
    struct Healer {
        SpeakerToken token;
        std::string name;
        GameState const* numbers = nullptr;
        IdSet<SpellId> spells{}; // all that she may cast
    };

    // `nobody` serves all fights: in a raid it gains and counts nothing.
    Fight(GameState& nobody, RaidConfig const& config, std::vector<Healer> const& healers, std::uint64_t seed);

    void join(Healer const& healer); // when the fight has begun

    void order(int seat, std::string_view action, RaidOrder const& order);
    Signal<int, std::string const&> refused; // an order of this seat, perhaps only when its time came: why

    // The next snapshot, when it is time for one; none is written while nobody looks.
    std::string pass(double seconds, bool somebody_looks);
    std::string snapshot(); // with all that has happened since the last one

    std::optional<RaidReport> const& result() const { return result_; } // nothing while the fight goes on

private:
    int sit(Healer const& healer);
    RaidReport report_of(RaidResult const& result) const;

    Combat fight_;
    RaidEvents events_{fight_};
    std::optional<RaidReport> result_;
    std::vector<Connection> connections_;
    double since_snapshot_ = 0;
    int snapshots_ = 0;
};
