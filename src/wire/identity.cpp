#include "wire/identity.h"

#include "base/utf8.h"
#include "words/text.h"

namespace {

constexpr int LEAST_NAME = 3; // letters
constexpr int MOST_NAME = 16;

bool has_name_letters(std::string_view name)
{
    bool ends_well = false;
    for (std::size_t at = 0; at < name.size();) {
        bool const is_first = at == 0;
        char32_t const letter = next_character(name, at);
        ends_well = is_letter_or_digit(letter);
        bool const inside = letter == ' ' || letter == '_' || letter == '-';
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

std::string clean_player_name(std::string_view name)
{
    std::string out{trimmed(name)};
    while (out.find("  ") != std::string::npos)
        replace_all(out, "  ", " ");
    return out;
}

std::string player_name_error(std::string_view name)
{
    std::string const clean = clean_player_name(name);
    int const letters = count_characters(clean);
    if (letters < LEAST_NAME)
        return fill("Au moins %d caractères.", {LEAST_NAME});
    if (letters > MOST_NAME)
        return fill("Au plus %d caractères.", {MOST_NAME});
    if (!has_name_letters(clean))
        return fill("Des lettres et des chiffres ; espaces et tirets à l'intérieur seulement.", {});
    return {};
}
