/*
 * Defines the enchantress as constant tables, joined at the end into the one object that the
 * header declares. Her three blades share the kind K::enchant, so only the SpellId tells them
 * apart; spell_of and blade_of in the header translate between that id and a Blade, and both fall
 * back to the life blade for a value they do not list. A further blade would therefore need a case
 * in both switches as well as a row here. Empower and arsenal have a duration of 0 although their
 * effects last: their seconds sit in the power column.
 */
#include "data/classes/enchantress.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id             name                kind         mana cooldown power             cast duration unlock
    {S::heal,        "Lueur",             K::heal,      25,    2,    44,               1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "glow"},
    {S::blade_life,  "Lame de vie",       K::enchant,   35,    4,    LIFE_BLADE_SHARE, 0.8, 20,      3,
     "Enchante l'arme d'un héros : ses coups le soignent."},
    CLEANSE,
    {S::blade_guard, "Lame de garde",     K::enchant,   40,    6,    0.3,              0.8, 20,      6,
     "Enchante l'arme d'un héros : ses coups lui donnent un bouclier."},
    {S::blade_echo,  "Lame d'écho",       K::enchant,   40,    6,    ECHO_BLADE_SHARE, 0.8, 20,      8,
     "Enchante l'arme d'un héros : ses coups soignent l'allié le plus blessé."},
    INTERRUPT,
    {S::empower,     "Exaltation",        K::empower,   45,   15,    6,                0,    0,     12,
     "Pendant quelques secondes, les héros enchantés attaquent plus vite et leurs lames font le double."},
    REVIVE,
    {S::arsenal,     "Arsenal",           K::arsenal,   70,   45,    10,               0,    0,     16,
     "Pendant quelques secondes, chaque héros porte les trois lames à la fois."},
}};

// The power column changes meaning from one ultimate to the next: 8 is a length in seconds for the
// forge and the bastion, but 3 is the number of blows for the steel storm. The 30 s of the runes
// path is the blades' own 20 s plus RUNES_SECONDS, 10, and it equals FORGE_SECONDS, so these need
// to move together. The last list of a path names the spells it improves, each with a short note,
// and may hold one entry or several. The notes are fixed text and repeat header figures by hand.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::runes, "Runes", "Des lames qui durent",
     "Vos enchantements durent 30 s et font 20 % de plus.",
     {S::arsenal, "Forge éternelle", K::eternal_forge, 70, 45, 8, 0, 0, 16,
      "Pendant 8 s, toutes vos lames font le double, et chacune repart pour 30 s.", "eternal_forge"},
     {{{S::blade_life, "dure 30 s, +20 %"}, {S::blade_guard, "dure 30 s, +20 %"}, {S::blade_echo, "dure 30 s, +20 %"}}}},
    {SpecId::edge, "Tranchant", "Frapper vite et fort",
     "Sous Exaltation, les héros attaquent encore 10 % plus vite, et Rune brisée frappe 30 % plus fort.",
     {S::arsenal, "Tempête d'acier", K::steel_storm, 70, 40, 3, 0, 0, 16,
      "Chaque héros frappe trois fois d'affilée, et chaque coup réveille sa lame.", "steel_storm"},
     {{{S::empower, "attaque 10 % plus vite encore"}}}},
    {SpecId::ward, "Garde", "Des armes qui protègent",
     "Lame de garde +50 %, et les boucliers de vos lames +30 %.",
     {S::arsenal, "Bastion runique", K::rune_bastion, 70, 50, 8, 0, 0, 16,
      "Pendant 8 s, les héros enchantés subissent 25 % de dégâts en moins et leurs boucliers ne s'usent pas.",
      "rune_bastion"},
     {{{S::blade_guard, "+50 %, boucliers +30 %"}}}},
}};

// For the two talents that raise a blade's share, the new value comes first and the old one
// second, because the sentence says one instead of the other: life_blade_strong reads 35 % instead
// of 30 %. Swapping the figures would still compile and tell the player the opposite. Several
// sentences hold their number in words and must be edited by hand: one blow in ten is
// LIFE_CRIT_CHANCE, one in five is ECHO_BLADE_PURE_BLOWS, and half the shield is
// GUARD_SHARE_RATIO. Extensions add to the spell's seconds, so empower goes from 6 to 9 and
// arsenal from 10 to 14.
constexpr std::array TALENTS{
    //     id                    spell           needs                 name                     figures
    Talent{T::life_blade_strong, S::blade_life,  T::none,              "Lame avide",            {percent(LIFE_STRONG_SHARE), percent(LIFE_BLADE_SHARE)},
           "Elle rend {0} des dégâts au lieu de {1}."},
    Talent{T::life_crit,         S::blade_life,  T::life_blade_strong, "Lame tranchante",       {},
           "Un coup sur dix de son porteur compte double."},
    Talent{T::life_over,         S::blade_life,  T::life_blade_strong, "Trop-plein",            {},
           "Ce qu'elle soigne en trop devient un bouclier."},

    Talent{T::guard_strong,      S::blade_guard, T::none,              "Lame solide",           {percent(GUARD_STRONG_BONUS)},
           "Bouclier +{0}."},
    Talent{T::guard_spikes,      S::blade_guard, T::guard_strong,      "Lame épineuse",         {percent(GUARD_SPIKES_RATIO)},
           "L'attaquant subit {0} de ce que son bouclier absorbe."},
    Talent{T::guard_share,       S::blade_guard, T::guard_strong,      "Lame fraternelle",      {},
           "Les deux voisins du héros reçoivent la moitié du bouclier."},

    Talent{T::echo_blade_strong, S::blade_echo,  T::none,              "Lame généreuse",        {percent(ECHO_BLADE_STRONG_SHARE), percent(ECHO_BLADE_SHARE)},
           "Elle rend {0} des dégâts au lieu de {1}."},
    Talent{T::echo_blade_wide,   S::blade_echo,  T::echo_blade_strong, "Lame chorale",          {},
           "Elle soigne les deux alliés les plus blessés."},
    Talent{T::echo_blade_pure,   S::blade_echo,  T::echo_blade_strong, "Lame pure",             {},
           "Un coup sur cinq retire aussi le poison de qui elle soigne."},

    Talent{T::empower_long,      S::empower,     T::none,              "Exaltation longue",     {seconds(EMPOWER_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::empower_calm,      S::empower,     T::empower_long,      "Exaltation sereine",    {percent(EMPOWER_CALM_REGEN)},
           "Tant qu'elle dure, votre mana revient {0} plus vite."},
    Talent{T::empower_war,       S::empower,     T::empower_long,      "Exaltation guerrière",  {percent(EMPOWER_WAR_BONUS)},
           "Tant qu'elle dure, les héros enchantés frappent {0} plus fort."},

    Talent{T::arsenal_long,      S::arsenal,     T::none,              "Arsenal durable",       {seconds(ARSENAL_LONG_SECONDS)},
           "Dure {0} de plus."},
    Talent{T::arsenal_shield,    S::arsenal,     T::arsenal_long,      "Arsenal protecteur",    {},
           "Chaque héros qu'il arme reçoit aussi un bouclier."},
    Talent{T::arsenal_haste,     S::arsenal,     T::arsenal_long,      "Arsenal vif",           {percent(ARSENAL_HASTE)},
           "Tant qu'il dure, les héros enchantés attaquent {0} plus vite."},
};

// mana_above uses its number as a floor, unlike the health conditions: the life blade is suggested
// only while mana stands above 30, which leaves a reserve for the heal and the other rules. The
// echo blade waits for three wounded heroes, since its healing goes to the most wounded ally.
// Neither the guard blade nor empower has a rule here, so a player who keeps this list as it
// stands gets no automatic suggestion for them.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::wounded_at_least,  3, S::blade_echo},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::mana_above,       30, S::blade_life},
    {true, C::wounded_at_least,  4, S::arsenal},
}};
// clang-format on

} // namespace

// Besides the two spell links that the druid also sets, this class fills for_wave with the echo
// blade and for_shield with the guard blade. Each of these ids names a row of SPELLS above, so
// removing or renaming a blade means revisiting them. The strike's sentence promises that
// enchantments restart for their full duration, which is 20 s, or 30 s on the runes path.
constexpr HealerClass ENCHANTRESS{
    .id = ClassId::enchantress,
    .name = "Enchanteresse",
    .tagline = "Enchanter les armes",
    .desc = "Elle soigne peu elle-même : elle enchante les armes des héros, et le groupe se soigne en frappant. Une "
            "lame par héros : de vie, de garde ou d'écho.",
    .ascensions = 23,
    .attack = AttackKind::spark,
    .strike =
        {StrikeId::rune_break, StatId::strikes_enchantress, "Rune brisée", "Étincelle",
         "Ce coup fait quatre fois vos dégâts, et chacun de vos enchantements repart pour toute sa durée."},
    .tides_spell = SpellId::blade_life,
    .echo_spell = SpellId::blade_echo,
    .for_wave = SpellId::blade_echo,
    .for_shield = SpellId::blade_guard,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// Checks the finished object, not the separate tables, so the links between spells, paths and
// talents are already in place when is_sound looks at them. A failure appears as a build error.
static_assert(is_sound(ENCHANTRESS));
