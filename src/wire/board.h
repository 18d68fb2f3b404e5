// How far the players are, best first.
#pragma once

#include "base/fields.h"
#include "data/ids.h"

// What the game tells of its player now and then.
struct Progress {
    std::string name;
    ClassId class_id{};
    int level = 1;
    int ascensions = 0;
    int waves = 0;
    int best_wave = 0;

    void fields(Fields& f);
};

struct ProgressRow : Progress {
    int rank = 0;
    std::string token; // whose profile it opens
    bool me = false;

    void fields(Fields& f);
};

struct ProgressBoard {
    std::vector<ProgressRow> top;
    std::optional<ProgressRow> me; // nothing: not ranked
    int players = 0;

    void fields(Fields& f);
};
