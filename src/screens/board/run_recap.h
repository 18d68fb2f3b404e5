// What players are told when a run beside the main game ends: a line in the journal, and a card with all that it
// brought. The card stays until it is closed; the end of another run takes its place. What a closed week pays is told
// in a line.
#pragma once

#include "base/signal.h"
#include "look/inks.h"
#include "player/tally.h"
#include "screens/raid/end_scene.h"
#include "stage/stage.h"
#include "wire/raid_result.h"

#include <optional>

struct Game;
struct RewardPaid;

struct RecapLine {
    Words label{};
    std::string value{}; // none: the seals of the healing grades
    Ink ink = Ink::text;
};
std::vector<RecapLine> recap_lines(SideRunResult const& result); // none: it brought nothing

// How a raid or duo ended for one of its healers.
struct RaidTally {
    RaidReport report;
    double healing = 0; // her own
    std::string mate{}; // of a duo
    std::optional<double> mate_healing{};
    int pearls = 0;
    Ending ending{};
};
std::vector<RecapLine> raid_lines(RaidTally const& tally);

class RunRecap {
public:
    explicit RunRecap(Game& game);

    void raid_ends(Words title, Words subtitle, RaidTally tally);
    void raid_pays(bool duo, int pearls); // a moment later
    void show(Box& screen);
    bool any() const { return report_.has_value(); }

private:
    void dungeon_ends(SideRunResult const& result);
    void trial_ends(SideRunResult result);
    void trial_pays(RewardPaid const& paid);
    void deck_pays(RewardPaid const& paid);
    void tell_reward(Words const& words);
    void watch_the_week();

    struct Report {
        Words title;
        Words subtitle;
        SideRunResult result{};
        std::optional<RaidTally> raid{}; // instead
    };
    Game& game_;
    std::optional<Report> report_;
    std::vector<Connection> connections_;
    Timer week_watch_;
};
