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

std::string new_player_id();
bool is_player_id(std::string_view text);

// What proves that a game speaks for its player.
std::string new_player_secret();
bool is_secret(std::string_view text);

inline constexpr int PLAYER_NAME_MIN = 3; // letters
inline constexpr int PLAYER_NAME_MAX = 16;
std::string clean_player_name(std::string_view name);       // without needless spaces
std::string player_name_error(std::string_view clean_name); // for who chooses it; empty: a good name
