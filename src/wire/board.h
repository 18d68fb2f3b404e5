// Boards: how far players are, and what they reached in a day's or a week's run. Best first.
#pragma once

#include "base/fields.h"
#include "data/ids.h"
#include "wire/identity.h"

#include <map>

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

enum class RunStatus : std::uint8_t { none, running, paused, done, count };

// What a player reached in one run of a board's period.
struct Score {
    std::string board; // "trial", "dungeon" or "deck"
    std::string period;
    std::string name;
    ClassId class_id{};
    int healer_level = 1;
    int score = 0;
    int detail = 0; // seconds or turns: fewer are better
    int level = 0;  // of a dungeon
    int format = 0; // of the rules; 0: the board knows only one
    RunStatus status{};

    void fields(Fields& f);
};

struct ScoreAnswer {
    bool improved = false;
    int rank = 0;

    void fields(Fields& f);
};

struct BoardRow { // a board fills what it knows
    int rank = 0;
    std::string name{};
    SpeakerToken token{}; // whose profile it opens
    ClassId class_id{};
    int healer_level = 0;
    AchievementId title{};
    bool me = false;
    int score = 0;
    int detail = 0;
    int level = 0;
    RunStatus status{};
    int ascensions = 0;
    int waves = 0;
    int best_wave = 0;

    void fields(Fields& f);
};

struct Ranking {
    std::vector<BoardRow> top;
    std::optional<BoardRow> me{}; // nothing: not ranked

    void fields(Fields& f);
};

enum class ProgressTab : std::uint8_t { none, general, ascensions, waves, best_wave, count };

struct Board : Ranking {
    std::optional<ClassId> class_id{}; // that all of them play
    int players = 0;
    bool closed = false;                   // its period is over, and no row changes any more
    std::map<ProgressTab, Ranking> tabs{}; // of the progress board, instead of its own rows

    void fields(Fields& f);
    Ranking const& ranking(ProgressTab tab) const; // its own without tabs
};
