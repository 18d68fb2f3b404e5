// The places of the camp: where they lie in its painting, and what they hold.
#pragma once

#include "screens/pages.h"
#include "stage/shapes.h"

#include <span>

struct CampPlace {
    Place id{};
    Text name{};
    Text hint{}; // none: the names of its pages
    struct Spot {
        Point at{};  // the middle of its pill, as shares of the painting
        Rect zone{}; // what can be touched of it in the painting
    };
    Spot spot{};
    Spot wide{}; // in the wide painting
    float widest_hint = 236;
};
std::span<CampPlace const> camp_places();

Text place_name(Place place);              // of the guild, too
std::string_view widget_name(Place place); // of its pill, where lessons point at it
Words place_hint(CampPlace const& place);
std::vector<Page const*> pages_of(Place place); // its tabs
