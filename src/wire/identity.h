// Who a player is: to the website, and to others.
#pragma once

#include "base/fields.h"
#include "data/ids.h"

// Known to her own game, to the website and to the raid server; other players never see it.
struct PlayerId {
    std::string text{};

    bool empty() const { return text.empty(); }
    bool operator==(PlayerId const&) const = default;
    bool operator<(PlayerId const& other) const { return text < other.text; } // browsers' std::string has no <=>
};
PlayerId new_player_id();
bool is_player_id(PlayerId const& id);

// What proves that a game speaks for its player.
std::string new_player_secret();
bool is_secret(std::string_view text);

// How other players know her: it tells nothing, and is the same on the website and on every server.
struct SpeakerToken {
    std::string text{};

    bool empty() const { return text.empty(); }
    bool operator==(SpeakerToken const&) const = default;
    bool operator<(SpeakerToken const& other) const { return text < other.text; }
};

// Who asks, as most requests to the website tell it: the name may have changed since the last one.
struct Identity {
    std::string name{};
    ClassId class_id{};
    int level = 1;

    void fields(Fields& f);
};

inline constexpr int PLAYER_NAME_MIN = 3; // letters
inline constexpr int PLAYER_NAME_MAX = 16;
std::string clean_player_name(std::string_view name);       // without needless spaces
std::string player_name_error(std::string_view clean_name); // for who chooses it; empty: a good name
