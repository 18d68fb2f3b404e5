// How long ago something was: "il y a 5 min". Languages turn the whole sentence, so whoever tells it has each of its
// forms.
#pragma once

#include "words/text.h"

struct AgoTexts {
    Text now{}; // less than a minute
    Text minutes{};
    Text hours{};
    Text days{};
    Text yesterday{}; // none: as any day
};

std::string ago_text(AgoTexts const& texts, double then, double now); // both in Unix seconds; empty: it never was
