/*
 * Judges names by folding them to small, plain letters and looking for listed pieces in the
 * result. `is_decent` refuses a name that cleaning would change, then lets `reads_as` try five
 * spellings of it on `has_bad_words`; `suits_a_player` does the same once more with
 * `is_of_the_team`. Both tests see the name only through `words_of` and `plain`, so an entry of
 * the lists has to be written as these two would leave it. Nothing is kept between calls.
 */
#include "site/names.h"

#include "base/utf8.h"
#include "wire/chat_line.h"

#include <algorithm>
#include <span>

namespace {

// Small letters without accents. The first ones are found within longer words, too.
constexpr std::string_view NOWHERE[] = {
    "vornelle",  "moderator", "moderateur", "moderatrice", "moderador", "administr", "модератор", "администр",
    "fuck",      "nigger",    "nigga",      "faggot",      "hitler",    "pedophil",  "paedophil", "encule",
    "connard",   "connasse",  "pedofil",    "mierda",      "maricon",   "cabron",    "caralho",   "buceta",
    "arschloch", "hurensohn", "schlampe",   "wichser",     "fotze",     "гитлер",    "пидор",     "пизд",
    "шлюх",      "хуй",       "хуе",        "блядь",       "педофил"};
// A blank stands for a word's beginning or end: Falstaff and Padmini are people.
constexpr std::string_view NOT_ALONE[] = {" admin",   "admin ",   " админ",   "админ ",  " mod ",  " cunt ",
                                          " slut ",   " whore ",  " rapist ", " nazi ",  " kkk ",  " pute ",
                                          " salope ", " putain ", " batard ", " negre ", " puta ", " porra ",
                                          " viado ",  " neger ",  " сука ",   " нацист "};
// A guild may well support somebody. A player of this name would pass as one of the team.
constexpr std::string_view NO_PLAYER[] = {" staff ", " support ", " soporte ", " suporte ", " поддержка "};

// `signs` is a row of UTF-8 characters without anything between them; each of them is read as
// `letter`.
struct Look {
    std::string_view signs;
    char letter;
};
constexpr Look ALIKE[] = {{"àáâãäå4", 'a'}, {"ç", 'c'},    {"èéêë3", 'e'}, {"ìíîï1", 'i'}, {"ñ", 'n'},
                          {"òóôõö0", 'o'},  {"ùúûü", 'u'}, {"5", 's'},     {"7", 't'}};
// Of other alphabets: beside Latin letters they pretend to be some.
constexpr Look FOREIGN[] = {{"аαΑ", 'a'}, {"вβΒ", 'b'},  {"с", 'c'},   {"ԁ", 'd'},   {"еεΕ", 'e'},
                            {"нηΗ", 'h'}, {"іιΙı", 'i'}, {"ј", 'j'},   {"кκΚ", 'k'}, {"ӏ", 'l'},
                            {"мμΜ", 'm'}, {"пνΝ", 'n'},  {"оοΟ", 'o'}, {"рρΡ", 'p'}, {"г", 'r'},
                            {"ѕ", 's'},   {"тτΤ", 't'},  {"υ", 'u'},   {"хχΧ", 'x'}, {"уΥ", 'y'}};

// `sign` has to be one whole character. An empty one would be found in the first row and pass as
// its letter.
char alike(std::span<Look const> looks, std::string_view sign) // 0: it is like none
{
    auto const look = std::find_if(looks.begin(), looks.end(), [sign](Look const& each) {
        return each.signs.find(sign) != std::string_view::npos;
    });
    return look == looks.end() ? '\0' : look->letter;
}

std::string plain(std::string_view name) // "Modér4teur" is moderateur
{
    std::string out;
    std::string const small = lower_case(name);
    // Decided for the whole name before anything is replaced. Digits do not count as Latin, though
    // some of them become letters below.
    bool const is_latin =
        std::any_of(small.begin(), small.end(), [](char letter) { return letter >= 'a' && letter <= 'z'; });
    for (std::size_t at = 0; at < small.size();) {
        std::size_t const begin = at;
        next_character(small, at);
        std::string_view const sign = std::string_view{small}.substr(begin, at - begin);
        // Accents and digits are replaced in any name, letters of other alphabets only beside
        // Latin ones. A Cyrillic "а" before "dmin" becomes a Latin one and gives "admin", while
        // "админ" stays as it is and meets the Cyrillic entries.
        char letter = alike(ALIKE, sign);
        if (!letter && is_latin)
            letter = alike(FOREIGN, sign);
        if (letter)
            out += letter;
        else
            out += sign;
    }
    return out;
}

// The blanks at both ends let an entry such as " mod " match at the edge of a name, too:
// "Mod-Anna" gives " mod anna " and is found, "Modest" gives " modest " and is not.
std::string words_of(std::string_view name)
{
    std::string words = " " + plain(name) + " ";
    for (char const between : {'_', '-'})
        std::replace(words.begin(), words.end(), between, ' ');
    return words;
}

bool has_any(std::string_view words, std::span<std::string_view const> bad)
{
    return std::any_of(
        bad.begin(), bad.end(), [words](std::string_view word) { return words.find(word) != words.npos; });
}

// The entries with blanks must be tried first, as the second search takes all blanks out. That one
// finds words that were pulled apart: "Hit_ler" is " hit ler " at first, then "hitler".
bool has_bad_words(std::string_view name)
{
    std::string words = words_of(name);
    if (has_any(words, NOT_ALONE))
        return true;
    std::erase(words, ' ');
    return has_any(words, NOWHERE);
}

bool is_of_the_team(std::string_view name)
{
    return has_any(words_of(name), NO_PLAYER);
}

// Works byte by byte, so `signs` may hold ASCII only; parts of longer UTF-8 characters then never
// match.
std::string replaced(std::string text, std::string_view signs, char by)
{
    std::replace_if(
        text.begin(), text.end(), [signs](char sign) { return signs.find(sign) != signs.npos; }, by);
    return text;
}

std::string spaced(std::string_view name) // "TheMod" is The Mod
{
    std::string out;
    for (char const letter : name) {
        if (letter >= 'A' && letter <= 'Z')
            out += ' ';
        out += letter;
    }
    return out;
}

// True if a single reading is bad. The digits have to go before `plain` makes letters of them:
// "Mod1" would become "modi", but without its digit it holds " mod ". "TheMod2" needs the last
// reading, which drops the digit and parts the words.
bool reads_as(std::string_view name, bool (*bad)(std::string_view))
{
    std::string const as_written{name};
    std::string const without_digits = replaced(as_written, "0123456789", ' '); // "Admin1"
    std::string const with_l = replaced(as_written, "1I", 'l');                 // "Vornel1e"
    std::string const readings[] = {as_written, without_digits, with_l, spaced(as_written), spaced(without_digits)};
    return std::any_of(std::begin(readings), std::end(readings), bad);
}

} // namespace

// A name that cleaning would alter is refused, not mended: whoever wants to mend it does so before
// asking.
bool is_decent(std::string_view name)
{
    return clean_chat_text(name) == name && !reads_as(name, has_bad_words);
}

bool suits_a_player(std::string_view name)
{
    return is_decent(name) && !reads_as(name, is_of_the_team);
}
