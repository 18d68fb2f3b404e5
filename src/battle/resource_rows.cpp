/*
 * Fills the page with the pool bar and, for the templar, the necromancer and the dragon, a second
 * row of what they gather, read from seat 0 of the fight. A pool that is neither blood nor chi
 * ends its text with what runs now: alchemist brews first, then the first active entry of EFFECTS,
 * then a bard's melody. Those pieces bring their own leading separator or are empty, so they are
 * joined without checks.
 */
#include "battle/resource_rows.h"

#include "data/classes/dragon.h"
#include "data/classes/templar.h"
#include "look/styles.h"
#include "player/classes/hemomancer.h"
#include "player/classes/necromancer.h"
#include "player/game_state.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

using K = SpellKind;

constexpr float ICON = 30;
constexpr Colour SOULS{0.78f, 1, 0.72f, 1};
constexpr TextStyle SMALL{Face::bold, 18, Ink::light, false, 2.5f, Ink::dark};

// Rounds towards zero, so 99.9 of 100 reads 99 and a pool is not called full too early.
int cut(double amount)
{
    return static_cast<int>(amount);
}

// --- What runs for her ---

struct Effect {
    // Seconds left; zero or less means that it does not run. A plain function pointer cannot
    // capture, so what it reads must come through the seat.
    double (*left)(Seat const&);
    Text words;      // none: the spell's name
    SpellId spell{}; // as she casts it now
};
// clang-format off
constexpr Effect EFFECTS[] = { // the first that runs is told
    {[](Seat const& her) { return her.dragon.roar.time; }, {}, SpellId::roar},
    {[](Seat const& her) { return her.chronomancer.echo_time; }, "Écho"},
    {[](Seat const& her) { return her.chronomancer.loop_time; }, "Boucle"},
    {[](Seat const& her) { return her.shaman.trance_time; }, {}, SpellId::trance},
    {[](Seat const& her) { return her.templar.vow_time; }, {}, SpellId::rampart},
    {[](Seat const& her) { return her.templar.rampart_time; }, "Rempart"},
    {[](Seat const& her) { return her.weaver.web_time; }, "Toile"},
    {[](Seat const& her) { return her.necromancer.cortege_time; }, "Cortège"},
    {[](Seat const& her) { return her.enchantress.arsenal_time; }, "Arsenal"},
    {[](Seat const& her) { return her.enchantress.forge_time; }, "Forge éternelle"},
    {[](Seat const& her) { return her.enchantress.bastion_time; }, "Bastion runique"},
    {[](Seat const& her) { return her.enchantress.empower_time; }, "Exaltation"},
    {[](Seat const& her) { return illusionist::left(her, K::great_veil); }, {}, SpellId::mirage},
    {[](Seat const& her) { return illusionist::left(her, K::mirror_hall); }, {}, SpellId::mirage},
    {[](Seat const& her) { return illusionist::left(her, K::masked_ball); }, {}, SpellId::mirage},
    {[](Seat const& her) { return illusionist::left(her, K::mirage); }, {}, SpellId::mirage},
    {[](Seat const& her) { return illusionist::left(her, K::mist); }, {}, SpellId::mist},
    {[](Seat const& her) { return std::max(her.scribe.seal_time, her.scribe.manuscript_time); }, {}, SpellId::codex},
};
// clang-format on

Text spell_name(Seat const& her, SpellId id)
{
    // The name comes from her loadout, so the table needs to hold just an id. A null definition
    // gives an empty name.
    Spell const* const spell = her.loadout->spells.spell_def(id);
    return spell ? spell->name : Text{};
}

std::string lasting(Text name, double left)
{
    return left > 0 ? fill("  ·  %s %s", {name, seconds_text(left)}) : std::string{};
}

std::string brewing(Alchemist const& his) // all of it shows
{
    // Without an ingredient the window is not shown, even if its time is above zero.
    std::string const recipe =
        his.ingredient == Ingredient::none ? std::string{} : lasting(ingredient_name(his.ingredient), his.window);
    return recipe + lasting("Élixir", his.elixir_time) + lasting("Grand Œuvre", his.opus_time);
}

std::string melody(Seat const& her)
{
    if (!her.bard.any_melody())
        return {};
    // A running hymn takes the place of the melody's name, while the crescendo is shown for both.
    Text const name = her.bard.hymn_time > 0 ? Text{"Hymne"} : spell_name(her, her.bard.melody);
    return fill("  ·  %s +%s", {name, percent_text(bard::crescendo(her))});
}

// --- What she pays with ---

std::string pool_text(Combat const& fight, Seat const& her)
{
    Healer const& healer = her.loadout->healer;
    // Blood and chi pools return before the running effect is added, so it shows in the last form
    // alone.
    if (healer.uses_blood()) // it grows without end
        return fill(
            "PV %d / %d  (vol de vie %s)",
            {Amount{her.mana}, Amount{healer.max_mana()}, percent_text(hemomancer::lifesteal(*her.loadout))});
    int const now = cut(her.mana);
    int const most = cut(healer.max_mana());
    if (healer.uses_chi())
        return fill("Chi %d / %d  (+%s par coup)", {now, most, decimal(healer.pool_rise())});
    std::string const rise = decimal(fight.mana_regen_now(her));
    return fill("%d / %d  (+%s/s)%s", {now, most, rise, running_effect(fight)});
}

void pool_row(Box& page, Combat const& fight, Seat const& her)
{
    Box& row = page.row();
    row.picture({"icon_mana"}, ICON);
    Paint const ink = her.loadout->healer.uses_blood() ? Paint{Ink::harm} : Ink::mana;
    Bar& bar = row.bar(her.mana / her.loadout->healer.max_mana(), ink).framed(TRACK, FILLING).glides();
    bar.height(28).grow().name("mana");
    bar.text(pool_text(fight, her), TAG).centred().shrinks().cover({10, 0, 10, 0});
}

// --- What her class gathers ---

void gathered(Box& page, double share, Paint ink, Words const& words, Where where = {})
{
    Box& row = page.row({}, where);
    row.space(ICON);
    Bar& bar = row.bar(share, ink).framed(TRACK, FILLING).glides();
    bar.height(26).grow();
    bar.text(words, SMALL).centred().cover();
}

void faith_row(Box& page, Seat const& her)
{
    double const faith = her.templar.faith;
    gathered(page, faith / FAITH_MAX, Ink::gold_fill, fill("Foi %d / %d", {cut(faith), cut(FAITH_MAX)}));
}

void breath_row(Box& page, Seat const& her)
{
    Dragon const& held = her.dragon;
    // While the form lasts, the row counts down its time and returns, so the breath is not shown.
    if (held.form_time > 0) {
        // Rounded up, so 0.3 s left reads 1 rather than 0.
        int const left = static_cast<int>(std::ceil(held.form_time));
        // The divisor is at least 1, so a form_full of zero does no harm; 4 s left of 8 fill half
        // the bar.
        return gathered(
            page, held.form_time / std::max(1.0, held.form_full), Ink::gold_fill, fill("Dragon %d s", {left}));
    }
    // Gold starts at DRAGON_BREATH_FULL, while the bar and its text are measured against
    // DRAGON_BREATH_MAX.
    bool const full = held.breath >= DRAGON_BREATH_FULL;
    gathered(
        page, held.breath / DRAGON_BREATH_MAX, full ? Ink::gold_fill : Ink::breath,
        fill("Souffle %d / %d", {cut(held.breath), cut(DRAGON_BREATH_MAX)}));
}

void souls_row(Box& page, Seat const& her)
{
    int const held = cut(her.necromancer.souls);
    // Cut to whole souls, since one picture is drawn for each: 3 held of 5 give three bright ones
    // and two dim ones.
    int const most = cut(necromancer::soul_cap(*her.loadout));
    Box& row = page.row().gap(6);
    row.space(ICON);
    row.text(fill("Âmes %d / %d", {held, most}), SMALL).ink(SOULS).align(Align::centre);
    Box& pips = row.row().gap(1).grow();
    for (int soul = 0; soul < most; ++soul)
        pips.picture({"soul", "traits"}, 16).art_tint(grey(1, soul < held ? 1 : 0.22f));
}

} // namespace

std::string running_effect(Combat const& fight)
{
    Seat const& her = fight.seat_at(0);
    // Brews come before the table because several may be joined, while the table tells just one
    // effect.
    if (std::string brewed = brewing(her.alchemist); !brewed.empty())
        return brewed;
    // Table order decides, not the time left: a roar with 1 s hides an echo with 9 s.
    for (Effect const& effect : EFFECTS)
        if (double const left = effect.left(her); left > 0)
            return lasting(effect.words.empty() ? spell_name(her, effect.spell) : effect.words, left);
    return melody(her);
}

void resource_rows(Box& page, Combat const& fight)
{
    Seat const& her = fight.seat_at(0);
    pool_row(page, fight, her);
    switch (her.plays) {
    case ClassId::templar: return faith_row(page, her);
    case ClassId::necromancer: return souls_row(page, her);
    case ClassId::dragon: return breath_row(page, her);
    default: return;
    }
}
