// Where something waits: the dots on tabs, on the navigation and in the camp, with the reasons told there.
#pragma once

#include "screens/pages.h"

#include <array>

Notice page_notice(Game const& game, Page const& page);
Notice tab_notice(Game const& game, Page const& page); // also what is only told beside its page

struct PlaceNotice {
    Notice notice{};
    Page const* page = nullptr; // that of the first reason
};
PlaceNotice place_notice(Game const& game, Place place);

using PlaceNotices = std::array<PlaceNotice, static_cast<std::size_t>(Place::count)>;

PlaceNotices place_notices(Game const& game); // in the camp, where beginners are told of one place at a time
Notice camp_notice(Game const& game);         // of all its places
