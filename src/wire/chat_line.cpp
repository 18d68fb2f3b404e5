#include "wire/chat_line.h"

#include "base/utf8.h"

namespace {

bool is_invisible(char32_t letter) // control characters, and marks by which a line could pretend to be another
{
    return letter < 0x20 || (letter >= 0x200B && letter <= 0x200F) || (letter >= 0x202A && letter <= 0x202E) ||
        letter == 0x2060 || (letter >= 0x2066 && letter <= 0x2069) || letter == 0xFEFF;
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
    return std::string{trimmed(clean)};
}
