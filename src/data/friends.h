// What players give and show each other outside of a fight.
#pragma once

#include <array>
#include <string_view>

inline constexpr int FRIEND_GIFT_SHARDS = 1;
inline constexpr int FRIEND_GIFT_CAP = 5; // a day, unless the website says otherwise
inline constexpr int FRIENDS_MAX = 50;    // with the requests

// Written ":gg:" in a message. In the order of the picker.
inline constexpr std::array<std::string_view, 12> CHAT_EMOTES{
    "laugh", "cry", "love", "angry", "sleep", "thumbs", "gg", "heal", "skull", "shield", "potion", "colossus"};
