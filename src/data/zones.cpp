/*
 * Holds the zones in the order of the way and finds the one that a wave belongs to, or the one
 * that follows. A zone stores only its first wave; it ends where the next row begins, and the last
 * has no end. Both searches by wave therefore need the rows sorted by that first wave, rising.
 * They hand out references and pointers into the constant table, which callers need not free.
 */
#include "data/zones.h"

namespace {

using Z = ZoneId;
using R = ZoneRule;

// clang-format off
constexpr std::array ZONES{
    //   id         from  rule             every  name
    Zone{Z::meadow,    1, R::none,           0, "Prairie"},
    Zone{Z::forest,   21, R::thorns,         7, "Forêt",            "Ronces",
         "Toutes les 7 s, les ronces blessent chaque héros de 3 % de ses PV max."},
    Zone{Z::cave,     41, R::rockfall,      10, "Caverne",          "Éboulements",
         "Toutes les 10 s, un rocher étourdit un héros pendant 2 s."},
    Zone{Z::swamp,    61, R::bog,            9, "Marais",           "Miasmes",
         "Toutes les 9 s, les miasmes empoisonnent un héros pendant 6 s."},
    Zone{Z::ruins,    81, R::silence,       12, "Ruines",           "Silence",
         "Toutes les 12 s, un de vos sorts se tait pendant 5 s."},
    Zone{Z::castle,  101, R::royal_guard,    0, "Château",          "Garde royale",
         "Les ennemis ont 25 % de PV en plus et frappent 25 % plus fort."},
    Zone{Z::volcano, 121, R::lava,          10, "Volcan",           "Coulées de lave",
         "Toutes les 10 s, la lave monte sous un héros : 3 s pour un bouclier, sinon -30 % de PV max."},
    Zone{Z::desert,  141, R::scarabs,        9, "Désert",           "Scarabées",
         "Toutes les 9 s, des scarabées rongent un héros de 3 % par seconde : un soin direct les chasse."},
    Zone{Z::abyss,   161, R::darkness,      11, "Abysses",          "Ténèbres",
         "Toutes les 11 s, les ténèbres rongent un héros et avalent ses soins, jusqu'à 30 % de ses PV max."},
    Zone{Z::heavens, 181, R::thin_air,      10, "Cieux",            "Air raréfié",
         "Toutes les 10 s, vos sorts coûtent 50 % de plus pendant 4 s."},
    Zone{Z::glacier, 201, R::blizzard,      12, "Glacier",          "Blizzard",
         "Toutes les 12 s, vos incantations et recharges ralentissent de 30 % pendant 5 s."},
    Zone{Z::void_,   221, R::void_,         10, "Néant",            "Vide",
         "Toutes les 10 s, le vide arrache à un héros ses protections ou, à défaut, 10 % de ses PV max."},
    Zone{Z::jungle,  241, R::carnivore,      9, "Jungle",           "Plantes carnivores",
         "Toutes les 9 s, une plante dévore un compagnon, 4 % par seconde pendant 6 s : un soin de 20 % le libère."},
    Zone{Z::forge,   261, R::steam_hammer,  12, "Forge des titans", "Marteau-pilon",
         "Toutes les 12 s, le marteau prend 20 % de PV max aux héros de devant, 10 % à ceux qui en ont plus de 80 %."},
    Zone{Z::crystal, 281, R::resonance,     10, "Cœur de cristal",  "Résonance",
         "Toutes les 10 s, 4 s de résonance : vos soins ciblés rebondissent à moitié, les ennemis frappent 25 % plus fort."},
};
// clang-format on
static_assert(rows_match_ids(ZONES));

} // namespace

std::span<Zone const> zones()
{
    return ZONES;
}

// An id without a row gives the first zone, so the result can be used without a check, but it does
// not tell whether the id was found.
Zone const& zone_def(ZoneId id)
{
    Zone const* const row = find_row(ZONES, id);
    return row ? *row : ZONES.front();
}

Zone const& zone_for_wave(int wave)
{
    std::size_t last = ZONES.size() - 1;
    // Goes back from the end to the first row that has already begun: wave 45 passes every zone
    // down to the swamp, from 61, and stops at the cave, from 41. Index 0 is not tested, so wave 0
    // or less gives the meadow, and waves from 281 on stay in the last zone.
    while (last > 0 && ZONES[last].from > wave)
        --last;
    return ZONES[last];
}

Zone const* zone_after(int wave)
{
    // The first row that begins later is the next one, because the rows rise: wave 20 gives the
    // forest, from 21, and so does wave 1. Wave 21 is already in the forest and gives the cave.
    for (Zone const& zone : ZONES)
        if (zone.from > wave)
            return &zone;
    return nullptr;
}
