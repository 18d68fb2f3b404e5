// Three arrangements of talents, rules, relics, weapons and party for each healer class, to be put back at once.
#pragma once

#include "data/gambits.h"
#include "data/heroes.h"
#include "player/topic.h"

inline constexpr int BUILD_SLOTS = 3;
inline constexpr int BUILD_NAME_MAX = 18; // letters

struct Build {
    bool saved = false; // an empty place has nothing else
    std::string name;
    SpecId spec{};
    IdList<TalentId> talents;
    std::vector<GambitRule> gambits;
    PerId<RelicSlot, RelicId> relics;
    PerId<HeroId, int> weapons;
    std::array<HeroId, PARTY_SLOTS> slots{};
    PerId<HeroId, PartyRow> rows;

    void fields(Fields& f);
};

struct BuildsGame {
    static constexpr Life LIFE = Life::game;
    PerId<ClassId, std::array<Build, BUILD_SLOTS>> builds;

    void fields(Fields& f);
};

// How many of each kind were refused when a build was put back.
struct BuildReport {
    int talents = 0;
    int weapons = 0;
    int relics = 0;
    int heroes = 0;
};

class Builds : public Topic<BuildsGame> {
public:
    using Topic::Topic;

    std::span<Build const, BUILD_SLOTS> build_slots() const; // of the class being played
    bool builds_available() const;
    bool save_build(int slot); // keeps the name
    void rename_build(int slot, std::string const& name);
    BuildReport load_build(int slot);
    std::string build_summary(Build const& build) const; // one line

private:
    int place_party(Build const& build); // how many heroes are missing
};
