// The card run: a party climbs floor by floor, with a deck of healing cards. All of it is one record; the rules of
// this room change it in place, and whoever plays saves it after every move.
#pragma once

#include "base/fields.h"
#include "base/random.h"
#include "data/deck.h"

#include <string>
#include <vector>

enum class DeckPhase : std::uint8_t { none, talisman, map, fight, rest, treasure, event, reward, over, count };
enum class DeckPlace : std::uint8_t { none, fountain, altar, count }; // what an event room holds

struct HeldCard {
    DeckCardId id{};
    bool up = false;

    void fields(Fields& f);
};

struct MapRoom {
    DeckRoom kind{};
    int col = 0;           // 0 to 2, from the left
    std::vector<int> next; // rooms of the floor above

    void fields(Fields& f);
};
using DeckMap = std::vector<std::vector<MapRoom>>; // by floors

struct DeckHero {
    struct Turn { // gone at the next turn
        bool stasis = false;
        int dodge = 0;
        double reflect = 0;
    };

    HeroId id{};
    int index = 0;
    bool alive = true;
    double hp = 0;
    double max_hp = 0;
    double dps = 0;
    double shield = 0;
    int poison = 0;       // turns
    int hot = 0;          // turns
    double hot_power = 0; // of the full health, each turn
    double hp_turn = 0;   // before the enemies last acted
    double glyph = 0;     // percent
    double lifeblade = 0;
    Turn now;

    bool is_healer() const { return id == HeroId::healer; }
    double ratio() const { return hp / std::max(1.0, max_hp); }
    void fields(Fields& f);
};

struct EnemyIntent {
    DeckIntent kind{};
    double value = 0;
    int target = -1; // a hero

    void fields(Fields& f);
};

struct DeckEnemy {
    EnemyId name{};
    double hp = 0;
    double max_hp = 0;
    double hit = 0;
    double shield = 0;
    int rage = 0;
    bool stunned = false;
    double mark_value = 0; // percent, for this turn
    double acid = 0;       // percent, for the fight
    bool boss = false;
    bool elite = false;
    EnemyIntent intent;

    void fields(Fields& f);
};

struct DeckFight {
    struct Turn { // gone at the next turn
        double party_mult = 1;
        bool invuln = false;
        int oath = -1; // whose wounds the healer shares
        double oath_share = 0;
        double guard = 0;
        int link = -1; // whose wounds the healthiest companion shares
        double link_share = 0;
        bool web = false;
        double lifeblade_all = 0;
        bool dragon = false;
    };

    DeckRoom kind{}; // none: there is no fight
    std::vector<DeckEnemy> enemies;
    std::vector<HeldCard> hand;
    std::vector<HeldCard> draw; // from its end
    std::vector<HeldCard> discard;
    std::vector<HeldCard> exhaust;
    int energy = 0;
    int turn = 0;
    double rise = 0; // percent of health with which the next companion to fall stands again
    Turn now;

    void fields(Fields& f);
};

struct DeckScore {
    int floors = 0;
    int turns = 0;
    int act = 1;

    void fields(Fields& f);
};

struct DeckRun {
    int week = -1;
    Random dice{1};
    ClassId healer_class{};
    int act = 1;
    int floor = -1;    // before the first room
    int node = -1;     // before the first room
    DeckPhase phase{}; // none: there is no run
    int turns = 0;
    int kills = 0;
    DeckMap map;
    std::vector<DeckHero> heroes; // the healer first
    std::vector<HeldCard> deck;
    DeckFight fight; // of a lost run: its last
    std::vector<DeckCardId> offer;
    DeckScore result; // of a run that is over
    TalismanId talisman{};
    std::vector<TalismanId> talismans; // on offer
    DeckPlace event{};
    bool act_won = false; // a boss fell, and his treasure waits

    bool exists() const { return phase != DeckPhase::none; }
    bool active() const { return exists() && phase != DeckPhase::over; }
    void fields(Fields& f); // what nobody can go on with reads as no run
};

namespace deck {

DeckRun new_run(int week, std::uint32_t seed, ClassId healer_class);
DeckScore score(DeckRun const& run); // what the week's board counts: a floor once its fight is won
int act_of(int floors);
int floor_of(int floors);

// The way
MapRoom const* room(DeckRun const& run, int floor, int node); // null: there is none
MapRoom const* current_room(DeckRun const& run);
std::vector<int> available_rooms(DeckRun const& run);
bool enter_room(DeckRun& run, int node);
void next_act(DeckRun& run);

// Talismans. Moves that the phase does not allow change nothing and answer false, here and below.
std::string talisman_text(Talisman const& talisman);
double talisman_value(DeckRun const& run, TalismanId id); // 0: another one was taken
bool take_talisman(DeckRun& run, int index);

// Rooms without a fight
bool rest_heal(DeckRun& run);
bool rest_upgrade(DeckRun& run, int card);
bool event_choice(DeckRun& run, int card = -1); // the altar burns it; -1 passes

} // namespace deck
