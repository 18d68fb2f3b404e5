/*
 * Matches the pictographs in chat text to the game's emote pictures through one table, whose row i
 * belongs to CHAT_EMOTES[i]. learn_emotes gives the fonts a picture for each sign, with_emotes
 * turns a written line into one for display, and only_emotes tests such a line. Each row needs at
 * least one sign, as its first one replaces the emote's name.
 */
#include "screens/chat/emotes.h"

#include "base/pictographs.h"
#include "base/utf8.h"
#include "data/friends.h"
#include "stage/fonts.h"

namespace {

// What phones write, by the picture that comes nearest. The first one also stands for the picture's name.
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

bool is_emote(char32_t sign)
{
    return std::any_of(std::begin(SMILEYS), std::end(SMILEYS), [sign](std::u32string_view signs) {
        return signs.find(sign) != std::u32string_view::npos;
    });
}

} // namespace

void learn_emotes(Fonts& fonts)
{
    for (std::size_t i = 0; i < CHAT_EMOTES.size(); ++i)
        for (char32_t const sign : SMILEYS[i])
            fonts.picture(sign, {CHAT_EMOTES[i], "emotes"});
}

std::string with_emotes(std::string_view written)
{
    std::string text;
    for (std::size_t at = 0; at < written.size();)
        if (char32_t const sign = next_character(written, at); is_emote(sign) || !is_pictograph(sign))
            append_character(text, sign);
    // A line made up of unknown pictographs would vanish, so it becomes an ellipsis; an empty one
    // stays empty.
    if (text.empty() && !written.empty())
        text = "…";
    for (std::size_t i = 0; i < CHAT_EMOTES.size(); ++i) {
        std::string face;
        append_character(face, SMILEYS[i].front());
        replace_all(text, ":" + std::string{CHAT_EMOTES[i]} + ":", face);
    }
    return text;
}

bool only_emotes(std::string_view text)
{
    bool any = false;
    for (std::size_t at = 0; at < text.size();) {
        char32_t const sign = next_character(text, at);
        if (!is_emote(sign) && sign != ' ')
            return false;
        // Spaces pass but don't count, so a text of spaces alone gives false, as does an empty
        // one.
        any |= sign != ' ';
    }
    return any;
}
