// Hints are written for fingers: "Touchez", "Camp, en bas". For players with a mouse these phrases are swapped.
#pragma once

#include "words/language.h"

std::string reworded_for_clicks(std::string text, LanguageId language);

bool speaks_of_clicks(); // to somebody with a mouse and a keyboard
