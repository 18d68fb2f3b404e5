// The places of the camp: where they lie in its painting, and what they hold.
#pragma once

#include "screens/pages.h"
#include "stage/shapes.h"

#include <span>

struct CampPlace {
    Place id{};
    Text name{};
    Text hint{}; // where no pages are named in its stead
    Point at{};  // the middle of its pill, as shares of the painting
};
std::span<CampPlace const> camp_places();

Text place_name(Place place); // of the guild, too

Page const* first_page(Place place); // null: nothing to see there yet
