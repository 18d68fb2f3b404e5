// What the statistics drawer tells: who did how much in this wave or since the game was opened, the most first.
#pragma once

#include "combat/meter.h"
#include "look/inks.h"

class Combat;
class Profile;

enum class MeterTable : std::uint8_t { damage, healing, taken, mana };
enum class MeterScope : std::uint8_t { wave, session };

struct MeterRow {
    Source source{}; // of healing; none: a hero's row
    HeroId hero{};   // whose row it is
    Words name{};
    Art icon{}; // none: the hero's face
    Ink ink{};
    double length = 0; // of its bar, beside the longest
    std::string share{};
    std::string amount{};
    std::string more{}; // for whoever asks

    bool is_about(MeterRow const& other) const { return source == other.source && hero == other.hero; }
};

struct MeterFigure {
    std::string value{};
    Text caption{};
    Ink ink{};
};

struct MeterSheet {
    std::vector<MeterFigure> figures{};
    std::vector<MeterRow> rows{};
    std::vector<MeterRow> received{}; // healing, by hero
    double seconds = 0;               // of fighting
};

MeterSheet meter_sheet(Combat const& fight, Profile const& profile, MeterTable table, MeterScope scope);
