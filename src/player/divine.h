// The tree of permanent ranks, bought with soul shards. They outlive every run.
#pragma once

#include "player/topic.h"

struct DivineGame {
    static constexpr Life LIFE = Life::game;
    PerId<DivineId, int> divine;

    void fields(Fields& f) { f("divine", divine, {0, MOST_LEVELS}); }
};

class DivineTree : public Topic<DivineGame> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;

    int divine_rank(DivineId id) const { return data().divine[id]; }
    double party_boost(DivineId id) const; // what the ranks of a party node add
    int divine_cost(DivineId id) const;    // shards for the next rank
    int divine_max(DivineId id) const;     // the party nodes rise together, a hundred ranks at a time
    bool is_divine_maxed(DivineId id) const;
    int eternal_ranks_missing() const; // what still closes the last node
    std::string divine_desc(DivineId id) const;

    bool buy_divine(DivineId id);
    int divine_refund() const; // shards paid
    int refund_divine();       // gives them back, and empties the places that they opened
};
