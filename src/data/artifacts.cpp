/*
 * Keeps the well's artifacts in one compile-time table and answers questions about it: every row,
 * one row by id, the rows of a tier, and what a tier is called or which weapon rarity it matches.
 * The rows are grouped by tier, and the build checks this, so a tier can be handed out as a slice
 * of the table without copying. The spans look into static data and stay valid for the whole run.
 * Nothing changes at run time, so calls can come in any order.
 */
#include "data/artifacts.h"

namespace {

using enum BoonId;

// clang-format off
constexpr std::array ARTIFACTS{
    //       id         tier value  star    name
    Artifact{loot,       0,  0.1,   0.05,   "Trèfle du pillard",       "Les armes tombent %d %% plus souvent."},
    Artifact{gold,       0,  0.1,   0.05,   "Bourse du marchand",      "Or gagné +%d %%."},
    Artifact{xp,         0,  0.1,   0.05,   "Plume du scribe",         "XP gagnée +%d %%."},
    Artifact{offline,    0,  0.1,   0.05,   "Lanterne de veille",      "Gains de vos absences +%d %%."},
    Artifact{power,      0,  0.04,  0.02,   "Calice de lumière",       "Tous vos soins +%d %%."},
    Artifact{clarity,    0,  0.06,  0.03,   "Conque des marées",       "Mana maximum et régénération +%d %%, chi compris."},
    Artifact{overflow,   0,  0.1,   0.05,   "Égide d'argent",
             "%d %% des soins excédentaires deviennent un bouclier, jusqu'à la moitié des PV max."},
    Artifact{vitality,   0,  0.001, 0.0005, "Graine de jouvence",      "Chaque allié regagne %s %% de ses PV max par seconde."},
    Artifact{vigor,      0,  0.04,  0.02,   "Cœur de chêne",           "PV max de tout le groupe +%d %%."},
    Artifact{might,      0,  0.04,  0.02,   "Cor de guerre",           "Dégâts de tout le groupe +%d %%."},
    Artifact{thrift,     0,  0.04,  0.01,   "Chapelet de l'ascète",    "Vos sorts coûtent %d %% de moins."},
    Artifact{stoneskin,  0,  0.02,  0.01,   "Écaille de tortue",       "Tout le groupe subit %d %% de dégâts en moins."},
    Artifact{grace,      1,  0.03,  0.01,   "Prisme étincelant",       "Chances de soin critique +%d %%."},
    Artifact{haste,      1,  0.04,  0.02,   "Sablier d'argent",        "Temps de recharge -%d %%."},
    Artifact{frenzy,     1,  0.05,  0.02,   "Plume de faucon",         "Le groupe frappe %d %% plus vite."},
    Artifact{slayer,     1,  0.1,   0.05,   "Croc du chasseur",        "Dégâts des alliés contre les boss et les élites +%d %%."},
    Artifact{rarity,     1,  0.1,   0.04,   "Loupe du joaillier",      "Les armes rares ou meilleures tombent %d %% plus souvent."},
    Artifact{dawn,       1,  0.05,  0.02,   "Broche du soleil levant",
             "Chaque vague commence avec un bouclier pour tout le groupe : %d %% des PV max."},
    Artifact{crit_power, 1,  0.15,  0.05,   "Rubis ardent",            "Les soins critiques soignent %d %% de plus."},
    Artifact{harvest,    1,  0.02,  0.01,   "Épi d'or",                "Chaque ennemi vaincu vous rend %d %% de votre réserve."},
    Artifact{phoenix,    2,  0.2,   0.05,   "Plume de phénix",
             "Une fois par vague, un allié à terre se relève après %s s avec %d %% de ses PV."},
    Artifact{echo,       2,  0.05,  0.02,   "Cloche d'écho",           "%d %% de chances qu'un sort ne coûte rien et soit prêt aussitôt."},
    Artifact{souls,      2,  0.1,   0.04,   "Couronne des âmes",       "Éclats d'âme de l'ascension +%d %%."},
    Artifact{keys,       2,  0,     0.1,    "Trousseau du geôlier",    "Une clé de donjon de plus chaque jour.", "Or du donjon +%d %%."},
};
// clang-format on
static_assert(rows_match_ids(ARTIFACTS, keys), "what follows comes from trial cards alone");

// Looks at the tier alone, so rows of one tier count as equal; the sort check and the search by
// tier both lean on this one order.
constexpr bool comes_before(Artifact const& one, Artifact const& other)
{
    return one.tier < other.tier;
}
// The binary search in artifacts_of_tier needs this: a tier 1 row among the tier 0 rows would make
// it miss some, so such a table does not compile.
static_assert(std::is_sorted(ARTIFACTS.begin(), ARTIFACTS.end(), comes_before), "a tier is one stretch of the table");

} // namespace

std::span<Artifact const> artifacts()
{
    return ARTIFACTS;
}

Artifact const* find_artifact(BoonId id)
{
    return find_row(ARTIFACTS, id);
}

// Tier 1 gives the eight rows from grace to harvest; a tier that no row has, such as 3 or -1,
// gives an empty span.
std::span<Artifact const> artifacts_of_tier(int tier)
{
    // The probe sets only the tier, since comes_before reads nothing else.
    auto const [first, last] =
        std::equal_range(ARTIFACTS.begin(), ARTIFACTS.end(), Artifact{.tier = tier}, comes_before);
    return {first, last};
}

Text artifact_tier_name(int tier)
{
    constexpr Text NAMES[ARTIFACT_TIERS] = {"Rares", "Épiques", "Légendaires"};
    // An out-of-range tier takes the nearest name: -1 reads as 0, and 7 as 2.
    return NAMES[std::clamp(tier, 0, ARTIFACT_TIERS - 1)];
}

Text artifact_tier_label(int tier)
{
    constexpr Text LABELS[ARTIFACT_TIERS] = {"Artefact rare", "Artefact épique", "Artefact légendaire"};
    return LABELS[std::clamp(tier, 0, ARTIFACT_TIERS - 1)];
}

int artifact_rarity(int tier)
{
    // Tiers 0, 1, 2 become rarities 1, 2, 3. The clamp comes before the addition, so the result
    // stays in that range for any input.
    return std::clamp(tier, 0, ARTIFACT_TIERS - 1) + 1; // no artifact is common
}
