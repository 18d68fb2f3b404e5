// Small faces in what players write: ":gg:" is drawn as a picture among the letters.
#pragma once

#include <string>
#include <string_view>

class Fonts;

void learn_emotes(Fonts& fonts);
std::string with_emotes(std::string_view written); // for the screen alone
bool only_emotes(std::string_view text);           // of a text with emotes: nothing else is in it
