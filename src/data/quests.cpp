/*
 * Defines the daily quests, the weekly contracts and the events that can strike during a wave.
 * Quests and contracts share one table, cut in two by DAILY_QUESTS, so that find_quest serves
 * both. A date or a week number becomes a text, the text becomes a seed, and the seed draws
 * distinct quests from the right part of the table. No progress is kept here; only ids are handed
 * out.
 */
#include "data/quests.h"

#include "base/hash.h"
#include "base/random.h"

#include <vector>

namespace {

using Q = QuestId;
using S = StatId;
using E = FightEvent;

constexpr Reward GOLD{RewardKind::gold, DAILY_GOLD_WAVES};
constexpr Reward SHARD{RewardKind::shards, 1};
constexpr Reward CONTRACT{RewardKind::shards, CONTRACT_SHARDS};

// clang-format off
constexpr std::array QUESTS{
    Quest{Q::healing,      "Soigner %s PV",                       S::healing,         6000, GOLD},
    Quest{Q::interrupts,   "Interrompre %s incantations",         S::interrupts,         4, SHARD},
    Quest{Q::waves,        "Franchir %s vagues",                  S::waves_cleared,     12, GOLD},
    Quest{Q::casts,        "Lancer %s sorts",                     S::casts,             30, GOLD},
    Quest{Q::kills,        "Vaincre %s ennemis",                  S::kills,             40, GOLD},
    Quest{Q::loot,         "Ramasser %s armes",                   S::loot,               3, GOLD},
    Quest{Q::crits,        "Réussir %s soins critiques",          S::crits,              8, GOLD},
    Quest{Q::taps,         "Donner %s petits soins",              S::taps,              25, GOLD},

    Quest{Q::w_dungeon,    "Terminer %s fois le donjon du jour",  S::dungeon_clears,     5, CONTRACT},
    Quest{Q::w_interrupts, "Interrompre %s incantations",         S::interrupts,       120, CONTRACT},
    Quest{Q::w_signatures, "Tenir %s coups signature de boss",    S::signatures_held,   10, CONTRACT},
    Quest{Q::w_grades,     "Obtenir %s notes de soin A ou S",     S::top_grades,         6, CONTRACT},
    Quest{Q::w_rescues,    "Sauver %s héros de justesse",         S::rescues,           40, CONTRACT},
    Quest{Q::w_bombs,      "Désamorcer %s bombes",                S::bombs_defused,     20, CONTRACT},
    Quest{Q::w_curses,     "Purifier %s malédictions",            S::curses_cleansed,   20, CONTRACT},
    Quest{Q::w_waves,      "Franchir %s vagues",                  S::waves_cleared,    250, CONTRACT},
    Quest{Q::w_fusions,    "Fusionner %s armes",                  S::fusions,            8, CONTRACT},
};

// Miasma strikes the whole group, so its toast has no %s: the text must be usable without an
// enemy's name.
constexpr std::array FIGHT_EVENTS{
    //            id         from  seconds
    FightEventRow{E::frenzy, 4,    6, "%s entre en frénésie\nSes coups font le double !"},
    FightEventRow{E::focus,  6,    8, "%s traque le soigneur\nProtégez-vous !"},
    FightEventRow{E::miasma, 8,    6, "Miasme sur tout le groupe\nPurifiez !"},
};
// clang-format on
static_assert(rows_match_ids(QUESTS) && rows_match_ids(FIGHT_EVENTS));

// Taps marks the end of the daily quests. If another daily one is added after it, move this mark
// too, or the new quest is drawn among the weekly contracts.
constexpr std::size_t DAILY_QUESTS = index_of(Q::taps);

// The same text draws the same quests for everybody. So the hash, the generator and the order of the rows must
// never change: players would find other quests than those they had begun.
template <std::size_t N>
std::array<QuestId, N> draw(std::span<Quest const> pool, std::string_view text)
{
    Random random{stable_hash(text)};
    std::vector<Quest> left{pool.begin(), pool.end()};
    std::array<QuestId, N> drawn{};
    for (QuestId& id : drawn) {
        // The range shrinks with each draw, from 8 to 7 to 6 for the daily quests. The pool needs
        // at least N rows, or nothing would be left to pick from.
        auto const quest = left.begin() + random.pick(static_cast<int>(left.size()));
        id = quest->id;
        // Erasing prevents a second draw of the same quest and keeps the others in order, on which
        // the next pick depends. It also ends the iterator, so the id is copied first.
        left.erase(quest);
    }
    return drawn;
}

} // namespace

std::span<Quest const> daily_quests()
{
    return std::span{QUESTS}.first(DAILY_QUESTS);
}

std::span<Quest const> weekly_contracts()
{
    return std::span{QUESTS}.subspan(DAILY_QUESTS);
}

Quest const* find_quest(QuestId id)
{
    return find_row(QUESTS, id);
}

std::array<QuestId, DAILY_COUNT> draw_daily_quests(std::string_view date)
{
    return draw<DAILY_COUNT>(daily_quests(), date);
}

std::array<QuestId, WEEKLY_CONTRACTS> draw_contracts(int week)
{
    // The prefix is part of the seed: week 12 draws from "contracts-12", and another wording would
    // change the contracts.
    return draw<WEEKLY_CONTRACTS>(weekly_contracts(), "contracts-" + std::to_string(week));
}

std::span<FightEventRow const> fight_events()
{
    return FIGHT_EVENTS;
}

FightEventRow const* find_fight_event(FightEvent id)
{
    return find_row(FIGHT_EVENTS, id);
}
