/*
 * Swaps phrases in hints by tables, without parsing any grammar. reworded_for_clicks first hides
 * the phrases in which a touch word means something else, then runs through the language's table
 * from top to bottom, then puts the hidden ones back. with_way_upwards is a separate step with one
 * table for all languages. It has to come first, because its German phrases begin with "Tippe",
 * which the other step turns into "Klicke".
 */
#include "words/clicks.h"

#include "base/utf8.h"

#include <algorithm>
#include <span>

namespace {

// Longer phrases stand before the shorter ones that they contain: each works on what the one before has left.
struct Phrase {
    // Matched by its exact bytes, so capitals, accents and a trailing space count. "Touchez "
    // turns "Touchez le camp" into "Cliquez sur le camp"; "Touchez", further down, is left with
    // "Touchez." and makes it "Cliquez."
    std::string_view phone;
    std::string_view computer;
};

// clang-format off
constexpr Phrase FRENCH[] = {
    {"Gardez le doigt appuyé sur",     "Faites un clic droit sur"},
    {"gardez le doigt appuyé sur",     "faites un clic droit sur"},
    {"Gardez le doigt sur",            "Faites un clic droit sur"},
    {"Touchez-la encore",              "Cliquez encore dessus"},
    {"Touchez-le ",                    "Cliquez dessus "},
    {"Touchez-en une autre",           "Cliquez sur une autre"},
    {"Touchez-en un ",                 "Cliquez sur l'un d'eux "},
    {"Touchez encore le",              "Cliquez encore sur le"},
    {"touchez encore pour",            "cliquez encore pour"},
    {"Touchez pour",                   "Cliquez pour"},
    {"Touchez « Inviter » sur un ami", "Cliquez sur « Inviter » à côté d'un ami"},
    {"Touchez ",                       "Cliquez sur "},
    {"touchez ",                       "cliquez sur "},
    {"Touchez",                        "Cliquez"},
    {"touchez",                        "cliquez"},
    {"Glissez-le",                     "Faites-le glisser"},
    {"Glissez",                        "Faites glisser"},
    {"glissez-la",                     "faites-la glisser"},
    {"ce téléphone",                   "cet ordinateur"},
    {"Le téléphone",                   "L'ordinateur"},
    {"le téléphone",                   "l'ordinateur"},
};
constexpr Phrase ENGLISH[] = {
    {"Press and hold",            "Right-click"},
    {"press and hold",            "right-click"},
    {"Tap",                       "Click"},
    {"tap",                       "click"},
    {"Swipe left or right",       "Drag left or right"},
    {"phone",                     "computer"},
};
// "Tócalos" has to precede "Tócalo", which would otherwise make "Haz clic en éls" of it: words
// with an accent are also replaced inside longer ones.
constexpr Phrase SPANISH[] = {
    {"Mantén presionado un hechizo", "Haz clic derecho en un hechizo"},
    {"mantén presionado un hechizo", "haz clic derecho en un hechizo"},
    {"Tócalos",                      "Haz clic en ellos"},
    {"Tócalo",                       "Haz clic en él"},
    {"tócalo",                       "haz clic en él"},
    {"Toca",                         "Haz clic en"},
    {"toca",                         "haz clic en"},
    {"Desliza",                      "Arrastra"},
    {"teléfono",                     "dispositivo"}, // "equipo" is what heroes wear
};
constexpr Phrase PORTUGUESE[] = {
    {"Mantenha o dedo pressionado em", "Clique com o botão direito em"},
    {"mantenha o dedo pressionado em", "clique com o botão direito em"},
    {"Toque",                          "Clique"},
    {"toque",                          "clique"},
    {"Deslize",                        "Arraste"},
    {"deslize",                        "arraste"},
    {"celular",                        "computador"},
};
// "antippen" needs its own row, since "tippe" is matched as a whole word and does not reach into
// it.
constexpr Phrase GERMAN[] = {
    {"Halte einen Zauber gedrückt",  "Klicke einen Zauber mit der rechten Maustaste an"},
    {"Tippe",                        "Klicke"},
    {"tippe",                        "klicke"},
    {"antippen",                     "anklicken"},
    {"Wische",                       "Ziehe"},
    {"dieses Handys auf: Geht es",   "dieses Computers auf: Geht er"},
    {"Dein Handy",                   "Dein Computer"},
    {"dein Handy",                   "dein Computer"},
};
// There is no row for a tap: "Нажмите" serves for both. The word for the phone is also replaced in
// front of a case ending, "телефона" becoming "компьютера", because a Cyrillic phrase is no plain
// word.
constexpr Phrase RUSSIAN[] = {
    {"Удерживайте палец на заклинании", "Нажмите правой кнопкой на заклинание"},
    {"удерживайте палец на заклинании", "нажмите правой кнопкой на заклинание"},
    {"Проведите влево или вправо",      "Потяните мышью влево или вправо"},
    {"Телефон",                         "Компьютер"},
    {"телефон",                         "компьютер"},
};

// The way to these places, in all languages.
constexpr Phrase UPWARDS[] = {
    {"Camp, en bas",                 "Camp, en haut"},
    {"Défis, en bas",                "Défis, en haut"},
    {"Guilde, en bas",               "Guilde, en haut"},
    {"Aventure, en bas",             "Aventure, en haut"},
    {"Camp, at the bottom",          "Camp, at the top"},
    {"Challenges, at the bottom",    "Challenges, at the top"},
    {"Guild, at the bottom",         "Guild, at the top"},
    {"Adventure, at the bottom",     "Adventure, at the top"},
    {"Campamento, abajo",            "Campamento, arriba"},
    {"Desafíos, abajo",              "Desafíos, arriba"},
    {"Gremio, abajo",                "Gremio, arriba"},
    {"Aventura, abajo",              "Aventura, arriba"},
    {"Acampamento, embaixo",         "Acampamento, em cima"},
    {"Desafios, embaixo",            "Desafios, em cima"},
    {"Guilda, embaixo",              "Guilda, em cima"},
    {"Aventura, embaixo",            "Aventura, em cima"},
    {"Tippe unten auf „Lager“",      "Tippe oben auf „Lager“"},
    {"Tippe unten auf „Challenges“", "Tippe oben auf „Challenges“"},
    {"Tippe unten auf „Gilde“",      "Tippe oben auf „Gilde“"},
    {"Tippe unten auf „Abenteuer“",  "Tippe oben auf „Abenteuer“"},
    {"Нажмите внизу «Лагерь»",       "Нажмите вверху «Лагерь»"},
    {"Нажмите внизу «Вызовы»",       "Нажмите вверху «Вызовы»"},
    {"Нажмите внизу «Гильдия»",      "Нажмите вверху «Гильдия»"},
    {"Нажмите внизу «Приключение»",  "Нажмите вверху «Приключение»"},
};

// Here a touch word means something else.
constexpr std::string_view FRENCH_KEPT[] = {"vous touchez la participation"};
// Without these, "lo que toca" would end as "lo que haz clic en".
constexpr std::string_view SPANISH_KEPT[] = {"lo que toca", "toca su música", "toca el cuerno"};
constexpr std::string_view GERMAN_KEPT[] = {"tippe ihn ein"};
// clang-format on

struct Rules {
    std::span<Phrase const> phrases{};
    std::span<std::string_view const> kept{};
};

// A language without a table gets empty spans, so its text passes unchanged. The spans view
// constants, so a Rules may be copied and kept freely.
Rules rules_of(LanguageId language)
{
    switch (language) {
    case LanguageId::en: return {ENGLISH};
    case LanguageId::fr: return {FRENCH, FRENCH_KEPT};
    case LanguageId::es: return {SPANISH, SPANISH_KEPT};
    case LanguageId::pt: return {PORTUGUESE};
    case LanguageId::de: return {GERMAN, GERMAN_KEPT};
    case LanguageId::ru: return {RUSSIAN};
    default: return {};
    }
}

std::string mark(std::size_t number) // stands for a kept phrase meanwhile
{
    // The control characters at both ends keep the number apart from digits around it, and no
    // phrase in the tables holds one, so no replacement can touch a mark.
    return '\x01' + std::to_string(number) + '\x01';
}

bool is_word_part(char32_t character)
{
    return character == '_' || is_letter_or_digit(character);
}

// Decides how a phrase is searched for: ASCII letters alone make it a whole word for replace_word;
// a space, an accent or a Cyrillic letter sends it to replace_all, which looks inside words too.
bool is_plain_word(std::string_view text)
{
    return std::all_of(text.begin(), text.end(), [](char letter) {
        return (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
    });
}

// The neighbours are decoded as whole UTF-8 characters, because a single byte of an accented
// letter would not show that it is a letter.
bool stands_alone(std::string_view text, std::size_t at, std::size_t size)
{
    std::size_t before = character_before(text, at);
    std::size_t after = at + size;
    return (at == 0 || !is_word_part(next_character(text, before))) &&
        (after == text.size() || !is_word_part(next_character(text, after)));
}

void replace_word(std::string& text, Phrase const& phrase) // "tap", but not within "tape"
{
    for (std::size_t at = text.find(phrase.phone); at != std::string::npos;) {
        bool const swap = stands_alone(text, at, phrase.phone.size());
        if (swap)
            text.replace(at, phrase.phone.size(), phrase.computer);
        // Goes on behind what now stands there, so a replacement is not searched again. In "tap
        // the tape" the first word becomes "click", the search resumes at 5, finds "tap" at 10,
        // leaves it and resumes at 13.
        at = text.find(phrase.phone, at + (swap ? phrase.computer : phrase.phone).size());
    }
}

} // namespace

std::string with_way_upwards(std::string text)
{
    // None of the phrases contains another or arises from a replacement, so their order is free.
    for (Phrase const& phrase : UPWARDS)
        replace_all(text, phrase.phone, phrase.computer);
    return text;
}

std::string reworded_for_clicks(std::string text, LanguageId language)
{
    Rules const rules = rules_of(language);
    for (std::size_t i = 0; i < rules.kept.size(); ++i)
        replace_all(text, rules.kept[i], mark(i));
    for (Phrase const& phrase : rules.phrases) {
        if (is_plain_word(phrase.phone))
            replace_word(text, phrase);
        else
            replace_all(text, phrase.phone, phrase.computer);
    }
    // Has to come last: a kept phrase put back earlier would be reworded after all.
    for (std::size_t i = 0; i < rules.kept.size(); ++i)
        replace_all(text, mark(i), rules.kept[i]);
    return text;
}
