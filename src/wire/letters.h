// Letters of the game's team to its players, and what they bring.
#pragma once

#include "base/fields.h"

// Below 0 it takes away.
struct LetterGift {
    int levels = 0;
    int waves = 0;
    int ascensions = 0;
    int shards = 0;
    int pearls = 0;

    void fields(Fields& f);
    bool operator==(LetterGift const&) const = default;
};

struct TeamLetter {
    int id = 0;
    double sent_at = 0; // unix seconds
    LetterGift gift{};
    std::string note{};
    Json texts = Json::object(); // {"title_fr": "Merci !", "body_fr": ...}

    void fields(Fields& f);
};

struct LettersWish {
    bool pearls = true; // older games know none: such gifts wait for a newer one

    void fields(Fields& f) { f("pearls", pearls); }
};

struct TeamLetters {
    std::vector<TeamLetter> letters{};

    void fields(Fields& f) { f("letters", letters); }
};
