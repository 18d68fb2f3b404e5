#include "screens/chat/emotes.h"

#include "base/utf8.h"
#include "data/friends.h"
#include "stage/fonts.h"

namespace {

constexpr char32_t FIRST = 0xE100; // of letters that no script uses

// What phones write, by the picture that comes nearest: no font of the game has them.
constexpr std::u32string_view SMILEYS[CHAT_EMOTES.size()] = {
    U"😀😁😂😃😄😅😆😇😉😊😋😎😏😛😜😝🙂🙃🤣🤪🤭😹",
    U"😢😭😥😓😔😕😞😟😩😫😰😱🙁☹🥺😿💔",
    U"❤♥😍😘🥰🤩😻💕💖💗💓💞💙💚💛💜🧡🖤🤍",
    U"😠😡😤🤬👿😒🙄",
    U"😴😪🥱💤",
    U"👍👌👏👋💪🙏🙌✌🤝",
    U"🎉🥳🏆🔥⭐🎊",
    U"✨🩹💊",
    U"💀☠👻👎",
    U"🛡",
    U"🧪🍺🍷🍻",
    U"👹👺🗿👊",
};

bool has_no_letter(char32_t sign) // pictures, and what only joins or colours them
{
    return sign == 0x200D || sign == 0xFE0F || (sign >= 0x1F000 && sign <= 0x1FAFF);
}

} // namespace

void learn_emotes(Fonts& fonts)
{
    char32_t letter = FIRST;
    for (std::string_view emote : CHAT_EMOTES)
        fonts.picture(letter++, {emote, "emotes"});
}

std::string with_emotes(std::string written)
{
    std::string text;
    for (std::size_t at = 0; at < written.size();) {
        char32_t const sign = next_character(written, at);
        auto const* const like =
            std::find_if(std::begin(SMILEYS), std::end(SMILEYS), [sign](std::u32string_view signs) {
                return signs.find(sign) != std::u32string_view::npos;
            });
        if (like != std::end(SMILEYS))
            append_character(text, FIRST + static_cast<char32_t>(like - std::begin(SMILEYS)));
        else if (!has_no_letter(sign))
            append_character(text, sign);
    }
    if (text.empty() && !written.empty())
        text = "…";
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
