// Hints are written for phones: "Touchez", "Camp, en bas". For players with a mouse these phrases are swapped, and
// where the way to the camp lies at the top, hints lead there.
#pragma once

#include "words/language.h"

std::string reworded_for_clicks(std::string text, LanguageId language);
std::string with_way_upwards(std::string text);

bool speaks_of_clicks();    // to somebody with a mouse and a keyboard
void lead_upwards(bool up); // from now on
