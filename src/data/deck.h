// The card run: its cards, talismans and bosses, and every number of its rules.
#pragma once

#include "data/table.h"

enum class DeckTarget { none, ally, enemy };

struct DeckCard {
    struct Special {                 // what only some cards have
        int cost_up = -1;            // of an upgraded one; -1: the same
        int blood = 0;               // percent of the healer's health, paid for playing it
        bool exhaust = false;        // played once in a fight
        bool lasting = false;        // a mark for the whole fight
        std::string_view fallback{}; // when its picture is missing
    };

    DeckCardId id{};
    Text name{};
    int tier = 0;
    int cost = 0; // energy
    DeckTarget target{};
    DeckCardKind kind{};
    int value = 0; // what it means depends on the kind
    int value_up = 0;
    std::string_view icon{}; // a spell's, or one of the run's own: "rd_potion"
    Text desc{};             // takes the value if it has one
    Special special{};
};

// Every class may find the first cards; four belong to each class.
inline constexpr std::size_t RD_NEUTRAL_CARDS = 20;
inline constexpr std::size_t RD_CLASS_CARDS = 4;

constexpr ClassId deck_card_class(DeckCardId id) // none: everybody's
{
    if (index_of(id) <= RD_NEUTRAL_CARDS)
        return ClassId::none;
    return static_cast<ClassId>((index_of(id) - RD_NEUTRAL_CARDS - 1) / RD_CLASS_CARDS + 1);
}
static_assert(deck_card_class(DeckCardId::judgement) == ClassId::none);
static_assert(deck_card_class(DeckCardId::p_flash) == ClassId::priest);
static_assert(deck_card_class(DeckCardId::dr_form) == ClassId::dragon);

struct Talisman {
    TalismanId id{};
    Text name{};
    int value = 0;
    std::string_view icon{};
    Text desc{}; // takes the value
};

std::span<DeckCard const> deck_cards();
DeckCard const* find_deck_card(DeckCardId id);
std::span<DeckCard const> class_deck_cards(ClassId id); // her four, the starter first
std::span<Talisman const> talismans();
Talisman const* find_talisman(TalismanId id);
Text deck_room_name(DeckRoom room);
Text deck_intent_name(DeckIntent intent);

// The run and its turns
inline constexpr int RD_FLOORS = 13; // of an act
inline constexpr int RD_ENERGY = 3;
inline constexpr int RD_HAND = 5;
inline constexpr int RD_ACT_STEP = 7;

// How far a fight lies. An act begins below the boss of the one before.
constexpr int deck_depth(int act, int floor)
{
    return ((act > 1 ? act : 1) - 1) * RD_ACT_STEP + (floor > 0 ? floor : 0);
}
static_assert(deck_depth(2, 0) == 7 && deck_depth(1, 12) == 12);

// The party: the healer and these four
inline constexpr std::array RD_PARTY{HeroId::warrior, HeroId::archer, HeroId::mage, HeroId::rogue};
inline constexpr double RD_HP_SCALE = 2;
inline constexpr double RD_BLOW = 3; // a blow, in seconds of the hero's damage
inline constexpr double RD_ACT_HP_BONUS = 0.2;
inline constexpr double RD_ACT_DPS_BONUS = 0.15;
inline constexpr double RD_REST_HEAL = 0.3;

// Enemies
inline constexpr std::size_t RD_FIRST_BOSSES = 3; // of deck_bosses(): the first act draws from these
inline constexpr double RD_ENEMY_HP = 110;
inline constexpr double RD_ENEMY_HIT = 26;
inline constexpr double RD_FLOOR_HP_GROWTH = 0.14;
inline constexpr double RD_FLOOR_HIT_GROWTH = 0.21;
inline constexpr double RD_ELITE_HP = 2.5;
inline constexpr double RD_ELITE_HIT = 1.6;
inline constexpr double RD_BOSS_HP = 4;
inline constexpr double RD_BOSS_HIT = 1.3;
inline constexpr int RD_MAX_ENEMIES = 4;
inline constexpr double RD_RAGE_STEP = 0.25;
inline constexpr double RD_GUARD_RATIO = 0.2;
inline constexpr double RD_POISON_RATIO = 0.08;
inline constexpr int RD_POISON_TURNS = 3;
inline constexpr double RD_HEALER_TARGET = 0.25; // chance that a blow aims at the healer

// What some cards do beside their value: bloom and rallies in percent
inline constexpr int RD_HOT_TURNS = 3;
inline constexpr double RD_BLOOM_HOT = 10;
inline constexpr double RD_ANTHEM_RALLY = 50;
inline constexpr double RD_RANDOM_RALLY = 100;
inline constexpr double RD_ARSENAL_RALLY = 50;
inline constexpr double RD_GLYPH_RATIO = 0.4;
inline constexpr double RD_DRAGON_GUARD = 0.5;

// The deck and what it finds. Weights are those of the tiers.
inline constexpr std::array RD_STARTER{DeckCardId::heal,   DeckCardId::heal, DeckCardId::heal, DeckCardId::shield,
                                       DeckCardId::shield, DeckCardId::wave, DeckCardId::wave, DeckCardId::rally};
inline constexpr int RD_STARTER_COPIES = 2; // of the class's own starter
inline constexpr std::array<double, 3> RD_TIER_WEIGHTS{60, 30, 10};
inline constexpr std::array<double, 3> RD_TREASURE_WEIGHTS{0, 55, 45};
inline constexpr std::size_t RD_TALISMAN_OFFER = 3;
