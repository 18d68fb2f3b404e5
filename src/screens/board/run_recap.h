// What players are told when a run beside the main game ends: a line in the journal, and a card with all that it
// brought. The card stays until it is closed; the end of another run takes its place. What a closed week pays is told
// in a line.
#pragma once

#include "base/signal.h"
#include "look/inks.h"
#include "player/tally.h"
#include "stage/stage.h"

#include <optional>

struct Game;
struct RewardPaid;

struct RecapLine {
    Text label{};
    std::string value{}; // none: the seals of the healing grades
    Ink ink = Ink::text;
};
std::vector<RecapLine> recap_lines(SideRunResult const& result); // none: it brought nothing

class RunRecap {
public:
    explicit RunRecap(Game& game);

    void show(Box& screen);

private:
    void dungeon_ends(SideRunResult const& result);
    void trial_ends(SideRunResult result);
    void trial_pays(RewardPaid const& paid);
    void deck_pays(RewardPaid const& paid);
    void tell_reward(Words const& words);
    void watch_the_week();
    void queue_score(SideRunResult const& result);

    struct Report {
        Words title;
        Words subtitle;
        SideRunResult result;
    };
    Game& game_;
    std::optional<Report> report_;
    std::vector<Connection> connections_;
    Timer week_watch_;
};
