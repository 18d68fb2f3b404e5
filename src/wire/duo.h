// The duo of the day, as the website tells it to each of its players.
#pragma once

#include "data/duo.h"
#include "wire/tickets.h"

struct DuoCall { // an invitation that is still open, hers or a friend's
    int duo = 0;
    std::string name{}; // of the other one

    void fields(Fields& f);
};

struct DuoLoots { // runs that pay
    int max = DUO_LOOTS_PER_DAY;
    int taken = 0;
    std::vector<SpeakerToken> with{}; // friends: each of them counts once a day

    void fields(Fields& f);
};

struct DuoStreak {
    int days = 0;
    bool played_today = false;
    bool at_risk = false; // a missed day can still be bought back
    int price = 0;        // pearls

    void fields(Fields& f);
};

struct DuoBest { // of today
    double seconds = 0;
    std::string name{}; // of the friend

    void fields(Fields& f);
};

struct DuoDue { // waits to be paid
    int count = 0;
    int shards = 0;

    void fields(Fields& f);
};

struct DuoFighter {
    FighterId id{};

    void fields(Fields& f) { f("class", id); }
};

struct DuoBond { // of two friends: it grows with each run that they held
    int points = 0;
    int level = 0;

    void fields(Fields& f);
};

struct DuoState {
    DuoRuleId rule{};
    int level = DUO_FIGHTER_LEVEL;
    std::vector<DuoFighter> fighters;
    DuoLoots loots;
    std::vector<DuoCall> invites;
    std::optional<DuoCall> hosting;
    DuoStreak streak;
    int pearls = DUO_PEARLS;
    double pearl_seconds = DUO_PEARL_SECONDS;
    std::optional<DuoBest> best;
    std::optional<DuoDue> due;

    void fields(Fields& f);
};

// What players ask for, and the answers

struct DuoWish {
    SpeakerToken token{};         // of a friend to invite
    std::optional<int> duo{};     // a friend's room to join
    std::optional<bool> pearls{}; // to be paid what is due: the well is open

    void fields(Fields& f);
};

struct DuoPass : SignedTicket { // lets the raid server call the friend
    void fields(Fields& f);
};

struct DuoEntrance {
    std::string url{};
    SignedTicket pass{};
    std::optional<DuoPass> invitation{}; // for whoever invites
    std::optional<DuoPass> recall{};     // for whoever accepts: her friend may have left meanwhile

    void fields(Fields& f);
};

struct DuoPayment {
    int pearls = 0;
    int shards = 0;

    void fields(Fields& f);
};

struct DuoRow {
    int rank = 0;
    std::vector<std::string> names{};
    std::vector<ClassId> classes{};
    double seconds = 0;
    int stage = 1;
    bool me = false;

    void fields(Fields& f);
};

struct DuoBoard {
    std::vector<DuoRow> top{};
    int pairs = 0; // that played today

    void fields(Fields& f);
};
