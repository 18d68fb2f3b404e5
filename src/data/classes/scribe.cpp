/*
 * Lays out the scribe as constant data: spells that write glyphs on heroes, three paths, a talent
 * tree and a starting set of gambits, all joined in SCRIBE. The tables meet through ids, so a
 * talent, a path note and a gambit can all name the same spell row. Some powers are the constants
 * of scribe.h, and the talents quote those same constants as the old value, which keeps the two in
 * step. The spells shared with other classes enter as whole rows, since his costs are in mana like
 * theirs.
 */
#include "data/classes/scribe.h"

#include "data/classes/rows.h"

namespace {

using S = SpellId;
using K = SpellKind;
using T = TalentId;
using C = GambitCondition;

// clang-format off
constexpr SpellBook SPELLS{{
    // id            name                 kind           mana cooldown power           cast duration unlock
    {S::heal,       "Paraphe",            K::heal,        25,    2,    44,             1.5,  0,      1,
     "Rend beaucoup de PV à un allié.", "paraph"},
    {S::glyph_mend, "Glyphe de vie",      K::glyph_mend,  30,    3,    70,             1,    0,      3,
     "Écrit sur un allié un glyphe qui le soigne dès qu'il passe sous 40 % de ses PV."},
    CLEANSE,
    {S::glyph_ward, "Glyphe de garde",    K::glyph_ward,  35,    4,    GLYPH_WARD_CUT, 0.8,  0,      6,
     "Écrit un glyphe sur un allié : le prochain gros coup qu'il reçoit est réduit de 60 %."},
    {S::glyph_rise, "Glyphe de retour",   K::glyph_rise,  60,   30,    RISE_RATIO,     2,    0,      8,
     "Écrit un glyphe sur un allié : s'il tombe, il se relève aussitôt. Un seul à la fois sur tout le groupe."},
    INTERRUPT,
    {S::quill,      "Plume vive",         K::quill,       25,    5,    30,             0,    0,     12,
     "Soigne un allié et rallume ses glyphes pour 30 s."},
    REVIVE,
    {S::codex,      "Codex",              K::codex,       70,   45,    1.5,            0,    0,     16,
     "Déclenche tous vos glyphes à la fois, à 150 %, sans les effacer."},
}};

// The three ultimates keep the id S::codex and the unlock at 16, so they take the place of Codex
// rather than adding a spell. For eternal_seal and manuscript the power column holds 10 and 8, the
// same seconds their texts give, while the duration column stays 0; change number and text
// together. The path effects themselves are words here: the three glyphs of Encre match
// GLYPH_MAX_INK and the two returns of Sceau match GLYPH_RISE_MAX_SEAL, and editing either
// constant leaves these sentences behind.
constexpr std::array<HealerPath, 3> PATHS{{
    {SpecId::ink, "Encre", "Des glyphes plus forts",
     "Vos glyphes font 25 % de plus, et chaque héros en porte trois au lieu de deux.",
     {S::codex, "Grand livre", K::great_book, 90, 45, 0, 1, 0, 16,
      "Écrit d'un trait un Glyphe de vie et un Glyphe de garde sur chaque héros.", "great_book"},
     {{{S::glyph_mend, "+25 %, trois glyphes par héros"}, {S::glyph_ward, "+25 %, trois glyphes par héros"},
       {S::glyph_rise, "+25 %, trois glyphes par héros"}}}},
    {SpecId::seal, "Sceau", "Ne laisser tomber personne",
     "Deux Glyphes de retour à la fois, et ils relèvent à 40 % des PV.",
     {S::codex, "Sceau éternel", K::eternal_seal, 70, 60, 10, 0, 0, 16,
      "Pendant 10 s, aucun héros ne peut tomber sous 1 PV.", "eternal_seal"},
     {{{S::glyph_rise, "deux à la fois, relève à 40 %"}}}},
    {SpecId::script, "Écriture", "La plume rapide",
     "Plume vive n'a plus de recharge, et Rature frappe 30 % plus fort.",
     {S::codex, "Manuscrit", K::manuscript, 60, 45, 8, 0, 0, 16,
      "Pendant 8 s, chaque soin que vous lancez écrit aussi un Glyphe de vie sur sa cible.", "manuscript"},
     {{{S::quill, "sans recharge"}}}},
}};

// Where a talent replaces a value, the figures give the new one first and the base second:
// glyph_mend_high passes 0.55 then 0.4, to read "sous 55 % au lieu de 40 %". The base is the
// constant the spell itself uses, as with GLYPH_WARD_CUT and RISE_RATIO in the power column, so
// tuning it corrects the talent too. The descriptions of the spells do not follow: "40 %" and "60
// %" are typed there. In each group of three, the second and third talents need the first, not
// each other.
constexpr std::array TALENTS{
    //     id                     spell          needs                 name                  figures
    Talent{T::glyph_mend_strong,  S::glyph_mend, T::none,              "Belle écriture",     {percent(GLYPH_MEND_STRONG_BONUS)},
           "+{0} de soin."},
    Talent{T::glyph_mend_high,    S::glyph_mend, T::glyph_mend_strong, "Seuil haut",         {percent(GLYPH_MEND_HIGH_RATIO), percent(GLYPH_MEND_RATIO)},
           "Il agit sous {0} des PV au lieu de {1}."},
    Talent{T::glyph_mend_regen,   S::glyph_mend, T::glyph_mend_strong, "Encre lente",        {seconds(GLYPH_MEND_REGEN_SECONDS)},
           "Le héros soigné garde une régénération pendant {0}."},

    Talent{T::glyph_ward_strong,  S::glyph_ward, T::none,              "Garde épaisse",      {percent(GLYPH_WARD_STRONG_CUT), percent(GLYPH_WARD_CUT)},
           "Il réduit le coup de {0} au lieu de {1}."},
    Talent{T::glyph_ward_counter, S::glyph_ward, T::glyph_ward_strong, "Garde vengeresse",   {},
           "Quand il agit, l'attaquant subit votre attaque."},
    Talent{T::glyph_ward_twice,   S::glyph_ward, T::glyph_ward_strong, "Double trait",       {},
           "Il agit deux fois avant de s'effacer."},

    Talent{T::rise_strong,        S::glyph_rise, T::none,              "Retour vif",         {percent(RISE_STRONG_RATIO), percent(RISE_RATIO)},
           "Le héros se relève avec {0} de ses PV au lieu de {1}."},
    Talent{T::rise_shield,        S::glyph_rise, T::rise_strong,       "Retour gardé",       {},
           "Le héros relevé reçoit aussi un bouclier."},
    Talent{T::rise_cheap,         S::glyph_rise, T::rise_strong,       "Retour léger",       {seconds(RISE_CHEAP_SECONDS)},
           "Recharge -{0}."},

    Talent{T::quill_strong,       S::quill,      T::none,              "Plume ferme",        {percent(QUILL_STRONG_BONUS)},
           "+{0} de soin."},
    Talent{T::quill_write,        S::quill,      T::quill_strong,      "Plume d'office",     {},
           "Elle écrit aussi un Glyphe de vie sur l'allié."},
    Talent{T::quill_clean,        S::quill,      T::quill_strong,      "Plume nette",        {},
           "Elle retire aussi le poison de l'allié."},

    Talent{T::codex_fast,         S::codex,      T::none,              "Codex vif",          {seconds(CODEX_FAST_SECONDS)},
           "Recharge -{0}."},
    Talent{T::codex_keep,         S::codex,      T::codex_fast,        "Codex relié",        {seconds(CODEX_KEEP_SECONDS)},
           "Les glyphes qu'il déclenche durent {0} de plus."},
    Talent{T::codex_wide,         S::codex,      T::codex_fast,        "Codex ouvert",       {},
           "Il écrit aussi un Glyphe de vie sur chaque héros qui n'en porte aucun."},
};

// The glyph_mend rule starts at 70, above the 40 % at which the glyph acts and above the 55 % of
// glyph_mend_high, so the glyph can be in place before the hero falls that low. At 45 % an ally
// meets both this rule and the heal rule at 50. No rule here casts glyph_rise or quill, so a
// player who wants them automatic has to add one.
constexpr GambitRules SUGGESTED{{
    {true, C::ally_hp_below,    50, S::heal},
    {true, C::ally_poisoned,     0, S::cleanse},
    {true, C::ally_hp_below,    70, S::glyph_mend},
    {true, C::enemy_casting,     0, S::interrupt},
    {true, C::ally_down,         0, S::revive},
    {true, C::front_hp_below,   60, S::glyph_ward},
    {true, C::wounded_at_least,  4, S::codex},
}};
// clang-format on

} // namespace

// No resource or row is given, so both keep the defaults of HealerClass, unlike the monk, who sets
// them. The strike is filled by position, and its texts share a type: swapping two of them would
// still compile and show the wrong words. Its "quatre fois" is typed text, and the +30 % that the
// Écriture path promises for Rature matches SCRIPT_ERASURE_BONUS. Neighbouring string pieces of
// desc are joined as they stand, so the space that ends the first piece is needed.
constexpr HealerClass SCRIBE{
    .id = ClassId::scribe,
    .name = "Scribe",
    .tagline = "Écrire le soin à l'avance",
    .desc = "Il écrit sur les héros des glyphes, et chacun agit seul, le moment venu : un soin quand le héros "
            "faiblit, une garde contre un gros coup, un retour quand il tombe.",
    .ascensions = 27,
    .attack = AttackKind::ink,
    .strike =
        {StrikeId::erasure, StatId::strikes_scribe, "Rature", "Goutte d'encre",
         "Ce coup fait quatre fois vos dégâts et écrit un Glyphe de vie sur l'allié le plus blessé."},
    .tides_spell = SpellId::glyph_mend,
    .echo_spell = SpellId::quill,
    .for_wave = SpellId::quill,
    .for_shield = SpellId::glyph_ward,
    .spells = SPELLS,
    .paths = PATHS,
    .talents = TALENTS,
    .suggested_gambits = SUGGESTED,
};
// A table edited into an inconsistent state fails here, at compile time, as far as is_sound checks
// it. The typed numbers in the French texts are plain strings, so compare them with scribe.h by
// hand.
static_assert(is_sound(SCRIBE));
