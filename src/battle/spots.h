// Gives everybody a spot of his own on the floor. Whoever asks first stands where he wants; the others stand as near
// to it as they can.
#pragma once

#include "battle/ground.h"

struct Lane { // x, from and to
    float from = 0;
    float to = 0;
};

struct Stander { // lengths before the scale of his spot, but for his foot and his plate
    float half_foot = 24;
    float reach = 0;    // to each side, while wings and tails move
    Size body{67, 102}; // as painted
    Rect plate{};       // what is written around his feet
    bool is_hero = true;
};

class Spots {
public:
    explicit Spots(Ground const& ground) : ground_{ground} {}

    Point take(Point wanted, Lane lane, Stander const& who = {}); // the wanted one when there is no room at all
    void keep(Point feet, Stander const& who);                    // he stands there already

private:
    enum class Covers { nobody, own_side, everybody }; // whose plates a body may stand before
    struct Search {
        Point wanted;
        Lane lane;
        Stander who;
        Size gap{};
        Covers covers{};
        Point best{};
        float cost = NOTHING; // of the best

        static constexpr float NOTHING = 1e9f;
        bool found() const { return cost < NOTHING; }
    };
    struct Standing {
        Point feet;
        Rect body;
        Rect plate;
        bool is_hero;
    };
    Standing standing(Point feet, Stander const& who) const;
    bool is_cut(Point feet, float reach) const;
    static bool hides(Standing const& a, Standing const& b, Covers covers); // either the other
    bool is_crowded(Standing const& here, Search const& search) const;
    bool stands(Point feet, Search const& search) const;
    void consider(Point feet, Search& search) const;
    void look(Search& search) const;
    void look_near(Search& search) const;
    void look_everywhere(Search& search) const;

    Ground const& ground_;
    std::vector<Standing> taken_;
};

float move_cost(Point way); // a step up or down counts more than one to the side
