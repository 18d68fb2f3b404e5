/*
 * Turns a rank into the short form that the spoken language uses: digits from count_text, then a
 * sign or an ending chosen by language. The podium form and the "of so many players" form both
 * lean on place_word, so a change there shows in all three. The last function stands apart because
 * its endings are feminine.
 */
#include "screens/board/ranks.h"

#include "words/numbers.h"
#include "words/text.h"

std::string place_word(int rank)
{
    std::string const number = count_text(rank);
    switch (spoken_language()) {
    case LanguageId::fr: return number + (rank == 1 ? "er" : "e");
    case LanguageId::es: return number + ".º";
    case LanguageId::pt: return number + "º";
    case LanguageId::de: return number + ".";
    case LanguageId::ru: return "№" + number;
    default: return "#" + number;
    }
}

// Right for 1 to 3 alone: in English whatever isn't 1 or 2 ends in "rd", so 4 would read "4rd".
std::string podium_word(int place)
{
    std::string const number = count_text(place);
    switch (spoken_language()) {
    case LanguageId::en: return number + (place == 1 ? "st" : place == 2 ? "nd" : "rd");
    case LanguageId::ru: return number + "-е";
    default: return place_word(place);
    }
}

// A rank of 0 or less means unranked, and the number of players is then left out.
std::string place_text(int rank, int players)
{
    return rank > 0 ? fill("%s sur %d", {place_word(rank), players}) : Words{"hors classement"}.str();
}

// French 1 gives "1re" here, but "1er" in place_word.
std::string ordinal(int rank)
{
    std::string const number = count_text(rank);
    switch (spoken_language()) {
    case LanguageId::fr: return number + (rank == 1 ? "re" : "e");
    case LanguageId::es: return number + ".ª";
    case LanguageId::pt: return number + "ª";
    case LanguageId::de: return number + ".";
    case LanguageId::ru: return number + "-м";
    default: return number;
    }
}
