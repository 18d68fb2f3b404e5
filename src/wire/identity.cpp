/*
 * Makes and checks what tells one player from another: a random id, a secret and the name she
 * chooses. Makers and checkers go in pairs, so a change of length or alphabet concerns both.
 * player_name_error() judges the cleaned name, first by length, then by its letters.
 */
#include "wire/identity.h"

#include "base/digests.h"
#include "base/secure_random.h"
#include "base/utf8.h"
#include "words/text.h"

namespace {

constexpr std::size_t SECRET_BYTES = 32;

bool has_name_letters(std::string_view name)
{
    bool ends_well = false;
    for (std::size_t at = 0; at < name.size();) {
        bool const is_first = at == 0;
        char32_t const letter = next_character(name, at);
        ends_well = is_letter_or_digit(letter);
        bool const inside = letter == ' ' || letter == '_' || letter == '-';
        // "-Al" fails here at its first letter, while "Al-" runs through and fails by ends_well.
        if (!ends_well && (is_first || !inside))
            return false;
    }
    return ends_well;
}

} // namespace

void Identity::fields(Fields& f)
{
    f("player_name", name);
    f("healer_class", class_id);
    f("healer_level", level, at_least(1));
}

PlayerId new_player_id() // a random identifier in the usual form of 8, 4, 4, 4 and 12 digits
{
    std::string bytes = secure_bytes(16);
    // Byte 6 opens the third group: 0xA7 becomes 0x47, so the group starts with the 4 of a random
    // UUID.
    bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);
    bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
    std::string id = to_hex(bytes);
    // Each place counts the dashes put in before it, so the order matters: 8, then 8 + 1 + 4 = 13.
    for (std::size_t at : {8u, 13u, 18u, 23u})
        id.insert(at, 1, '-');
    return {std::move(id)};
}

// It goes into the head of each request: nothing but its own digits may get there.
bool is_player_id(PlayerId const& id)
{
    return id.text.size() == 36 && id.text.find_first_not_of("0123456789abcdefABCDEF-") == std::string_view::npos;
}

std::string new_player_secret()
{
    return to_hex(secure_bytes(SECRET_BYTES));
}

bool is_secret(std::string_view text)
{
    return text.size() == 2 * SECRET_BYTES && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

std::string clean_player_name(std::string_view name)
{
    std::string out{trimmed(name)};
    // One pass may leave pairs: four spaces become two, then one.
    while (out.find("  ") != std::string::npos)
        replace_all(out, "  ", " ");
    return out;
}

std::string player_name_error(std::string_view name)
{
    std::string const clean = clean_player_name(name);
    int const letters = count_characters(clean);
    if (letters < PLAYER_NAME_MIN)
        return fill("Au moins %d caractères.", {PLAYER_NAME_MIN});
    if (letters > PLAYER_NAME_MAX)
        return fill("Au plus %d caractères.", {PLAYER_NAME_MAX});
    if (!has_name_letters(clean))
        return fill("Des lettres et des chiffres ; espaces et tirets à l'intérieur seulement.", {});
    return {};
}
