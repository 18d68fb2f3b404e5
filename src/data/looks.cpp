/*
 * Ties each companion and enemy to its pictures and to the small differences in how it is drawn.
 * Two constant tables, one for heroes and one for enemies, are searched by id through the two
 * find_look overloads, and the type of the id decides which table is read. Both tables must pass
 * rows_match_ids at compile time, so a change to the ids and a change to the rows belong together.
 * The rows hold only names and numbers: loading the pictures, tinting them and widening the stance
 * are left to whoever asks for the look.
 */
#include "data/looks.h"

namespace {

using H = HeroId;
using K = AttackKind;
using enum EnemyId;

// clang-format off
constexpr std::array HEROES{
    HeroLook{H::healer,      {},                {},         "status_hot"}, // looks and strikes as her class does
    HeroLook{H::warrior,     "hero_tank",       K::melee,   "status_shield"},
    HeroLook{H::rogue,       "hero_rogue",      K::melee,   "weapon_dagger"},
    HeroLook{H::mage,        "hero_mage",       K::magic,   "weapon_staff"},
    HeroLook{H::archer,      "hero_archer",     K::ranged,  "weapon_bow"},
    HeroLook{H::paladin,     "hero_paladin",    K::melee,   "status_invuln"},
    HeroLook{H::berserker,   "hero_berserker",  K::melee,   "weapon_axe"},
    HeroLook{H::lancer,      "hero_lancer",     K::melee,   "weapon_sword"},
    HeroLook{H::knife,       "hero_knife",      K::knife,   "weapon_dagger"},
    HeroLook{H::hedge_witch, "hero_witch",      K::nature,  "weapon_staff"},
    HeroLook{H::rune_guard,  "hero_rune_guard", K::melee,   "status_shield"},
    HeroLook{H::warlock,     "hero_warlock",    K::shadow,  "weapon_staff"},
    HeroLook{H::spellblade,  "hero_spellblade", K::melee,   "weapon_sword"},
};

// Fields are given in order, and those left out keep the defaults of EnemyLook. So a wide enemy
// without a tint needs an empty {} before its foot: panther has {}, 2, where {} makes a Tint of 1,
// 1, 1. Kin that borrow pictures differ by their tint: slime_toxic uses those of slime with 0.7,
// 1, 0.45, which turns a pixel of 200, 200, 200 into 140, 200, 90, a green one. The folder need
// not repeat the id: tower_automaton uses boss_automaton, while mob_automaton belongs to
// automaton.
constexpr std::array ENEMIES{
    //        id                 pictures                 tint, foot
    EnemyLook{goblin,            "mob_goblin"},
    EnemyLook{slime,             "mob_slime"},
    EnemyLook{skull,             "mob_skull"},
    EnemyLook{slime_toxic,       "mob_slime",             {0.7f, 1, 0.45f}},
    EnemyLook{goblin_thrower,    "mob_goblin_thrower"},
    EnemyLook{orc,               "mob_orc"},
    EnemyLook{mimic,             "mob_mimic"},
    EnemyLook{deserter,          "mob_deserter"},
    EnemyLook{goblin_shaman,     "mob_goblin_shaman"},
    EnemyLook{flayer,            "mob_orc",               {1, 0.62f, 0.58f}},
    EnemyLook{skull_rotten,      "mob_skull_rotten"},
    EnemyLook{boar,              "mob_boar"},
    EnemyLook{goblin_sapper,     "mob_goblin_thrower",    {1, 0.82f, 0.5f}},
    EnemyLook{tracker,           "mob_deserter",          {0.7f, 0.86f, 0.72f}},
    EnemyLook{skull_spectral,    "mob_skull",             {0.62f, 0.9f, 1}},
    EnemyLook{salamander,        "mob_salamander"},
    EnemyLook{magma_golem,       "mob_magma_golem"},
    EnemyLook{scorpion,          "mob_scorpion"},
    EnemyLook{mummy,             "mob_mummy"},
    EnemyLook{siren,             "mob_siren"},
    EnemyLook{jellyfish,         "mob_jellyfish"},
    EnemyLook{wolf,              "mob_wolf"},
    EnemyLook{mushroom,          "mob_mushroom"},
    EnemyLook{brigand,           "mob_brigand"},
    EnemyLook{bat,               "mob_bat"},
    EnemyLook{spider,            "mob_spider"},
    EnemyLook{troll,             "mob_troll"},
    EnemyLook{ogre,              "mob_ogre"},
    EnemyLook{toad,              "mob_toad"},
    EnemyLook{wisp,              "mob_wisp"},
    EnemyLook{drowned,           "mob_drowned"},
    EnemyLook{hydra,             "mob_hydra"},
    EnemyLook{gargoyle,          "mob_gargoyle"},
    EnemyLook{cultist,           "mob_cultist"},
    EnemyLook{spectral_knight,   "mob_spectral_knight"},
    EnemyLook{necromancer,       "mob_necromancer"},
    EnemyLook{royal_guard,       "mob_royal_guard"},
    EnemyLook{crossbowman,       "mob_crossbowman"},
    EnemyLook{mastiff,           "mob_mastiff"},
    EnemyLook{herald,            "mob_herald"},
    EnemyLook{griffin,           "mob_griffin"},
    EnemyLook{wheel,             "mob_wheel"},
    EnemyLook{yeti,              "mob_yeti"},
    EnemyLook{walrus,            "mob_walrus"},
    EnemyLook{blizzard,          "mob_blizzard"},
    EnemyLook{imp,               "mob_imp"},
    EnemyLook{void_eye,          "mob_void_eye"},
    EnemyLook{void_stalker,      "mob_void_stalker"},
    EnemyLook{panther,           "mob_panther",           {}, 2},
    EnemyLook{lizardman,         "mob_lizardman",         {}, 1.3f},
    EnemyLook{toad_shaman,       "mob_toad_shaman",       {}, 1.3f},
    EnemyLook{automaton,         "mob_automaton"},
    EnemyLook{dwarf_smith,       "mob_dwarf_smith"},
    EnemyLook{anvil_golem,       "mob_anvil_golem",       {}, 1.6f},
    EnemyLook{crystal_beetle,    "mob_crystal_beetle",    {}, 1.6f},
    EnemyLook{quartz_golem,      "mob_quartz_golem",      {}, 1.6f},
    EnemyLook{prism_sentinel,    "mob_prism_sentinel"},
    EnemyLook{scarecrow,         "boss_scarecrow"},
    EnemyLook{spider_queen,      "boss_spider_queen"},
    EnemyLook{rock_worm,         "boss_rock_worm"},
    EnemyLook{mud_behemoth,      "boss_mud_behemoth"},
    EnemyLook{fallen_oracle,     "boss_fallen_oracle"},
    EnemyLook{fallen_king,       "boss_fallen_king"},
    EnemyLook{ash_phoenix,       "boss_ash_phoenix"},
    EnemyLook{sphinx,            "boss_sphinx"},
    EnemyLook{kraken,            "boss_kraken"},
    EnemyLook{fallen_angel,      "boss_fallen_angel"},
    EnemyLook{ice_queen,         "boss_ice_queen"},
    EnemyLook{demon_lord,        "boss_demon_lord"},
    EnemyLook{crowned_serpent,   "boss_crowned_serpent",  {}, 2},
    EnemyLook{titan_smith,       "boss_titan_smith",      {}, 1.3f},
    EnemyLook{crystal_wyrm,      "boss_crystal_wyrm",     {}, 2.5f},
    EnemyLook{rat_king,          "boss_rat_king"},
    EnemyLook{bone_golem,        "boss_bone_golem"},
    EnemyLook{raven_sorcerer,    "boss_raven_sorcerer"},
    EnemyLook{vault_guardian,    "boss_vault_guardian"},
    EnemyLook{basilisk,          "boss_basilisk"},
    EnemyLook{corrupt_priest,    "boss_corrupt_priest"},
    EnemyLook{two_headed,        "boss_two_headed"},
    EnemyLook{glass_knight,      "boss_glass_knight"},
    EnemyLook{puppeteer,         "boss_puppeteer"},
    EnemyLook{bookworm,          "boss_bookworm"},
    EnemyLook{tower_automaton,   "boss_automaton"},
    EnemyLook{colossus,          "boss_colossus"},
    EnemyLook{moon_beetle,       "mob_moon_beetle"},
    EnemyLook{sun_moth,          "mob_sun_moth"},
    EnemyLook{dawn_hound,        "mob_dawn_hound"},
    EnemyLook{eclipse_guardian,  "mob_eclipse_guardian"},
    EnemyLook{dusk_acolyte,      "mob_dusk_acolyte"},
    EnemyLook{twin_shadow,       "mob_twin_shadow"},
    EnemyLook{eclipse_twins,     "boss_eclipse_twins"},
    EnemyLook{moon_queen,        "boss_moon_queen"},
    EnemyLook{zenith_titan,      "boss_zenith_titan"},
};
// clang-format on
static_assert(rows_match_ids(HEROES) && rows_match_ids(ENEMIES));

} // namespace

// The result may be null, so test it before use; otherwise it points into the constant table and
// need not be freed. A row can also be found and still be partly empty: the healer has no folder
// and only the default attack, and the caller must take both from her class. Her icon is filled in
// like the others.
HeroLook const* find_look(HeroId id)
{
    return find_row(HEROES, id);
}

// Null when the id has no row. The folder alone does not tell enemies apart: skull and
// skull_spectral both give mob_skull, and only the tint of 0.62, 0.9, 1 makes the second one
// bluish. Whoever draws the enemy, or keeps pictures by folder, has to apply the tint as well.
EnemyLook const* find_look(EnemyId id)
{
    return find_row(ENEMIES, id);
}
