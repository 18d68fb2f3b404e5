// Gives everybody a spot of his own on the floor. Whoever asks first stands where he wants; the others stand as near
// to it as they can.
#pragma once

#include "battle/ground.h"

struct Lane { // x, from and to
    float from = 0;
    float to = 0;
};

class Spots {
public:
    explicit Spots(Ground const& ground) : ground_{ground} {}

    // The wanted one when there is no room at all. `plate`: what is written around his feet.
    Point take(Point wanted, Lane lane, float half_foot, Rect const& plate = {});
    void keep(Point feet, Rect const& plate); // of who stands there already

private:
    enum class Covers { nothing, plates, everything }; // what a body may stand before
    struct Search {
        Point wanted;
        Lane lane;
        float half_foot = 0;
        Rect plate{};
        Size gap{};
        Covers covers{};
        Point best{};
        float cost = NOTHING; // of the best

        static constexpr float NOTHING = 1e9f;
        bool found() const { return cost < NOTHING; }
    };
    struct Taken {
        Point feet;
        Rect plate;
    };
    Rect body(Point feet) const;
    bool hides(Taken const& taken, Point feet, Search const& search) const;
    bool is_crowded(Point feet, Search const& search) const;
    bool stands(Point feet, Search const& search) const;
    void consider(Point feet, Search& search) const;
    void look(Search& search) const;
    void look_near(Search& search) const;
    void look_everywhere(Search& search) const;

    Ground const& ground_;
    std::vector<Taken> taken_;
};

float move_cost(Point way); // a step up or down counts more than one to the side
