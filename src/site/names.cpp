#include "site/names.h"

#include "base/utf8.h"
#include "wire/chat_line.h"

#include <algorithm>

namespace {

// Small letters without accents. The first ones are found within longer words, too.
constexpr std::string_view NOWHERE[] = {
    "vornelle",  "moderator", "moderateur", "moderatrice", "moderador", "administr", "модератор", "администр",
    "fuck",      "nigger",    "nigga",      "faggot",      "hitler",    "pedophil",  "paedophil", "encule",
    "connard",   "connasse",  "pedofil",    "mierda",      "maricon",   "cabron",    "caralho",   "buceta",
    "arschloch", "hurensohn", "schlampe",   "wichser",     "fotze",     "гитлер",    "пидор",     "пизд",
    "шлюх",      "хуй",       "хуе",        "блядь",       "педофил"};
constexpr std::string_view NOT_ALONE[] = {"admin", "mod",   "cunt",   "slut",   "whore",  "rapist", "nazi",
                                          "kkk",   "pute",  "salope", "putain", "batard", "negre",  "puta",
                                          "porra", "viado", "neger",  "админ",  "сука",   "нацист"};

struct Look {
    std::string_view signs;
    char letter;
};
constexpr Look ALIKE[] = {{"àáâãäå4", 'a'}, {"ç", 'c'},    {"èéêë3", 'e'}, {"ìíîï1", 'i'}, {"ñ", 'n'},
                          {"òóôõö0", 'o'},  {"ùúûü", 'u'}, {"5", 's'},     {"7", 't'}};

std::string plain(std::string_view name) // "Modér4teur" is moderateur
{
    std::string out;
    std::string const small = lower_case(name);
    for (std::size_t at = 0; at < small.size();) {
        std::size_t const begin = at;
        next_character(small, at);
        std::string_view const sign = std::string_view{small}.substr(begin, at - begin);
        auto const look = std::find_if(std::begin(ALIKE), std::end(ALIKE), [sign](Look const& each) {
            return each.signs.find(sign) != std::string_view::npos;
        });
        look == std::end(ALIKE) ? out += sign : out += look->letter;
    }
    return out;
}

} // namespace

bool is_decent(std::string_view name)
{
    if (clean_chat_text(name) != name)
        return false;
    std::string words = " " + plain(name) + " ";
    for (char const between : {'_', '-'})
        std::replace(words.begin(), words.end(), between, ' ');
    for (std::string_view const word : NOT_ALONE)
        if (words.find(" " + std::string{word} + " ") != std::string::npos)
            return false;
    std::erase(words, ' ');
    return std::none_of(std::begin(NOWHERE), std::end(NOWHERE), [&words](std::string_view word) {
        return words.find(word) != std::string::npos;
    });
}
