/*
 * Lists the upgrades bought rank by rank, each with its text, starting cost, cost growth and
 * highest rank, and finds one by id. The table is constant, so ranks already bought have to be
 * kept elsewhere. Most texts take %s, so amounts must arrive as finished strings, and eternal
 * needs three of them.
 */
#include "data/divine.h"

namespace {

using enum DivineId;

// clang-format off
constexpr std::array DIVINE{
    //     id           name                          text                                     cost growth max
    Divine{gold,        "Bénédiction d'or",           "Or gagné +%s par rang.",                        1, 1, 10},
    Divine{xp,          "Sagesse divine",             "XP gagnée +%s par rang.",                       1, 1, 10},
    Divine{heal,        "Grâce",                      "Tous les soins +%s par rang.",                  2, 1, 10},
    Divine{mana,        "Source de mana",             "Mana maximum +%s par rang.",                    2, 1, 5},
    Divine{head_start,  "Pas de géant",
           "Chaque vie commence %d vague%s plus loin par rang, avec l'or et l'XP des vagues sautées.", 2, 2, 6},
    Divine{gambit,      "Esprit tactique",            "Une règle de gambit de plus par rang.",         3, 3, 2},
    Divine{fifth_slot,  "Compagnon supplémentaire",   "Un cinquième compagnon combat à vos côtés.",    5, 0, 1},
    Divine{second_wind, "Second souffle",
           "Un groupe vaincu ne recule plus d'une vague.",                                             4, 0, 1},
    Divine{offline,     "Veille éternelle",
           "En votre absence, le groupe garde +%s de son rythme par rang.",                            2, 1, 5},
    Divine{party_hp,    "Vie du groupe",              "PV max de tout le groupe +%s par rang.",        1, 0, 100},
    Divine{party_dps,   "Attaque du groupe",          "Dégâts de tout le groupe +%s par rang.",        1, 0, 100},
    Divine{party_heal,  "Effet des soins",            "Soins et boucliers +%s par rang.",              1, 0, 100},
    Divine{eternal,     "Éternité",                   "Or +%s, XP +%s et soins +%s par rang.",        10, 1, 1'000'000, true},
};
// clang-format on
static_assert(rows_match_ids(DIVINE, eternal), "`aura` was withdrawn: it has no row");

} // namespace

// Shows the rows in table order. One id has no row, so a position in this span must not be taken
// for a DivineId.
std::span<Divine const> divine_tree()
{
    return DIVINE;
}

// Use this, not an index into divine_tree, to get from an id to its row. The pointer refers to the
// static table and stays valid.
Divine const* find_divine(DivineId id)
{
    return find_row(DIVINE, id);
}
