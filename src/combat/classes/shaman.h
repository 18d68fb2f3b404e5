// The shaman raises totems that act by themselves, one of each element, and raises them again while she can pay.
#pragma once

#include "combat/rules.h"

struct Totem {
    Element element{};
    double left = 0;  // seconds
    double clock = 0; // toward its next pulse
};

struct Totems : List<Totem, ID_COUNT<Element> - 1> { // in the order in which they were raised
    double left(Element element) const;              // 0: not standing
    Totem* find(Element element);
};

struct Shaman {
    Totems totems;
    double trance_time = 0;
};

struct StandingTotem {
    int healer = 0; // seat
    int unit = -1;  // place of her own unit
    Element element{};
    double left = 0;
};

namespace shaman {

extern ClassRules const RULES;

// Stages
void stone(Hit& hit);
void wind_edge(Blow& blow);

// Shares of what several classes add to
double party_damage(Seat const& seat);
double party_haste(Seat const& seat);
double cooldown_rate(Seat const& seat);
double enemy_pace(Combat const& fight);

List<StandingTotem, 112> standing_totems(Combat const& fight); // seats in order, each with her elements in order

} // namespace shaman
