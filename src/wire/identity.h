// Who asks, as most requests to the website tell it: the name may have changed since the last one.
#pragma once

#include "base/fields.h"
#include "data/ids.h"

struct Identity {
    std::string name{};
    ClassId class_id{};
    int level = 1;

    void fields(Fields& f);
};

std::string clean_player_name(std::string_view name);       // without needless spaces
std::string player_name_error(std::string_view clean_name); // for who chooses it; empty: a good name
