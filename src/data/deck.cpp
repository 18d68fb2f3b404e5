/*
 * Holds the card run's fixed tables of cards and talismans and answers look-ups in them, by id, by
 * class or as a whole. The tables are built at compile time and never change, so the functions
 * share no mutable state and can be called in any order. Row order carries meaning: the neutral
 * cards come first, then four rows for each class, and class_deck_cards finds a class by
 * arithmetic alone. Descriptions are format strings: %d takes the row's value, or its upgraded
 * value, and %% prints a percent sign. The two name functions index small local arrays by enum
 * position instead.
 */
#include "data/deck.h"

namespace {

using D = DeckCardId;
using K = DeckCardKind;
using T = DeckTarget;

// What several cards say
constexpr Text HEAL = "Soigne un allié : %d %% de ses PV max.";
// Only the heal is a placeholder; the one card drawn is fixed wording. A card of this kind that
// should draw two needs a text of its own.
constexpr Text HEAL_DRAW = "Soigne un allié : %d %% de ses PV max. Piochez une carte.";
// Scarlet tide heals the group as well but does not use this text, because its health price has to
// be told first. A row with a blood cost needs its own wording, as nothing here mentions one.
constexpr Text HEAL_ALL = "Soigne tout le groupe : %d %% des PV max.";
// The 50 is typed into the sentence because the single placeholder is taken by the heal.
// RD_ANTHEM_RALLY in the header holds the same figure, and changing one does not change the other.
constexpr Text ANTHEM = "Soigne tout le groupe : %d %% des PV max. Il frappe 50 %% plus fort ce tour.";
// The value is paid per turn, not in total: renew at 12 gives 36 percent over the three turns,
// against 30 at once from the basic heal of equal cost. The 3 is plain text and has to be kept
// equal to RD_HOT_TURNS by hand.
constexpr Text HOT = "Soigne un allié pendant 3 tours : %d %% de ses PV max par tour.";
// This value is per turn too, so a row of 10 promises each member 30 percent in all. Weigh it
// against the heal_all rows with that total in mind.
constexpr Text HOT_ALL = "Soigne tout le groupe pendant 3 tours : %d %% des PV max par tour.";
// The value is the heal alone; lifting the poison has no strength to show. That is why an upgrade
// from 10 to 20 changes only the second half of the sentence.
constexpr Text CLEANSE = "Dissipe le poison d'un allié et le soigne : %d %% de ses PV max.";
// The percentage is of the receiver's own maximum health, so one card is worth more on a sturdy
// ally: 25 percent is 50 points on 200 health but 25 on 100.
constexpr Text SHIELD = "Donne un bouclier à un allié : %d %% de ses PV max.";
constexpr Text SHIELD_ALL = "Donne un bouclier à tout le groupe : %d %% des PV max.";
// The value is what is taken off, not what gets through: at 40, a blow of 50 lands as 30. A row of
// 100 would promise full immunity, and the highest one here is 60.
constexpr Text GUARD_ALL = "Tout le groupe subit %d %% de dégâts en moins ce tour.";
// The value is added on top of normal strength: 100 means double blows and 150 means two and a
// half times. Compare STRIKE, where 100 would be just one ordinary blow.
constexpr Text RALLY = "Le groupe frappe %d %% plus fort ce tour.";
// Here the value is the whole strength of the extra blow, not a bonus. At 60 the companions hit
// for less than usual, at 240 for 2.4 times as much.
constexpr Text STRIKE = "Vos compagnons frappent aussitôt un ennemi, à %d %% de leur force.";
// The noun is a fixed plural, so this text suits rows whose values are 2 or more. Focus draws a
// single card before its upgrade and therefore words its count differently.
constexpr Text DRAW = "Piochez %d cartes.";
// One number serves two of the three outcomes, the heal and the shield. The third is worded as
// doubled blows, in line with the 100 percent of RD_RANDOM_RALLY, so raising a row's value leaves
// it as it was.
constexpr Text RANDOM =
    "Au hasard : soin ou bouclier de %d %% des PV max pour tous, ou coups deux fois plus forts ce tour.";

// clang-format off
constexpr std::array RD_CARDS{
    //       id                name                    tier cost target    kind              value, upgraded icon
    DeckCard{D::heal,          "Soin",                  0, 1, T::ally,  K::heal,          30,  45,  "heal",            HEAL},
    DeckCard{D::shield,        "Bouclier",              0, 1, T::ally,  K::shield,        25,  40,  "shield",          SHIELD},
    DeckCard{D::wave,          "Vague de lumière",      0, 2, T::none,  K::heal_all,      15,  25,  "wave",            HEAL_ALL},
    DeckCard{D::renew,         "Rénovation",            0, 1, T::ally,  K::hot,           12,  18,  "renew",           HOT},
    DeckCard{D::cleanse,       "Purification",          0, 1, T::ally,  K::cleanse,       10,  20,  "cleanse",         CLEANSE},
    DeckCard{D::rally,         "Cri de guerre",         0, 1, T::none,  K::rally,         50,  100, "heroic_charge",   RALLY},
    DeckCard{D::potion,        "Potion",                0, 0, T::ally,  K::potion,        40,  60,  "rd_potion",
             "Soigne un allié : %d %% de ses PV max. Une fois par combat.", {.exhaust = true, .fallback = "sap"}},
    DeckCard{D::mark,          "Marque",                0, 1, T::enemy, K::mark,          50,  100, "judgement",
             "Un ennemi subit %d %% de dégâts en plus ce tour."},
    DeckCard{D::focus,         "Concentration",         0, 0, T::none,  K::draw,          1,   2,   "rd_focus",
             "Cartes piochées : %d.", {.fallback = "meditation"}},
    DeckCard{D::bless,         "Bénédiction",           1, 1, T::none,  K::draw,          2,   3,   "rd_bless",        DRAW,
             {.fallback = "clear_note"}},
    DeckCard{D::prayer,        "Prière",                1, 0, T::none,  K::energy,        2,   3,   "rd_prayer",
             "Énergie +%d. Une fois par combat.", {.exhaust = true, .fallback = "tranquility"}},
    DeckCard{D::sanctuary,     "Sanctuaire",            1, 2, T::none,  K::shield_all,    20,  30,  "rd_sanctuary",    SHIELD_ALL,
             {.fallback = "rampart"}},
    DeckCard{D::interrupt,     "Interruption",          1, 1, T::enemy, K::stun,          0,   0,   "interrupt",
             "Un ennemi perd son action de ce tour.", {.cost_up = 0}},
    DeckCard{D::bigheal,       "Grand soin",            1, 2, T::ally,  K::heal,          60,  90,  "burst",           HEAL},
    DeckCard{D::holy,          "Bouclier sacré",        1, 2, T::ally,  K::shield,        50,  75,  "shell",           SHIELD},
    DeckCard{D::sacrifice,     "Sacrifice",             1, 0, T::none,  K::sacrifice,     30,  45,  "rd_sacrifice",
             "Vous perdez 15 %% de PV. Soigne tous vos compagnons : %d %% de leurs PV max. Une fois par combat.",
             {.blood = 15, .exhaust = true, .fallback = "transfer"}},
    DeckCard{D::divine,        "Lumière divine",        2, 3, T::none,  K::divine,        0,   0,   "divine",
             "Le groupe ne subit aucun dégât ce tour, poison compris. Une fois par combat.", {.cost_up = 2, .exhaust = true}},
    DeckCard{D::revive,        "Résurrection",          2, 2, T::ally,  K::revive,        50,  100, "revive",
             "Relève un allié à terre avec %d %% de ses PV max. Une fois par combat.", {.exhaust = true}},
    DeckCard{D::tranquility,   "Tranquillité",          2, 3, T::none,  K::heal_all,      35,  50,  "tranquility",     HEAL_ALL},
    DeckCard{D::judgement,     "Jugement",              2, 2, T::none,  K::rally,         100, 150, "hundred_fists",   RALLY},

    DeckCard{D::p_flash,       "Soin éclair",           0, 0, T::ally,  K::heal,          18,  28,  "tap",             HEAL},
    DeckCard{D::p_penance,     "Pénitence",             1, 1, T::ally,  K::heal_draw,     25,  38,  "smite",           HEAL_DRAW},
    DeckCard{D::p_hymn,        "Hymne",                 1, 2, T::none,  K::heal_all,      24,  34,  "hymn",            HEAL_ALL},
    DeckCard{D::p_aegis,       "Égide divine",          2, 2, T::none,  K::shield_all,    30,  45,  "divine",          SHIELD_ALL},

    DeckCard{D::d_sap,         "Sève",                  0, 1, T::ally,  K::hot,           24,  32,  "sap",             HOT},
    DeckCard{D::d_shower,      "Ondée",                 1, 2, T::none,  K::hot_all,       10,  14,  "shower",          HOT_ALL},
    DeckCard{D::d_bark,        "Écorce",                1, 1, T::ally,  K::shield,        50,  70,  "bark",            SHIELD},
    DeckCard{D::d_bloom,       "Floraison",             2, 2, T::ally,  K::heal_hot,      40,  56,  "bloom",
             "Soigne un allié : %d %% de ses PV max, puis 10 %% par tour pendant 3 tours."},

    DeckCard{D::b_note,        "Note claire",           0, 1, T::ally,  K::heal_draw,     21,  29,  "clear_note",      HEAL_DRAW},
    DeckCard{D::b_march,       "Marche",                1, 0, T::none,  K::draw,          2,   3,   "march",           DRAW},
    DeckCard{D::b_war_song,    "Chant de guerre",       1, 1, T::none,  K::rally,         80,  130, "war_song",        RALLY},
    DeckCard{D::b_finale,      "Final",                 2, 2, T::none,  K::anthem,        24,  34,  "finale",          ANTHEM},

    DeckCard{D::m_jab,         "Coup de paume",         0, 1, T::enemy, K::strike,        60,  90,  "life_palm",       STRIKE},
    DeckCard{D::m_chi,         "Onde de chi",           1, 1, T::none,  K::heal_all,      12,  18,  "chi_wave",        HEAL_ALL},
    DeckCard{D::m_guard,       "Garde du tigre",        1, 1, T::ally,  K::shield,        45,  65,  "tiger_guard",     SHIELD},
    DeckCard{D::m_crane,       "Envol de la grue",      2, 2, T::enemy, K::strike,        160, 240, "crane_flight",    STRIKE},

    DeckCard{D::s_water,       "Eau vive",              0, 1, T::ally,  K::cleanse,       24,  34,  "living_water",    CLEANSE},
    DeckCard{D::s_rain,        "Totem de pluie",        1, 1, T::none,  K::hot_all,       5,   8,   "rain_totem",      HOT_ALL},
    DeckCard{D::s_stone,       "Totem de pierre",       1, 1, T::none,  K::shield_all,    14,  22,  "stone_totem",     SHIELD_ALL},
    DeckCard{D::s_storm,       "Chaîne d'éclairs",      2, 2, T::enemy, K::strike,        140, 200, "chain_lightning", STRIKE},

    DeckCard{D::c_augury,      "Augure",                0, 1, T::none,  K::random,        8,   14,  "augury",          RANDOM},
    DeckCard{D::c_sun,         "Le Soleil",             1, 2, T::none,  K::heal_all,      20,  30,  "sun",             HEAL_ALL},
    DeckCard{D::c_tower,       "La Tour",               1, 1, T::ally,  K::shield,        40,  60,  "tower",           SHIELD},
    DeckCard{D::c_wheel,       "Roue de la Fortune",    2, 2, T::none,  K::random,        22,  34,  "wheel",           RANDOM},

    DeckCard{D::h_transfusion, "Transfusion",           0, 0, T::ally,  K::heal,          32,  46,  "transfusion",
             "Vous perdez 8 %% de PV. Soigne un allié : %d %% de ses PV max.", {.blood = 8}},
    DeckCard{D::h_pact,        "Pacte de sang",         1, 0, T::none,  K::energy,        2,   3,   "blood_pact",
             "Vous perdez 12 %% de PV. Énergie +%d.", {.blood = 12}},
    DeckCard{D::h_ward,        "Égide de sang",         1, 1, T::ally,  K::shield,        45,  65,  "blood_ward",      SHIELD},
    DeckCard{D::h_tide,        "Marée écarlate",        2, 1, T::none,  K::heal_all,      30,  42,  "scarlet_tide",
             "Vous perdez 10 %% de PV. Soigne tout le groupe : %d %% des PV max.", {.blood = 10}},

    DeckCard{D::t_prayer,      "Prière",                0, 0, T::ally,  K::heal,          26,  38,  "prayer",          HEAL},
    DeckCard{D::t_faith_shield,"Bouclier de foi",       1, 1, T::ally,  K::shield,        45,  65,  "faith_shield",    SHIELD},
    DeckCard{D::t_oath,        "Serment",               1, 0, T::ally,  K::redirect,      50,  65,  "oath",
             "Ce tour, vous prenez %d %% des dégâts d'un compagnon à sa place."},
    DeckCard{D::t_rampart,     "Rempart",               2, 1, T::none,  K::guard_all,     40,  60,  "faith_rampart",   GUARD_ALL},

    DeckCard{D::ch_instant,    "Instant",               0, 0, T::ally,  K::heal,          32,  46,  "instant",         HEAL},
    DeckCard{D::ch_rewind,     "Rembobinage",           1, 1, T::ally,  K::rewind,        10,  20,  "rewind",
             "Rend à un allié les PV perdus au dernier tour ennemi, puis le soigne : %d %% de ses PV max."},
    DeckCard{D::ch_stasis,     "Stase",                 1, 1, T::ally,  K::stasis,        0,   0,   "stasis",
             "Un allié ne subit aucun dégât ce tour."},
    DeckCard{D::ch_haste,      "Hâte",                  2, 0, T::none,  K::draw,          2,   3,   "haste",           DRAW},

    DeckCard{D::w_stitch,      "Point de suture",       0, 0, T::ally,  K::heal,          32,  46,  "stitch",          HEAL},
    DeckCard{D::w_thread,      "Fil",                   1, 0, T::ally,  K::link,          50,  65,  "thread",
             "Ce tour, %d %% des dégâts d'un compagnon passent au mieux portant des autres."},
    DeckCard{D::w_knot,        "Nœud",                  1, 1, T::ally,  K::shield,        45,  65,  "knot",            SHIELD},
    DeckCard{D::w_web,         "Toile",                 2, 1, T::none,  K::web,           0,   0,   "web",
             "Ce tour, chaque coup se partage entre tous les alliés debout.", {.cost_up = 0}},

    DeckCard{D::a_potion,      "Potion",                0, 0, T::ally,  K::heal,          32,  46,  "potion",          HEAL},
    DeckCard{D::a_stone,       "Fiole de pierre",       1, 1, T::ally,  K::shield,        45,  65,  "vial_stone",      SHIELD},
    DeckCard{D::a_acid,        "Fiole d'acide",         1, 1, T::enemy, K::mark,          30,  45,  "vial_acid",
             "Un ennemi subit %d %% de dégâts en plus pendant tout le combat.", {.lasting = true}},
    DeckCard{D::a_elixir,      "Élixir",                2, 1, T::none,  K::anthem,        25,  35,  "elixir",          ANTHEM},

    DeckCard{D::n_balm,        "Baume funèbre",         0, 0, T::ally,  K::heal,          32,  46,  "balm",            HEAL},
    DeckCard{D::n_siphon,      "Siphon",                1, 1, T::enemy, K::drain,         12,  18,  "siphon",
             "Prend à un ennemi %d %% de ses PV max et les rend à l'allié le plus blessé."},
    DeckCard{D::n_bone_ward,   "Rempart d'os",          1, 1, T::ally,  K::shield,        45,  65,  "bone_ward",       SHIELD},
    DeckCard{D::n_specter,     "Spectre",               2, 1, T::ally,  K::revive,        30,  50,  "specter",
             "Relève un allié à terre avec %d %% de ses PV max."},

    DeckCard{D::e_glow,        "Lueur",                 0, 0, T::ally,  K::heal,          32,  46,  "glow",            HEAL},
    DeckCard{D::e_blade_life,  "Lame de vie",           1, 1, T::ally,  K::lifeblade,     15,  25,  "blade_life",
             "Pendant tout le combat, un compagnon regagne %d %% des dégâts de ses coups."},
    DeckCard{D::e_blade_guard, "Lame de garde",         1, 1, T::ally,  K::shield,        45,  65,  "blade_guard",     SHIELD},
    DeckCard{D::e_arsenal,     "Arsenal",               2, 1, T::none,  K::lifeblade_all, 20,  30,  "arsenal",
             "Ce tour, le groupe frappe 50 %% plus fort et regagne %d %% des dégâts de ses coups."},

    DeckCard{D::i_trick,       "Trompe-l'œil",          0, 0, T::ally,  K::heal,          32,  46,  "trick",           HEAL},
    DeckCard{D::i_decoy,       "Leurre",                1, 0, T::ally,  K::dodge,         1,   2,   "decoy",
             "Coups qu'un allié esquive ce tour : %d."},
    DeckCard{D::i_mirror,      "Miroir",                1, 1, T::ally,  K::reflect,       50,  80,  "mirror",
             "Ce tour, un allié renvoie %d %% des dégâts qu'il subit."},
    DeckCard{D::i_mist,        "Brume",                 2, 1, T::none,  K::guard_all,     30,  45,  "mist",            GUARD_ALL},

    DeckCard{D::sc_paraph,     "Paraphe",               0, 0, T::ally,  K::heal,          32,  46,  "paraph",          HEAL},
    DeckCard{D::sc_glyph,      "Glyphe de vie",         1, 1, T::ally,  K::glyph,         35,  50,  "glyph_mend",
             "La prochaine fois qu'un allié passe sous 40 %% de PV, il regagne %d %% de ses PV max."},
    DeckCard{D::sc_ward,       "Glyphe de garde",       1, 1, T::ally,  K::shield,        45,  65,  "glyph_ward",      SHIELD},
    DeckCard{D::sc_rise,       "Glyphe de retour",      2, 1, T::none,  K::rise,          25,  40,  "glyph_rise",
             "Le prochain compagnon à terre se relève avec %d %% de ses PV max."},

    DeckCard{D::dr_ember,      "Braise de vie",         0, 0, T::ally,  K::heal,          32,  46,  "life_ember",      HEAL},
    DeckCard{D::dr_scale,      "Écaille ardente",       1, 1, T::ally,  K::shield,        45,  65,  "ember_scale",     SHIELD},
    DeckCard{D::dr_roar,       "Rugissement",           1, 1, T::none,  K::guard_all,     25,  40,  "roar",            GUARD_ALL},
    DeckCard{D::dr_form,       "Métamorphose",          2, 2, T::none,  K::dragon,        20,  30,  "metamorph",
             "Soigne tout le groupe : %d %% des PV max. Ce tour, vous prenez tous les coups, réduits de moitié."},
};

// The value has no common unit; the sentence beside it gives the meaning. For ward, edge, bulwark
// and antidote it is a percentage, for spring it is energy and for hand a number of cards. By its
// text, bulwark at 30 lets a shield of 40 go on as 12. Rows must stay in the order of TalismanId,
// which the assertion below the table checks while compiling.
constexpr std::array RD_TALISMANS{
    Talisman{TalismanId::ward,     "Amulette de garde",   15, "shield",
             "Au premier tour de chaque combat, tout le groupe reçoit un bouclier : %d %% des PV max."},
    Talisman{TalismanId::edge,     "Pierre à aiguiser",   10, "blade",      "Le groupe frappe %d %% plus fort pendant tout le run."},
    Talisman{TalismanId::spring,   "Gourde de source",     1, "meditation", "Énergie +%d au premier tour de chaque combat."},
    Talisman{TalismanId::hand,     "Jeu de voyage",        2, "magician",   "%d cartes de plus en main au premier tour de chaque combat."},
    Talisman{TalismanId::bulwark,  "Bouclier de veille",  30, "rampart",    "Les boucliers gardent %d %% de leur force d'un tour à l'autre."},
    Talisman{TalismanId::antidote, "Fiole d'antidote",    75, "cleanse",    "Le poison brûle %d %% de moins."},
};
// clang-format on
static_assert(rows_match_ids(RD_CARDS) && rows_match_ids(RD_TALISMANS));

} // namespace

// Gives a read-only view of the whole table, neutral and class cards together. The table lives as
// long as the program, so the span and pointers into it stay valid. A caller that wants only the
// cards open to one class has to filter, for instance with deck_card_class, or join the first
// RD_NEUTRAL_CARDS rows with class_deck_cards.
std::span<DeckCard const> deck_cards()
{
    return RD_CARDS;
}

// Hands the search to find_row and passes its answer on unchanged. The pointer refers to the
// table's own row, so it must not be deleted, and two look-ups of one card give the same address.
DeckCard const* find_deck_card(DeckCardId id)
{
    return find_row(RD_CARDS, id);
}

// Returns a window on the big table instead of a copy. Within each class the rows run by tier, 0,
// 1, 1, 2, and the header promises the starter first, so reordering the four rows would change
// which card a class begins with.
std::span<DeckCard const> class_deck_cards(ClassId id)
{
    // Neutral cards belong to no class, so none gets an empty span. Without this exit, and with
    // none at index 0, the subtraction below would wrap round; the offset would come out as 20 - 4
    // = 16, and the last four neutral cards would pass for class cards.
    if (id == ClassId::none)
        return {};
    // Class indices start at 1 and rows at 0, hence the subtraction. The priest, index 1, starts
    // at row 20 + 0 * 4 = 20, which is p_flash. The dragon, index 16, starts at 20 + 15 * 4 = 80
    // and ends with row 83, the last of the table. This is the inverse of deck_card_class, so both
    // rely on classes and their card blocks standing in the same order, with exactly four cards
    // each. Subspan does not check its bounds: a new class needs its four rows before it is asked
    // for here.
    return std::span{RD_CARDS}.subspan(RD_NEUTRAL_CARDS + (index_of(id) - 1) * RD_CLASS_CARDS, RD_CLASS_CARDS);
}

// Every talisman in id order, as a view of the static table. Nothing here tells which ones a run
// already owns, so an offer without duplicates has to be sorted out by the caller.
std::span<Talisman const> talismans()
{
    return RD_TALISMANS;
}

// Works like find_deck_card, on the talisman table: the result points at the shared constant row
// and holds nothing that belongs to a single run.
Talisman const* find_talisman(TalismanId id)
{
    return find_row(RD_TALISMANS, id);
}

// Turns a room into its display name by using the enum value as an array position, so the names
// must follow the order of DeckRoom.
Text deck_room_name(DeckRoom room)
{
    // The first entry is empty because index 0 is no real room; it keeps Combat at 1 and Boss at
    // 6. Dropping it would shift every name by one.
    constexpr Text NAMES[] = {{}, "Combat", "Élite", "Repos", "Trésor", "Événement", "Boss"};
    // Stops the build when a room is added without a name, or the reverse. It compares only the
    // counts, so two names that have changed places would still compile.
    static_assert(std::size(NAMES) == ID_COUNT<DeckRoom>);
    // The position is not checked at run time, so a number read from elsewhere must be validated
    // before it is cast to DeckRoom.
    return NAMES[index_of(room)];
}

// Follows the same scheme as deck_room_name for what an enemy is about to do. It gives the bare
// name; any damage figure has to be added by the caller.
Text deck_intent_name(DeckIntent intent)
{
    // Index 0 is again left blank, so Attaque sits at 1 and Étourdi at 7. A new intent placed in
    // the middle of the enum needs its name at the same place here.
    constexpr Text NAMES[] = {{}, "Attaque", "Attaque de groupe", "Poison", "Colère", "Garde", "Renfort", "Étourdi"};
    // Guards the length, now eight entries with the blank one; the order remains the editor's
    // duty.
    static_assert(std::size(NAMES) == ID_COUNT<DeckIntent>);
    return NAMES[index_of(intent)];
}
