#include "screens/chat/emotes.h"

#include "base/utf8.h"
#include "data/friends.h"
#include "stage/fonts.h"

namespace {

constexpr char32_t FIRST = 0xE100; // of letters that no script uses

} // namespace

void learn_emotes(Fonts& fonts)
{
    char32_t letter = FIRST;
    for (std::string_view emote : CHAT_EMOTES)
        fonts.picture(letter++, {emote, "emotes"});
}

std::string with_emotes(std::string text)
{
    char32_t letter = FIRST;
    for (std::string_view emote : CHAT_EMOTES) {
        std::string face;
        append_character(face, letter++);
        replace_all(text, ":" + std::string{emote} + ":", face);
    }
    return text;
}

bool only_emotes(std::string_view text)
{
    bool any = false;
    for (std::size_t at = 0; at < text.size();) {
        char32_t const letter = next_character(text, at);
        bool const emote = letter >= FIRST && letter < FIRST + CHAT_EMOTES.size();
        if (!emote && letter != ' ')
            return false;
        any |= emote;
    }
    return any;
}
