// What players read about the tricks of enemies: in the bestiary, on the bar of a cast, before a boss.
#include "data/enemies.h"

namespace {

using A = AbilityId;
using S = Signature;

// For ratios of 0 or more. The half rounds to the nearest number: 0.29 * 100 can come out just
// below 29, and the cast alone would make that 28.
constexpr int percent(double ratio)
{
    return static_cast<int>(ratio * 100 + 0.5);
}
// Cuts off fractions, so 2.5 is shown as 2: a duration has to be whole for its text to be exact.
constexpr int seconds(double time)
{
    return static_cast<int>(time);
}

// A row of ABILITIES, found by the enemy's ability. Phrases of plain hits bring their own " ; ",
// while those of casts follow the introduction that ability_text() puts before them.
struct AbilityTexts {
    AbilityId id{};
    Text phrase{}; // ends the enemy's line in the bestiary
    // In the order of the %d in the phrase; places not needed stay 0. The meteor uses all five, so
    // a longer phrase needs a larger array and one more argument in ability_text().
    std::array<int, 5> figures{};
    // Its %s takes the name of the cast. Left empty for abilities that work through plain hits.
    Text outcome{}; // when the cast has landed
};

// A row of SIGNATURES. The label stands alone, as signature_effect() hands it out, while the
// clause ends the sentence begun in signature_text().
struct SignatureTexts {
    Signature id{};
    Text label{};
    Text clause{};
    // In the order of the %d in the clause; a clause with only one leaves the second at 0.
    std::array<int, 2> figures{};
};

struct TraitName {
    EliteTrait id{};
    Text name{};
};

// clang-format off
constexpr std::array ABILITIES{
    AbilityTexts{A::poison, " ; %d %% de ses coups empoisonnent (%d %% des PV max par seconde pendant %d s).",
        {percent(POISON_CHANCE), percent(POISON_RATIO_PER_SECOND), seconds(POISON_DURATION)}},
    AbilityTexts{A::stun, " ; %d %% de ses coups étourdissent %d s.",
        {percent(STUN_CHANCE), seconds(STUN_DURATION)}},
    AbilityTexts{A::wound, " ; %d %% de ses coups infligent l'anti-soin : soins reçus -%d %% pendant %d s.",
        {percent(WOUND_CHANCE), percent(1 - WOUND_HEAL_MULT), seconds(WOUND_DURATION)}},
    AbilityTexts{A::cast_smash, "chaque héros perd %d %% de ses PV max, armure déduite.",
        {percent(CAST_SMASH_RATIO)},
        "%s frappe le groupe"},
    AbilityTexts{A::cast_poison, "tout le groupe est empoisonné %d s.",
        {seconds(POISON_DURATION)},
        "%s empoisonne le groupe"},
    AbilityTexts{A::cast_summon, "appelle %d × %s en renfort (%d ennemis au plus).",
        {CAST_SUMMON_COUNT, CAST_SUMMON_MAX_ENEMIES}, // whom it calls stands between them
        "%s : renforts en approche"},
    AbilityTexts{A::cast_roots, "un compagnon perd %d %% de ses PV max, armure déduite, et reste étourdi %d s.",
        {percent(CAST_ROOTS_RATIO), seconds(CAST_ROOTS_STUN)},
        "%s : un compagnon étourdi"},
    AbilityTexts{A::cast_wound, "anti-soin sur tout le groupe : soins reçus -%d %% pendant %d s.",
        {percent(1 - WOUND_HEAL_MULT), seconds(CAST_WOUND_DURATION)},
        "%s : soins réduits"},
    AbilityTexts{A::cast_bomb, "une bombe sur un héros, qui perd %d %% de ses PV max. Remonté à 90 %% en moins de %d s, il la désamorce ; sinon, chaque héros perd %d %%.",
        {percent(BOMB_PLANT_RATIO), seconds(BOMB_FUSE), percent(BOMB_BLAST_RATIO)},
        "%s : une bombe est posée"},
    AbilityTexts{A::cast_mark, "un héros marqué subit le double de dégâts pendant %d s ; un bouclier les absorbe.",
        {seconds(MARK_DURATION)},
        "%s : un héros est marqué"},
    AbilityTexts{A::cast_curse, "une malédiction ronge un héros de %d %% de ses PV max par seconde pendant %d s et se propage toutes les %d s ; Purification la dissipe.",
        {percent(CURSE_RATIO_PER_SECOND), seconds(CURSE_DURATION), seconds(CURSE_SPREAD_INTERVAL)},
        "%s : un héros est maudit"},
    AbilityTexts{A::cast_charge, "vous perdez %d %% de vos PV max, armure déduite, puis il vous poursuit %d s.",
        {percent(CAST_CHARGE_RATIO), seconds(CAST_CHARGE_FOCUS)},
        "%s vous frappe"},
    AbilityTexts{A::cast_meteor, "une bombe sur %d héros, qui perdent %d %% de leurs PV max. Remontés à %d %% en moins de %d s, ils la désamorcent ; sinon, chaque héros perd %d %%.",
        {CAST_METEOR_COUNT, percent(BOMB_PLANT_RATIO), percent(BOMB_DEFUSE_RATIO), seconds(BOMB_FUSE), percent(BOMB_BLAST_RATIO)},
        "%s : %d héros brûlent"},
    AbilityTexts{A::cast_drain, "vous perdez %d %% de votre mana max, et chaque héros %d %% de ses PV max, armure déduite.",
        {percent(CAST_DRAIN_MANA_RATIO), percent(CAST_DRAIN_HIT_RATIO)},
        "%s aspire votre mana"},
};

// Blast has to stay the first row, because texts_of() falls back on the front one.
constexpr std::array SIGNATURES{
    SignatureTexts{S::blast, "imparable · tout le groupe",
        "chaque héros perd %d %% de ses PV max, armure déduite. Remontez le groupe et posez des boucliers avant l'impact.",
        {percent(SIGNATURE_BLAST_RATIO)}},
    SignatureTexts{S::crush, "imparable · coup sur le tank",
        "le héros de devant le plus solide perd %d %% de ses PV max, armure déduite. Un bouclier ou Bouclier divin l'absorbe.",
        {percent(SIGNATURE_CRUSH_RATIO)}},
    SignatureTexts{S::execute, "imparable · coup sur le plus blessé",
        "le héros le plus blessé au début de l'annonce perd %d %% de ses PV max, armure déduite. Son cadre est cerclé de rouge.",
        {percent(SIGNATURE_EXECUTE_RATIO)}},
    SignatureTexts{S::split, "imparable · dégâts partagés",
        "%d %% des PV max à partager entre les héros au-dessus de %d %% de PV. Gardez-les tous hauts.",
        {percent(SIGNATURE_SPLIT_TOTAL), percent(SIGNATURE_SPLIT_ABOVE)}},
    SignatureTexts{S::silence, "imparable · puis silence",
        "chaque héros perd %d %% de ses PV max, puis vos sorts sont bloqués %d s. Soignez avant l'impact.",
        {percent(SIGNATURE_SILENCE_RATIO), seconds(SIGNATURE_SILENCE_SECONDS)}},
};

constexpr std::array TRAITS{
    TraitName{EliteTrait::vampirism, "Vampirisme"},
    TraitName{EliteTrait::fury,      "Furie"},
    TraitName{EliteTrait::carapace,  "Cuirasse"},
    TraitName{EliteTrait::hex,       "Maléfice"},
    TraitName{EliteTrait::explosive, "Explosif"},
    TraitName{EliteTrait::siphon,    "Siphon"},
    TraitName{EliteTrait::sunder,    "Brise-garde"},
};
// clang-format on
static_assert(rows_match_ids(ABILITIES) && rows_match_ids(SIGNATURES) && rows_match_ids(TRAITS));

// The result is a reference to a row in any case, so callers need no null check.
SignatureTexts const& texts_of(Signature signature) // who has none of his own strikes everybody
{
    SignatureTexts const* const row = find_row(SIGNATURES, signature);
    return row ? *row : SIGNATURES.front();
}

} // namespace

// Puts the line together from up to two parts: for a cast, an introduction with its name, duration
// and interval, then the phrase of the ability with its figures. An ability without a row in
// ABILITIES gets the text for simple blows instead.
std::string ability_text(Enemy const& enemy)
{
    AbilityTexts const* const texts = find_row(ABILITIES, enemy.ability);
    if (!texts)
        return std::string{Text{", coups simples."}.str()};

    // Stays empty for abilities that are no casts, whose phrase then makes up the whole text.
    std::string text;
    if (is_cast(enemy.ability))
        text = fill(
            " ; incante %s (%d s) toutes les %d s : ",
            {enemy.cast_name, seconds(CAST_DURATION), seconds(CAST_INTERVAL)});
    auto const& figures = texts->figures;
    // This phrase has a %s between its two numbers, so the name of the summoned enemy must go in
    // as the second argument. The general call below would put the enemy limit there.
    if (enemy.ability == A::cast_summon)
        return text + fill(texts->phrase, {figures[0], enemy_name({enemy.summons}), figures[1]});
    // All five are handed over whatever the phrase needs; the order matters, as the placeholders
    // take them from the left.
    return text + fill(texts->phrase, {figures[0], figures[1], figures[2], figures[3], figures[4]});
}

// The name of the blow comes from the enemy, the clause from its signature. An enemy whose
// signature has no row thus keeps its own sig_name, but is described with the blast's clause and
// figures.
std::string signature_text(Enemy const& enemy)
{
    SignatureTexts const& texts = texts_of(enemy.signature);
    return fill(
               "Coup signature %s, imparable, annoncé %d s à l'avance toutes les %d s : ",
               {enemy.sig_name, seconds(SIGNATURE_CAST), seconds(SIGNATURE_INTERVAL)}) +
        fill(texts.clause, {texts.figures[0], texts.figures[1]});
}

Text signature_effect(Signature signature)
{
    return texts_of(signature).label;
}

// Takes an id instead of an enemy, and the name of the cast from the caller, so it still gives a
// sentence when the id is not found.
std::string cast_outcome_text(EnemyId enemy, Text cast_name)
{
    Enemy const* const caster = find_enemy(enemy);
    // An unknown enemy is looked up as A::none, which has no row in ABILITIES and so leads to the
    // general sentence.
    AbilityTexts const* const texts = find_row(ABILITIES, caster ? caster->ability : A::none);
    // Two cases lead to the general sentence: no row at all, or a row without an outcome, such as
    // that of poison, stun or wound.
    bool const known = texts && !texts->outcome.empty();
    // The count is passed for every cast, but only the meteor's outcome has a %d for it; the
    // others use just the name.
    return fill(known ? texts->outcome : Text{"%s frappe le groupe"}, {cast_name, CAST_METEOR_COUNT});
}

// Empty for a trait without a row, so callers must be ready to show no name.
Text elite_trait_name(EliteTrait trait)
{
    TraitName const* const row = find_row(TRAITS, trait);
    return row ? row->name : Text{};
}
