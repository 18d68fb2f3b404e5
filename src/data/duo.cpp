/*
 * Keeps the table of duo rules and works out which enemies stand in a stage. Stages are not
 * stored: they are computed from hashes of the day's text and the stage number, so equal arguments
 * give equal enemies. Changing a key below changes the stages of every day.
 */
#include "data/duo.h"

#include "base/hash.h"

namespace {

using D = DuoRuleId;

// clang-format off
constexpr std::array RULES{
    DuoRule{.id = D::echo, .name = "Écho",
            .desc = "Pendant 3 s après un soin de votre ami, les vôtres sur le même allié comptent pour moitié. Partagez-vous les cibles.",
            .echo = 0.5},
    DuoRule{.id = D::eclipse, .name = "Éclipse",
            .desc = "Votre mana revient deux fois moins vite, mais vos soins critiques sont deux fois plus fréquents.",
            .mana = 0.5, .crit = 2},
    DuoRule{.id = D::brand, .name = "Marque",
            .desc = "Toutes les 18 s, l'un de vous deux saigne. Seul l'autre peut le soigner.",
            .brand = true},
    DuoRule{.id = D::swarm, .name = "Nuée",
            .desc = "Un ennemi de plus dans chaque groupe : les coups tombent sur plus de monde à la fois.",
            .extra = 1},
    DuoRule{.id = D::fog, .name = "Brouillard",
            .desc = "Les cadres n'annoncent plus les soins. Parlez-vous.",
            .preview = false},
    DuoRule{.id = D::glass, .name = "Verre",
            .desc = "Les combattants ont 30 % de PV en moins, mais vos soins de groupe sont 50 % plus forts.",
            .group = 1.5, .fighter_hp = 0.7},
    DuoRule{.id = D::tide, .name = "Marée",
            .desc = "Votre mana revient 50 % plus vite, mais les coups montent plus vite aussi.",
            .mana = 1.5, .ramp = 1.3},
};
// clang-format on
static_assert(rows_match_ids(RULES));
static_assert(duo_ramp(100) == 2.2 && duo_ramp(-5) == 1);

// `from` must not be empty, as the number is taken modulo its size. The pointer refers into the
// given table.
Enemy const* drawn(std::span<Enemy const> from, std::uint64_t number)
{
    return &from[number % from.size()];
}

} // namespace

std::span<DuoRule const> duo_rules()
{
    return RULES;
}

DuoRule const& duo_rule(DuoRuleId id)
{
    // Static, so that the returned reference outlives the call.
    static constexpr DuoRule PLAIN{};
    DuoRule const* const row = find_row(RULES, id);
    return row ? *row : PLAIN;
}

// Echo, brand, fighter_hp and ramp are not carried over; who needs them must read the rule itself.
WaveEvent duo_event(DuoRule const& rule)
{
    return {
        .rule = rule.id,
        .name = rule.name,
        .desc = rule.desc,
        .mana = rule.mana,
        .crit = rule.crit,
        .group = rule.group,
        .extra = rule.extra,
        .preview = rule.preview,
    };
}

DuoStage duo_stage(std::string_view day, int stage, int extra)
{
    DuoStage enemies;
    if (duo_boss_stage(stage)) { // the three take turns, from another one each day
        // Stage 4 adds 1 to the day's hash and stage 8 adds 2, so successive bosses are neighbours
        // in the list. `extra` has no effect here.
        enemies.add(drawn(
            duo_bosses(), std::uint64_t{stable_hash(day)} + static_cast<std::uint64_t>(stage / DUO_BOSS_EVERY)));
        return enemies;
    }
    std::string const key = std::string{day} + ":" + std::to_string(stage);
    // Two or three enemies, plus `extra`; a negative one counts as 0.
    int const count = 2 + static_cast<int>(stable_hash(key) % 2) + std::max(0, extra);
    // Each place has its own key, so a larger `extra` appends enemies without changing the first
    // ones. The same enemy may come twice.
    for (int i = 0; i < count; ++i)
        enemies.add(drawn(duo_enemies(), stable_hash(key + ":" + std::to_string(i))));
    return enemies;
}
