// The language that the game speaks. Every text is written in French; here it finds its words in the player's
// language, is reworded for the mouse where there is no finger, and gets its no-break spaces.
// One language serves the whole program. Only the thread that draws may ask.
#pragma once

#include "base/id.h"

#include <string>
#include <string_view>
#include <unordered_map>

enum class LanguageId : std::uint8_t { none, en, fr, es, pt, de, ru, count }; // as the player chooses among them

std::string_view own_name(LanguageId language); // "Deutsch": never translated

inline constexpr std::string_view NO_BREAK_SPACE = "\u00A0";
inline constexpr std::string_view ELITE_SUFFIX = " d'élite"; // an elite enemy is called by its name and this

// French sources with their translations. Placeholders are filled after the translation.
using Catalogue = std::unordered_map<std::string, std::string>;
Catalogue read_catalogue(std::string_view json); // empty when the text is damaged

// What `words` lacks is said in English, what both lack in French.
void speak(LanguageId language, Catalogue words = {}, Catalogue english = {});
void speak_of_clicks(bool clicks); // hints tell mouse players to click; else everybody is told to tap
LanguageId spoken_language();      // French until told otherwise

// The finished text for a French source. Use it at once: it stays valid until the language changes, and while a few
// thousand other texts are asked for.
std::string_view translate(std::string_view french);

// What templates need besides their words.
std::string_view plural(double count);                            // "s" or nothing, for the placeholder behind a noun
std::string_view agree(std::string_view ending);                  // the feminine "e", where adjectives have one
std::string colon(std::string_view left, std::string_view right); // "Quêtes : 3"
