// Widgets that others look for on the screen, to stand beside them or off them.
#pragma once

#include <string_view>

namespace landmark {

inline constexpr std::string_view ARENA = "arena";
inline constexpr std::string_view ENEMY_CAST = "enemy_cast";
inline constexpr std::string_view ENRAGE_CLOCK = "enrage_clock";
inline constexpr std::string_view FALLEN = "fallen"; // how many heroes are
inline constexpr std::string_view MAIL_SQUARE = "mail_square";
inline constexpr std::string_view EXPLAINED = "explained"; // a spell or the familiar, over the arena's top
inline constexpr std::string_view LESSON = "lesson";
inline constexpr std::string_view STATS = "stats"; // the drawer with the fight's figures
inline constexpr std::string_view TOAST = "toast";
inline constexpr std::string_view CHAT_WINDOW = "chat_window";
inline constexpr std::string_view CHAT_LINES = "chat_lines";
inline constexpr std::string_view CAMP_STRIP = "camp_strip";
inline constexpr std::string_view SHEET_BAR = "sheet_bar";
inline constexpr std::string_view DECK_BAR = "deck_bar"; // between the card run's floor and its cross
inline constexpr std::string_view PAGE_LIST = "page_list";
inline constexpr std::string_view POPUP = "popup";
inline constexpr std::string_view CURTAIN = "curtain"; // over a whole page: lessons wait behind it
inline constexpr std::string_view NEXT_LIFE = "next_life";
inline constexpr std::string_view DIVINE_TREE = "divine_tree";

} // namespace landmark
