// Texts by character. All texts of the game are UTF-8; a byte that belongs to no character reads as U+FFFD.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

constexpr char32_t REPLACEMENT_CHARACTER = 0xFFFD;

// Walking: while (at < text.size()) draw(next_character(text, at));
char32_t next_character(std::string_view text, std::size_t& at);
std::size_t character_before(std::string_view text, std::size_t at); // where it begins
void append_character(std::string& out, char32_t character);

bool is_utf8(std::string_view text);
void mend_utf8(std::string& text); // each wrong byte becomes a replacement character

int count_characters(std::string_view text);
std::string_view first_characters(std::string_view text, int most);

bool is_letter_or_digit(char32_t character); // of any script

// Latin with its accents and Cyrillic; other scripts stay as they are.
char32_t to_upper(char32_t character);
char32_t to_lower(char32_t character);
std::string upper_case(std::string_view text);
std::string lower_case(std::string_view text);
std::string capitalized(std::string_view text); // the first letter alone

std::string_view trimmed(std::string_view text); // without white space at its ends, also no-break spaces
void replace_all(std::string& text, std::string_view what, std::string_view by);
