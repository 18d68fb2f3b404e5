/*
 * Reads, writes, checks and mends UTF-8, and changes case, trims and replaces on top of that.
 * `character_size` decides what is well formed; `next_character` decodes by it and moves a
 * position on, and most loops here are built on this pair. Bad bytes do not stop a reader: each
 * one counts as a single replacement character. No state is kept, and the functions that return
 * views point into the caller's text.
 */
#include "base/utf8.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr std::string_view REPLACEMENT_BYTES = "\xEF\xBF\xBD";

// Bytes inside a character have the form 10xxxxxx, which no first byte has.
bool continues(char byte)
{
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

// The bytes of the character that begins here; 0: none of UTF-8 does.
std::size_t character_size(std::string_view text)
{
    // Beyond the end this gives 0, so a character that is cut off fails the tests below without a
    // read outside the text.
    auto const byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    auto const follows = [&](std::size_t i) { return i < text.size() && continues(text[i]); };
    unsigned const lead = byte(0);
    unsigned const next = byte(1);
    if (lead < 0x80)
        return 1;
    // 0xC0 and 0xC1 are left out: they could only spell ASCII in two bytes, and each character has
    // just one valid form.
    if (lead >= 0xC2 && lead < 0xE0)
        return follows(1) ? 2 : 0;
    if (lead >= 0xE0 && lead < 0xF0) {
        // After 0xE0 a smaller second byte would spell what fits in two bytes; after 0xED a larger
        // one would give the surrogates 0xD800 to 0xDFFF, which are no characters.
        bool const sound = (lead != 0xE0 || next >= 0xA0) && (lead != 0xED || next < 0xA0);
        return sound && follows(1) && follows(2) ? 3 : 0;
    }
    // The same for four bytes: 0xF0 needs a second byte of 0x90 or more to get past 0xFFFF, and
    // 0xF4 one below 0x90 to stay within 0x10FFFF.
    bool const sound = lead >= 0xF0 && lead < 0xF5 && (lead != 0xF0 || next >= 0x90) && (lead != 0xF4 || next < 0x90);
    return sound && follows(1) && follows(2) && follows(3) ? 4 : 0;
}

// Letters whose capitals stand together, as many places before them.
struct Alphabet {
    char32_t capital;
    char32_t small;
    char32_t letters;
};
// The two Latin ranges stop at 0xD6 and 0xDE, so that the signs × and ÷ and the letter ß are never
// changed.
constexpr Alphabet ALPHABETS[] = {
    {'A', 'a', 26}, {0xC0, 0xE0, 23}, {0xD8, 0xF8, 7}, {0x410, 0x430, 32}, {0x400, 0x450, 16},
};

// Where each capital is followed by its small letter: Latin of middle Europe, Cyrillic beyond Russian.
constexpr char32_t PAIRS[][2] = {
    {0x100, 0x12F}, {0x132, 0x137}, {0x139, 0x148}, {0x14A, 0x177}, {0x179, 0x17E}, {0x48A, 0x4BF}, {0x4D0, 0x52F},
};

// `place` is 0 for capitals and 1 for small letters. It counts from the start of the range, not by
// even and odd codes: 0x100 is a capital, but so is 0x139.
bool is_in_pairs(char32_t character, char32_t place)
{
    return std::any_of(std::begin(PAIRS), std::end(PAIRS), [&](auto const& pairs) {
        return character >= pairs[0] && character <= pairs[1] && (character - pairs[0]) % 2 == place;
    });
}

template <class Change>
std::string each_character(std::string_view text, Change change)
{
    std::string out;
    out.reserve(text.size());
    for (std::size_t at = 0; at < text.size();)
        append_character(out, change(next_character(text, at)));
    return out;
}

bool is_space(char32_t character)
{
    return character == ' ' || (character >= '\t' && character <= '\r') || character == 0xA0;
}

} // namespace

// `at` must lie within the text. It moves on by at least one byte, even over a bad one, so loops
// that call this come to an end.
char32_t next_character(std::string_view text, std::size_t& at)
{
    auto const lead = static_cast<unsigned char>(text[at]);
    std::size_t const size = lead < 0x80 ? 1 : character_size(text.substr(at));
    if (size <= 1) {
        ++at;
        return size == 1 ? lead : REPLACEMENT_CHARACTER;
    }

    // The mask keeps the payload of the first byte: 5, 4 or 3 bits for sizes 2, 3 and 4. For E2 82
    // AC that is 2; six bits more make 0x82, and the last six 0x20AC, the euro sign.
    char32_t code = lead & (0xFFu >> (size + 1));
    for (std::size_t i = 1; i < size; ++i)
        code = code << 6 | (static_cast<unsigned char>(text[at + i]) & 0x3Fu);
    at += size;
    return code;
}

// Steps back at least one byte, then on over continuing bytes to the first byte of the character.
// At 0 it stays there.
std::size_t character_before(std::string_view text, std::size_t at)
{
    while (at > 0 && continues(text[--at])) {
    }
    return at;
}

// The first byte tells the length and takes the highest bits; each further byte takes six. So 0xE9
// is written as 0xC0 | 3 and 0x80 | 0x29, which is C3 A9.
void append_character(std::string& out, char32_t character)
{
    auto const byte = [&](char32_t value) { out += static_cast<char>(value); };
    if (character < 0x80)
        return byte(character);
    if (character < 0x800) {
        byte(0xC0 | character >> 6);
    } else {
        if (character < 0x10000) {
            byte(0xE0 | character >> 12);
        } else {
            byte(0xF0 | character >> 18);
            byte(0x80 | (character >> 12 & 0x3F));
        }
        byte(0x80 | (character >> 6 & 0x3F));
    }
    byte(0x80 | (character & 0x3F));
}

bool is_utf8(std::string_view text)
{
    while (!text.empty()) {
        std::size_t const size = character_size(text);
        if (size == 0)
            return false;
        text.remove_prefix(size);
    }
    return true;
}

// Into a new text: within the old one, each change would move all that follows, and strangers send megabytes.
void mend_utf8(std::string& text)
{
    std::string mended;
    // All before `kept` is already in `mended`. For the bytes 61 FF 62, the second one appends "a"
    // and the replacement and sets `kept` to 2; the end then adds "b".
    std::size_t kept = 0;
    for (std::size_t at = 0; at < text.size();) {
        bool const ascii = static_cast<unsigned char>(text[at]) < 0x80;
        std::size_t const size = ascii ? 1 : character_size(std::string_view{text}.substr(at));
        if (size == 0) {
            mended.append(text, kept, at - kept).append(REPLACEMENT_BYTES);
            kept = at + 1;
        }
        at += std::max<std::size_t>(size, 1);
    }
    // Still 0 when nothing was bad: then the text stays untouched and nothing was copied.
    if (kept > 0)
        text = mended.append(text, kept);
}

int count_characters(std::string_view text)
{
    int count = 0;
    for (std::size_t at = 0; at < text.size(); ++count)
        next_character(text, at);
    return count;
}

// Cuts between characters, never within one. A `most` of 0 or less gives an empty view.
std::string_view first_characters(std::string_view text, int most)
{
    std::size_t at = 0;
    for (; most > 0 && at < text.size(); --most)
        next_character(text, at);
    return text.substr(0, at);
}

char32_t to_upper(char32_t character)
{
    for (Alphabet const& its : ALPHABETS)
        if (character >= its.small && character < its.small + its.letters)
            return character - its.small + its.capital;
    // 0x178, the capital of ÿ, lies in the gap between two ranges of pairs, so neither direction
    // finds it there.
    return character == 0xFF ? 0x178 : is_in_pairs(character, 1) ? character - 1 : character; // ÿ stands alone
}

char32_t to_lower(char32_t character)
{
    for (Alphabet const& its : ALPHABETS)
        if (character >= its.capital && character < its.capital + its.letters)
            return character - its.capital + its.small;
    return character == 0x178 ? 0xFF : is_in_pairs(character, 0) ? character + 1 : character;
}

std::string upper_case(std::string_view text)
{
    return each_character(text, to_upper);
}

std::string lower_case(std::string_view text)
{
    return each_character(text, to_lower);
}

std::string capitalized(std::string_view text)
{
    if (text.empty())
        return {};
    std::size_t at = 0;
    std::string out;
    // Only the first character is decoded; the rest is appended byte for byte.
    append_character(out, to_upper(next_character(text, at)));
    return out.append(text.substr(at));
}

std::string_view trimmed(std::string_view text)
{
    std::size_t at = 0;
    while (at < text.size()) {
        std::size_t after = at;
        if (!is_space(next_character(text, after)))
            break;
        at = after;
    }
    text.remove_prefix(at);
    while (!text.empty()) {
        // Reads the last character forwards from its first byte, since a space such as 0xA0 takes
        // two bytes.
        std::size_t const last = character_before(text, text.size());
        at = last;
        if (!is_space(next_character(text, at)))
            break;
        text = text.substr(0, last);
    }
    return text;
}

void replace_all(std::string& text, std::string_view what, std::string_view by)
{
    std::string changed;
    std::size_t kept = 0;
    // The search goes on in the old text behind the last find, so what was put in is never
    // searched: replacing "a" by "aa" ends. `what` must not be empty, as `kept` moves on by its
    // size.
    for (std::size_t at = text.find(what); at != std::string::npos; at = text.find(what, kept)) {
        changed.append(text, kept, at - kept).append(by);
        kept = at + what.size();
    }
    if (kept > 0)
        text = changed.append(text, kept);
}
