// A guild as its members see it: the website writes it, the game keeps and shows it.
#pragma once

#include "wire/identity.h"
#include "wire/raid_result.h"
#include "wire/tickets.h"

constexpr bool leads(GuildRole role)
{
    return role >= GuildRole::vice;
}
constexpr bool may_exclude(GuildRole mine, GuildRole theirs)
{
    return theirs < GuildRole::leader && (leads(mine) || (mine == GuildRole::officer && theirs < GuildRole::officer));
}

struct OwnGuild {
    std::string name;
    std::string leader;
    std::string code; // lets others in
    int members = 0;
    int max_members = 0; // 0: as the rules say
    bool open = true;    // listed for players without a code

    void fields(Fields& f);
};

struct OpenGuild { // that one may join
    int id = 0;
    std::string name;
    std::string leader;
    int members = 0;
    int online = 0;
    int max_members = 0; // 0: as the rules say

    void fields(Fields& f);
};

struct GuildMember {
    int id = 0;
    std::string name;
    GuildRole role = GuildRole::member;
    ClassId class_id{};
    int level = 0;
    bool me = false;
    bool online = false;
    double seen_at = 0; // unix seconds; 0: never
    bool checked_in = false;
    int trained_slot = 0; // whom she trained today

    void fields(Fields& f);
};

struct GuildMe {
    struct Reward {
        std::string day; // whose pot waits

        void fields(Fields& f) { f("day", day); }
    };
    GuildRole role = GuildRole::member;
    bool checked_in = false;
    bool can_check_in = true; // not on the day of joining
    int trained_slot = 0;
    std::vector<Reward> rewards{};

    void fields(Fields& f);
};

struct GuildFighter : RaidFighter {
    int points = 0;
    int next_cost = 0;     // points that his next level takes
    double changed_at = 0; // his class; 0: never

    void fields(Fields& f);
    void train(); // one point
};

struct GuildDay {
    int checkins = 0;
    std::optional<int> full_from{}; // check-ins that raise everybody's pay; missing: all members

    void fields(Fields& f);
};

struct GuildRaid {
    int id = 0;
    int level = 0;
    bool started = false;
    std::vector<std::string> present{}; // names
    std::optional<RaidReport> result{}; // none: it is open
    int blasons = 0;                    // that it paid

    void fields(Fields& f);
};

struct BestRaid {     // of the week
    double share = 0; // of the monster's health
    int level = 1;
    double seconds = 0;
    int rank = 0; // among all guilds; 0: none

    void fields(Fields& f);
};

struct PastRaid {
    struct Healer {
        std::string name;
        double healing = 0;
        SpeakerToken token{};

        void fields(Fields& f);
    };
    int id = 0;
    bool won = false;
    bool held = false;
    double monster_left = 0;
    double seconds = 0;
    int level = 1;
    double finished_at = 0;
    int fighters_alive = 0;
    std::vector<Healer> healers{}; // the best first

    void fields(Fields& f);
};

struct NextRaid {
    int level = 0;
    int base = 0; // of the fighters together

    void fields(Fields& f);
};

struct GuildObjective { // of the week, in waves
    struct Tier {
        int at = 0;
        int shards = 0;
        bool reached = false;
        bool claimed = false;

        void fields(Fields& f);
    };
    struct Leader {
        std::string name;
        int waves = 0;

        void fields(Fields& f);
    };
    int goal = 1;
    int total = 0;
    int mine = 0;
    int blasons = 0; // for the treasury, once reached
    double ends_at = 0;
    std::vector<Tier> tiers{};
    std::vector<Leader> top{};

    void fields(Fields& f);
    int shards_waiting() const; // for the player, who must have taken part
};

struct GuildTreasury {
    int blasons = 0;
    PerId<GuildBuff, double> buffs; // when each ends
    PerId<GuildUpgrade, int> upgrades;

    void fields(Fields& f);
};

struct GuildRules {
    struct Buff {
        int cost = 0;
        double bonus = 0;

        bool operator==(Buff const&) const = default;
        void fields(Fields& f);
    };
    struct Upgrade {
        std::vector<int> costs{}; // of each level
        double step = 0;

        bool operator==(Upgrade const&) const = default;
        void fields(Fields& f);
    };
    int found_cost = 50; // soul shards
    int max_members = 20;
    int checkin_shards = 1;
    int full_bonus_shards = 1;
    double full_share = 0.8;
    int kick_days = 7;
    int class_change_days = 7;
    int buff_hours = 24;
    int buff_max_hours = 72;
    std::vector<double> group{1, 2, 3.5, 5}; // what a raid pays more, by its healers
    PerId<GuildBuff, Buff> buffs;
    PerId<GuildUpgrade, Upgrade> upgrades = [] {
        PerId<GuildUpgrade, Upgrade> usual;
        usual[GuildUpgrade::banner].step = 0.2;
        return usual;
    }();

    void fields(Fields& f);
};

struct GuildState {
    std::optional<OwnGuild> guild;
    GuildMe me;
    std::vector<GuildMember> members;
    std::vector<GuildFighter> fighters;
    GuildDay today;
    std::optional<GuildRaid> raid;
    std::optional<BestRaid> raid_best;
    std::vector<PastRaid> raids;
    NextRaid raid_next;
    std::optional<GuildObjective> objective;
    GuildTreasury treasury;
    GuildRules rules;
    std::vector<OpenGuild> guilds;         // to join, while she is in none
    bool cooling_down = false;             // she left one a short while ago
    std::optional<SignedTicket> chat_pass; // into the guild's channel

    void fields(Fields& f);

    int size() const; // members
    int places() const;
    int online() const;
    int team_level() const;     // of the fighters
    int colossus_level() const; // of the next raid
    GuildFighter const* fighter(int slot) const;
    double buff_bonus(GuildBuff kind) const; // with the banner
};

// What players ask for. The identity travels with most of it, since names change.
struct GuildWish : Identity {
    std::optional<std::string> new_guild{}; // its name
    std::optional<std::string> code{};      // of a guild to join
    std::optional<int> guild{};             // a listed one to join
    std::optional<int> slot{};              // of the fighter to train

    void fields(Fields& f);
};

// What those ask for who may.
struct GuildOrder {
    std::optional<int> member{};
    std::optional<GuildRole> role{};
    std::optional<bool> open{};
    std::optional<GuildBuff> buff{};
    std::optional<GuildUpgrade> upgrade{};
    std::map<int, FighterId> classes{}; // by slot

    void fields(Fields& f);
};

struct GuildEffort { // of one member
    int waves = 0;   // cleared since the last call

    void fields(Fields& f) { f("waves", waves, at_least(0)); }
};

struct PotClaim {
    std::vector<std::string> days{};

    void fields(Fields& f) { f("days", days); }
};

struct GuildPayment {
    int shards = 0;
    int days = 0;
    std::optional<GuildObjective> objective{};

    void fields(Fields& f);
};

// The way into a raid.
struct RaidEntrance {
    std::string url; // of its server
    SignedTicket pass;

    void fields(Fields& f);
};

struct RaidCall : Identity {
    std::vector<int> members{}; // whom to invite

    void fields(Fields& f);
};

struct SignedCall : SignedTicket { // lets the raid server call them
    void fields(Fields& f);
};

inline constexpr int GUILD_NAME_MIN = 3; // letters
inline constexpr int GUILD_NAME_MAX = 20;
inline constexpr int GUILD_CODE_LENGTH = 6;
std::string clean_guild_code(std::string_view typed); // "abc-def" is ABCDEF
