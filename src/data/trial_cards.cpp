/*
 * Holds the table of cards and works out how strong a card is at a given level and depth. A card
 * is found by its id through a second table of pointers, built at compile time, while the list
 * itself keeps the order of display. The value is a plain number, mostly a share such as 0.15, and
 * the texts are format strings in which a doubled percent sign prints one. Nothing here changes at
 * run time, so the pointers and the span stay valid as long as the program runs.
 */
#include "data/trial_cards.h"

#include <algorithm>
#include <cmath>

namespace {

using enum BoonId;
using G = TrialCard::Growth;

// clang-format off
constexpr std::array TRIAL_CARDS{
    //        id       tier growth       value  base  icon in need             name
    TrialCard{power,       0, G::compound, 1.5,   0,    "relics/staff_zeal",     "Ferveur",           "Tous vos soins +%d %%."},
    TrialCard{vigor,       0, G::compound, 1.5,   0,    "talents/tap_strong",    "Vigueur",           "PV max de tous les héros +%d %%."},
    TrialCard{might,       0, G::compound, 2,     0,    "paths/discipline",      "Ardeur",            "Dégâts de tous les compagnons +%d %%."},
    TrialCard{clarity,     0, G::compound, 1.5,   0,    "relics/tome_clarity",   "Clarté",            "Votre réserve et sa régénération +%d %%."},
    TrialCard{haste,       0, G::steady,   0.15,  0,    "relics/tome_haste",     "Célérité",          "Temps de recharge -%d %%."},
    TrialCard{swift,       0, G::steady,   0.15,  0,    "talents/heal_chain",    "Main vive",         "Temps d'incantation -%d %%."},
    TrialCard{thrift,      0, G::steady,   0.15,  0,    "talents/tap_cheap",     "Économie",          "Vos sorts coûtent %d %% de moins."},
    TrialCard{frenzy,      0, G::step,     0.375, 0,    "talents/march_drum",    "Frénésie",          "Tous les héros frappent %d %% plus vite."},
    TrialCard{armor,       0, G::steady,   0.08,  0,    "talents/guard_iron",    "Cuirasse",          "Armure de tous les héros +%d %%."},
    TrialCard{rampart,     0, G::steady,   0.12,  0,    "paths/turtle",          "Rempart",           "Les héros de devant subissent %d %% de dégâts en moins."},
    TrialCard{stoneskin,   0, G::steady,   0.12,  0,    "spells/shield",         "Peau de pierre",    "Tous les héros subissent %d %% de dégâts en moins."},
    TrialCard{overflow,    1, G::step,     2.5,   0,    "relics/staff_dawn",     "Débordement",
              "Vos soins excédentaires deviennent un bouclier : %d %% de leur valeur, jusqu'à la moitié des PV max."},
    TrialCard{lifesteal,   1, G::step,     1,     0,    "talents/renew_twin",    "Soif de vie",       "Chaque coup d'un héros le soigne de %d %% des dégâts."},
    TrialCard{mana_font,   1, G::step,     5,     0,    "relics/tome_clarity",   "Source vive",       "Sous la moitié, votre réserve remonte %d %% plus vite."},
    TrialCard{dawn,        1, G::step,     1,     0,    "talents/wave_shield",   "Aube protectrice",
              "Chaque vague commence avec un bouclier pour tous les héros : %d %% des PV max."},
    TrialCard{purifier,    1, G::steady,   0,     0,    "talents/cleanse_all",   "Brise pure",
              "Toutes les %s s, un héros est délivré de sa malédiction, du poison, de l'anti-soin et de l'étourdissement."},
    TrialCard{splash,      1, G::step,     1.5,   0,    "talents/heal_chain",    "Éclaboussure",
              "Vos soins sur un seul héros soignent aussi le plus blessé des autres : %d %% de leur puissance."},
    TrialCard{grace,       1, G::steady,   0.2,   0,    "talents/heal_crit",     "Grâce",             "Chances de soin critique +%d %%."},
    TrialCard{harvest,     1, G::step,     0.375, 0,    "relics/relic_greed",    "Moisson",           "Chaque ennemi vaincu vous rend %d %% de votre réserve."},
    TrialCard{vitality,    1, G::step,     0.02,  0,    "talents/renew_long",    "Vitalité",          "Chaque héros regagne %s %% de ses PV max par seconde."},
    TrialCard{cleave,      1, G::step,     1,     0,    "paths/tiger",           "Onde de choc",      "Chaque coup d'un héros touche aussi le deuxième ennemi : %d %% des dégâts."},
    TrialCard{execute,     1, G::step,     1.5,   0,    "paths/bramble",         "Coup de grâce",     "Sous 30 %% de PV, les ennemis subissent %d %% de dégâts en plus."},
    TrialCard{thorns,      1, G::step,     0.75,  0,    "talents/bark_thorns",   "Épines",            "Un ennemi qui frappe un héros subit %d %% de ses propres dégâts."},
    TrialCard{hero_crit,   1, G::steady,   0.12,  0,    "talents/chord_crit",    "Coups critiques",   "Les coups des héros ont %d %% de chances de faire le double."},
    TrialCard{slayer,      2, G::step,     1.25,  0,    "talents/guard_counter", "Tueur de géants",   "Dégâts des héros contre les boss et les élites +%d %%."},
    TrialCard{second_wind, 2, G::steady,   0.2,   0.2,  "relics/relic_ward",     "Second souffle",
              "Une fois par vague, chaque héros survit au coup fatal avec %d %% de ses PV max."},
    TrialCard{echo,        2, G::steady,   0.15,  0,    "relics/tome_echo",      "Écho",              "%d %% de chances qu'un sort ne coûte rien et soit prêt aussitôt."},
    TrialCard{rally,       2, G::step,     3.75,  0,    "paths/sacred",          "Cri de ralliement", "Au-dessus de 70 %% de PV, les héros frappent %d %% plus fort."},
    TrialCard{phoenix,     2, G::steady,   0.15,  0.25, "spells/revive",         "Phénix",
              "Une fois par vague, un héros à terre se relève après %s s avec %d %% de ses PV max."},
};
// clang-format on

// The cards stand in the order in which they are shown, not in that of the ids.
constexpr auto PLACES = [] {
    // Starts out with null everywhere, and the ids without a card keep it. If two rows had the
    // same id, the later one would win here, although both would show in the list.
    PerId<BoonId, TrialCard const*> places{};
    for (TrialCard const& card : TRIAL_CARDS)
        places[card.id] = &card;
    return places;
}();

} // namespace

std::span<TrialCard const> trial_cards()
{
    return TRIAL_CARDS;
}

// Callers must check for null before they use the card, since not every boon has a row. The lookup
// is a single index, without a search through the list.
TrialCard const* find_trial_card(BoonId id)
{
    return PLACES[id];
}

Text trial_tier_name(int tier)
{
    constexpr Text NAMES[] = {"Commune", "Rare", "Épique"};
    // A tier out of range takes the nearest name: -1 reads as the first, 5 as the last.
    return NAMES[std::clamp(tier, 0, 2)];
}

// The level is not capped here, so a caller has to keep it within the maximum. For a card whose
// row has value and base 0, like the purifier, the result is 0 at every level; its strength lies
// in the seconds between two acts, 9 at level 1 and 3 at level 3.
double trial_card_value(TrialCard const& card, int level, double depth)
{
    // Without this a card not yet taken would already give its base: 0.25 for the phoenix.
    if (level <= 0)
        return 0;
    // Depth scales what a level adds, for compound cards as well as for step ones, but never the
    // base. At the default depth of 1 it changes nothing.
    double const step = card.growth == G::steady ? card.value : card.value * depth;
    // Compound levels multiply each other, and the 1 taken off leaves the gain alone: power at
    // level 2 and depth 1 gives 2.5 * 2.5 - 1 = 5.25, so +525 %. The others add up: second_wind at
    // level 2 gives 0.2 + 0.2 * 2 = 0.6.
    return card.growth == G::compound ? std::pow(1 + step, level) - 1 : card.base + step * level;
}
