// What the player copied elsewhere, for buttons that paste it into a field.
#pragma once

#include "words/text.h"

#include <string>

class Stage;

// Trimmed. Empty: there is nothing. Browsers hide it from pages: the player is asked for it.
std::string pasted_words(Stage const& stage, Text question);
