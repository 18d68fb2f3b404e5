/*
 * Decides where a line may break by putting no-break spaces in place of ordinary ones, and adjusts
 * small letters. typeset judges a space by what stands on both sides of it and also knows
 * placeholders, because templates are typeset before their numbers are filled in. with_groups_kept
 * goes further and leaves a break only behind the dot between groups; without_last_dot can then
 * trim a line that was broken there.
 */
#include "words/typesetting.h"

#include "base/utf8.h"
#include "words/language.h"

#include <algorithm>

namespace {

constexpr std::string_view HEALTH_UNITS[] = {"PV", "HP", "LP", "ОЗ"};
// In small letters, since bears_number lowers the noun before it compares.
constexpr std::string_view NUMBERED[] = { // what is called by its number, in all languages
    "niveau", "vague",   "jour",   "étage",  "rang",  "partie",  "acte",  "palier", "level", "wave",       "day",
    "floor",  "rank",    "game",   "act",    "tier",  "welle",   "tag",   "ebene",  "akt",   "spielstand", "stufe",
    "nivel",  "oleada",  "día",    "piso",   "rango", "partida", "acto",  "etapa",  "nível", "onda",       "dia",
    "jogo",   "ato",     "grau",   "волна",  "волну", "волны",   "волне", "день",   "этаж",  "этаже",      "акт",
    "акта",   "уровень", "уровня", "уровне", "ранг",  "ранге",   "игра",  "игру",   "игры",  "ступень",    "ступени"};
constexpr std::string_view FLAGS = "-+0123456789."; // between the % of a placeholder and its letter

bool is_digit(char letter)
{
    return letter >= '0' && letter <= '9';
}

bool is_latin_or_cyrillic(char32_t letter)
{
    letter = to_lower(letter);
    // "ё" lies outside the range from "а" to "я" in Unicode.
    return (letter >= 'a' && letter <= 'z') || (letter >= U'а' && letter <= U'я') || letter == U'ё';
}

bool ends_with_number(std::string_view text)
{
    if (text.empty())
        return false;
    if (is_digit(text.back()) || text.back() == '%')
        return true;
    if (text.back() != 's' && text.back() != 'd')
        return false;
    // Steps back over flags and width to the percent sign: in "%-3d" from the 3 to position 0. In
    // "points" it stops at the t, so the final s is no placeholder.
    std::size_t const sign = text.find_last_not_of(FLAGS, text.size() - 2);
    return text.size() > 1 && sign != std::string_view::npos && text[sign] == '%';
}

bool starts_with_health_unit(std::string_view text)
{
    return std::any_of(std::begin(HEALTH_UNITS), std::end(HEALTH_UNITS), [&](std::string_view unit) {
        std::size_t after = unit.size();
        // A letter behind the unit makes it part of a longer word, while a stop or a bracket does
        // not.
        return text.starts_with(unit) && (after == text.size() || !is_latin_or_cyrillic(next_character(text, after)));
    });
}

bool starts_with_percent_sign(std::string_view text) // "%%" and "% de", not "%s"
{
    if (!text.starts_with('%'))
        return false;
    // Finds the conversion letter: for "%.1f" the f, so it is a placeholder; for "% de" the space,
    // so it is a percent sign.
    std::size_t const letter = text.find_first_not_of("-+0123456789.#", 1);
    return letter == std::string_view::npos ||
        std::string_view{"sdfxXeEgGcv"}.find(text[letter]) == std::string_view::npos;
}

bool is_tied(std::string_view before, std::string_view after) // of a space
{
    return before.ends_with("%d/%d") || (before.ends_with("(%d") && after.starts_with("%s)")) ||
        (starts_with_health_unit(after) && ends_with_number(before)) || starts_with_percent_sign(after);
}

} // namespace

std::string typeset(std::string_view text)
{
    std::string out;
    out.reserve(text.size() + 8);
    for (std::size_t at = 0; at < text.size(); ++at) {
        if (text[at] == ' ' && is_tied(text.substr(0, at), text.substr(at + 1)))
            out += NO_BREAK_SPACE;
        else
            out += text[at];
    }
    return out;
}

std::string with_groups_kept(std::string_view text)
{
    constexpr std::string_view GAP = " · ";
    std::string kept;
    // "Druide · niv. 12" can then break just before "niv.".
    while (!text.empty()) {
        bool const ends = text.starts_with(GAP);
        if (ends)
            kept.append(NO_BREAK_SPACE).append("· ");
        else if (text.front() == ' ')
            kept += NO_BREAK_SPACE;
        else
            kept += text.front();
        text.remove_prefix(ends ? GAP.size() : 1);
    }
    return kept;
}

std::string_view without_last_dot(std::string_view line)
{
    // Both forms, with and without with_groups_kept. A line that still has a space behind the dot
    // stays as it is.
    for (std::string_view const end : {"\u00A0·", " ·"})
        if (line.ends_with(end))
            line.remove_suffix(end.size());
    return line;
}

bool bears_number(std::string_view noun)
{
    return std::find(std::begin(NUMBERED), std::end(NUMBERED), lower_case(noun)) != std::end(NUMBERED);
}

std::string within_sentence(std::string_view name)
{
    return spoken_language() == LanguageId::de ? std::string{name} : lower_case(name);
}
