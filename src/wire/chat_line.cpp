/*
 * Names what a chat line carries and cleans text: it is taken apart into characters, the invisible
 * ones are dropped, and the rest is joined again and trimmed.
 */
#include "wire/chat_line.h"

#include "base/utf8.h"

namespace {

struct Signs {
    char32_t first;
    char32_t last;
};

// Control characters, marks by which a line could pretend to be another, and letters that draw nothing
constexpr Signs INVISIBLE[] = {{0x0, 0x1F},       {0x7F, 0x9F},     {0xAD, 0xAD},     {0x61C, 0x61C},
                               {0x115F, 0x1160},  {0x180E, 0x180E}, {0x200B, 0x200F}, {0x2028, 0x202E},
                               {0x2060, 0x206F},  {0x3164, 0x3164}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0},
                               {0xE0000, 0xE007F}};

// Both ends of a range belong to it: 0x200B and 0x200F are invisible, 0x2010 is not. Line breaks
// fall into the first range, so they vanish without leaving a space.
bool is_invisible(char32_t letter)
{
    return std::any_of(std::begin(INVISIBLE), std::end(INVISIBLE), [letter](Signs const& signs) {
        return letter >= signs.first && letter <= signs.last;
    });
}

} // namespace

void ChatLine::fields(Fields& f)
{
    f("player", player);
    f("name", name);
    f("class", class_id);
    f("text", text);
    f("at", at);
    f("channel", channel);
}

std::string clean_chat_text(std::string_view text)
{
    std::string clean;
    for (std::size_t at = 0; at < text.size();)
        if (char32_t const letter = next_character(text, at); !is_invisible(letter))
            append_character(clean, letter);
    // Trimmed last, since dropping a mark at the edge can lay bare a space behind it.
    return std::string{trimmed(clean)};
}
