// How a cast looks and sounds, and the finds and levels that a banner tells.
#include "base/id_rows.h"
#include "battle/attacks.h"
#include "battle/cast_looks.h"
#include "battle/presenter.h"
#include "battle/tones.h"
#include "data/classes/alchemist.h"
#include "data/classes/dragon.h"
#include "data/gambits.h"
#include "data/relics.h"
#include "player/game_state.h"
#include "stage/stage.h"
#include "words/lists.h"

namespace {

using K = SpellKind;
using L = CastLook;

// Many kinds share a look, so a row lists all kinds that it serves. A kind with a look of its own
// has a row to itself.
struct KindLook {
    CastLook look{};
    IdSet<SpellKind> kinds{};
};
constexpr KindLook LOOKS[] = {
    {L::heal, {K::heal, K::chord, K::transfer, K::rewind, K::scissors, K::quill}},
    {L::hot, {K::hot, K::bloom, K::life_palm, K::blood_link}},
    {L::party_hot, {K::party_hot, K::shower, K::forest, K::melody, K::meditation, K::consecration}},
    {L::shield, {K::shield, K::bark, K::guard, K::hourglass, K::stasis, K::knot, K::decoy, K::mirror, K::dodge}},
    {L::party_shield,
     {K::party_shield, K::oak, K::shell, K::offering, K::rampart, K::aegis, K::rune_bastion, K::mist, K::mirror_hall,
      K::great_book}},
    {L::aoe,
     {K::aoe, K::burst, K::finale, K::chi_wave, K::crane_flight, K::great_tide, K::scarlet_tide, K::return_,
      K::mend_all, K::mend_web, K::codex}},
    {L::invuln,
     {K::invuln,        K::solo,   K::hymn,       K::charge,      K::fists,        K::world,     K::pact,
      K::eternal_vow,   K::haste,  K::echo,       K::loop,        K::web,          K::empower,   K::arsenal,
      K::eternal_forge, K::mirage, K::great_veil, K::masked_ball, K::eternal_seal, K::manuscript}},
    {L::judgement,
     {K::judgement, K::brambles, K::magician, K::feast, K::verdict, K::time_stop, K::great_cut, K::steel_storm}},
    {L::interrupt, {K::interrupt, K::bleed}},
    {L::thread, {K::thread, K::weave}},
    {L::cleanse, {K::cleanse}},
    {L::revive, {K::revive}},
    {L::trance, {K::trance}},
    {L::chain_lightning, {K::chain_lightning}},
    {L::entangle, {K::entangle}},
    {L::oath, {K::oath}},
    {L::siphon, {K::siphon}},
    {L::plague, {K::plague}},
    {L::crow_swarm, {K::crow_swarm}},
    {L::specter, {K::specter}},
    {L::dead_army, {K::dead_army}},
    {L::bone_ward, {K::bone_ward}},
    {L::cortege, {K::cortege}},
    {L::reaping, {K::reaping}},
    {L::enchant, {K::enchant}},
    {L::glyph_mend, {K::glyph_mend}},
    {L::glyph_ward, {K::glyph_ward}},
    {L::glyph_rise, {K::glyph_rise}},
    {L::sentence, {K::sentence}},
    {L::elixir, {K::elixir}},
    {L::panacea, {K::panacea}},
    {L::opus, {K::opus}},
    {L::nitro, {K::nitro}},
    // Their light comes from elsewhere: totems, cards, quakes, the dragon. A vial's depends on what is in it.
    {L::none,
     {K::totem, K::card, K::quake, K::wheel, K::vial, K::wing_shelter, K::roar, K::metamorph, K::solar_dragon,
      K::bronze_dragon, K::celestial_dragon}},
};
// The kinds of all rows are checked while compiling, so a table that breaks the rule does not
// build. look_of stops at the first row that has the kind, and a kind listed twice would never
// reach the second.
static_assert(rows_share_ids(LOOKS, &KindLook::kinds));

// All vials are of one kind, so the look comes from the ingredient behind the spell's id. A vial
// whose ingredient is not among these four gets no light.
CastLook vial_look(SpellId vial)
{
    switch (ingredient_of(vial)) {
    case Ingredient::life: return L::vial_life;
    case Ingredient::stone: return L::vial_stone;
    case Ingredient::acid: return L::vial_acid;
    case Ingredient::ember: return L::vial_ember;
    default: return L::none;
    }
}

CastLook look_of(Spell const& spell)
{
    // Asked before the table, where vials stand under none: without this each vial would be cast
    // without light and without its sound.
    if (spell.kind == K::vial)
        return vial_look(spell.id);
    for (KindLook const& row : LOOKS)
        if (row.kinds.has(spell.kind))
            return row.look;
    return L::none;
}

// What goes with a look besides its light. An empty burst and a shake of 0 mean that there is
// none, and show_cast tests for both.
struct LookSound {
    CastLook look{};
    SoundId sound{};
    Paint burst{};   // over the party
    float shake = 0; // of the arena
};
// Each look that look_of can give has a row, except none: spells with that look are heard through
// sound_of or show_dragon_cast instead. A new look without a row would be drawn but stay silent.
constexpr LookSound SOUNDS[] = {
    {L::heal, SoundId::heal},
    {L::hot, SoundId::hot},
    {L::party_hot, SoundId::hot, Ink::heal_fill},
    {L::aoe, SoundId::aoe, Ink::heal_fill},
    {L::shield, SoundId::shield},
    {L::party_shield, SoundId::shield},
    {L::cleanse, SoundId::cleanse},
    {L::interrupt, SoundId::interrupt},
    {L::entangle, SoundId::interrupt},
    {L::invuln, SoundId::divine, Ink::gold_fill},
    {L::revive, SoundId::revive},
    {L::judgement, SoundId::divine, {}, 6},
    {L::trance, SoundId::divine},
    {L::cortege, SoundId::divine},
    {L::chain_lightning, SoundId::interrupt, {}, 5},
    {L::oath, SoundId::shield},
    {L::bone_ward, SoundId::shield},
    {L::sentence, SoundId::heal, {}, 3},
    {L::thread, SoundId::hot},
    {L::siphon, SoundId::hot},
    {L::plague, SoundId::hot},
    {L::crow_swarm, SoundId::hot},
    {L::enchant, SoundId::hot},
    {L::glyph_mend, SoundId::hot},
    {L::vial_life, SoundId::heal},
    {L::vial_stone, SoundId::shield},
    {L::vial_acid, SoundId::interrupt},
    {L::vial_ember, SoundId::hot},
    {L::elixir, SoundId::aoe, Ink::heal_fill},
    {L::panacea, SoundId::aoe, Ink::heal_fill},
    {L::opus, SoundId::divine, Ink::gold_fill},
    {L::nitro, SoundId::interrupt, {}, 6},
    {L::specter, SoundId::revive},
    {L::dead_army, SoundId::revive},
    {L::reaping, SoundId::aoe, tone::BONE},
    {L::glyph_ward, SoundId::shield},
    {L::glyph_rise, SoundId::shield},
};

// Spells whose light comes from elsewhere: totems, cards, quakes.
SoundId sound_of(Spell const& spell)
{
    // These kinds have no look to tell them apart, so the kind decides and, for totems and cards,
    // the single spell. The tower card sounds like a shield, the sun like a heal for many, and
    // other cards like a slow heal.
    switch (spell.kind) {
    case K::totem: return spell.id == SpellId::stone_totem ? SoundId::shield : SoundId::hot;
    case K::card:
        return spell.id == SpellId::tower ? SoundId::shield : spell.id == SpellId::sun ? SoundId::aoe : SoundId::hot;
    case K::quake:
    case K::wheel: return SoundId::divine;
    default: return {};
    }
}

// What a new level opens.
Words news_of_level(GameState const& state, int level)
{
    // One line at most is told. If several spells open at the same level, the last in the list is
    // named.
    Words news;
    for (Spell const& spell : state.spells.spells())
        if (spell.unlock_level == level)
            news = fill("Nouveau sort : %s", {spell.name});
    HealerPath const* const path = state.path.path();
    // This goes before a spell of the same level, but only once a path is chosen; without one the
    // spell's news stands.
    if (level == SPEC_ULTIMATE_LEVEL && path)
        return fill("%s devient %s", {state.spells.spells()[ULTIMATE_SLOT].name, path->ultimate.name});
    auto const rules = state.gambits.gambit_slot_levels();
    // Whoever owns the pack has no rule left to open by level, except during a trial, where the
    // pack does not count and the level is news again.
    bool const all_open = state.shop.owns(ProductId::gambit_pack) && !state.trial.trial_running();
    // A gambit rule is told only if no spell opens at this level.
    if (news.empty() && !all_open && std::find(rules.begin(), rules.end(), level) != rules.end())
        return "Nouvelle règle de gambit";
    return news;
}

} // namespace

void Presenter::listen_to_casts()
{
    auto const keep = [this](Connection connection) { connections_.push_back(std::move(connection)); };
    keep(
        fight_.spell_cast.connect([this](SpellId id, int target, bool, Seat& seat) { show_cast(id, target, seat); }));
    // Seat 0 is the player's own. Casts begun by others do not move his healer, here or in
    // show_cast.
    keep(fight_.cast_started.connect([this](SpellId, int, double, Seat& seat) {
        if (seat.index != 0)
            return;
        if (Actor* const healer = arena_.own_healer())
            healer->play(Pose::cast);
    }));
    keep(fight_.cast_failed.connect([this](Line const&, Seat&) { sound(SoundId::fail); }));
    keep(fight_.relic_found.connect([this](RelicId relic) { find_relic(relic); }));
    keep(fight_.item_dropped.connect([this](GearItem const&) {
        sound(SoundId::loot);
        if (arena_.shown())
            coin_burst(arena_);
    }));
    // Levels belong to the player, not to the fight, so this one hangs on his events. The
    // connection is kept with the others all the same.
    keep(fight_.player.events.level_up.connect([this](int level) { reach_level(level); }));
}

void Presenter::show_cast(SpellId id, int target, Seat const& seat)
{
    // The id is looked up in the caster's own loadout. An unknown spell, or one cast from another
    // seat, is neither seen nor heard here.
    Spell const* const spell = seat.loadout->spells.spell_def(id);
    if (!spell || seat.index != 0)
        return;
    if (Actor* const healer = arena_.own_healer())
        healer->play(Pose::cast);
    // The dragon's own casts are tried first. If it answers false nothing has been played yet, so
    // the common way below can run without doubling a sound.
    if (seat.is(ClassId::dragon) && show_dragon_cast(*spell, target, seat))
        return;
    CastLook const look = look_of(*spell);
    if (arena_.shown())
        cast_effect(arena_, look, target);
    // The kinds that sound_of names have the look none, which has no row in SOUNDS, so the loop
    // below does not add a second sound to theirs.
    sound(sound_of(*spell));
    for (LookSound const& row : SOUNDS)
        if (row.look == look) {
            sound(row.sound);
            if (row.burst && arena_.shown())
                party_burst(arena_, row.burst);
            if (row.shake > 0)
                arena_.shake(row.shake);
        }
}

// True means that the cast is dealt with, even if the arena is hidden and only the sound was
// played. Returning false there would send it on to the common looks and sound it twice.
bool Presenter::show_dragon_cast(Spell const& spell, int target, Seat const& seat)
{
    bool const in_form = seat.unit && seat.unit->form_time > 0;
    bool const shown = arena_.shown();
    if (is_form_spell(spell)) {
        sound(SoundId::divine);
        if (shown)
            dragon_burst(arena_);
        return true;
    }
    if (spell.kind == K::roar) {
        sound(SoundId::interrupt);
        if (shown)
            arena_.shake(4);
        return true;
    }
    // Wing shelter belongs here in either form, ember scale only in dragon form; outside it, ember
    // scale is shown by its kind. In form the light falls on the whole party, otherwise wing
    // shelter puts a shield on its target.
    if (spell.kind == K::wing_shelter || (in_form && spell.id == SpellId::ember_scale)) {
        sound(SoundId::shield);
        if (shown && in_form)
            party_burst(arena_, Ink::shield_fill);
        else if (shown)
            cast_effect(arena_, L::shield, target);
        return true;
    }
    // In dragon form these two spells become a breath over the arena. Out of form, and for any
    // other spell, the common look serves.
    if (!in_form || (spell.id != SpellId::heal && spell.id != SpellId::warm_wind))
        return false;
    sound(SoundId::aoe);
    if (shown)
        dragon_breath(arena_);
    return true;
}

// Relics of one closing share a banner. It takes the place of the wave's, and carries the boss's seal.
void Presenter::find_relic(RelicId relic)
{
    relics_found_.push_back(relic);
    // Only the first relic orders the banner. Those that follow before it runs just join the list,
    // so three finds give one banner with three names.
    if (relics_found_.size() > 1)
        return;
    // Put off so that the list can fill and end_wave can store reward_; seeing the list filled,
    // end_wave leaves out its own banner. This must also run before the delayed reset of grade_,
    // or the seal would be missing.
    stage_.later([this] {
        std::string names;
        std::vector<Art> pictures;
        for (RelicId const found : relics_found_) {
            // The leading colons reach the lookup in the data; without them the name would mean
            // this method. Its answer is used unchecked, so each relic told by the fight must be
            // known there.
            append_part(names, ::find_relic(found)->name.str(), DOT);
            pictures.push_back({to_text(found), "relics"});
        }
        sound(SoundId::relic);
        banner_.announce(
            relics_found_.size() > 1 ? Text{"Reliques !"} : "Relique !", names + "\n" + reward_, Ink::shard_fill,
            grade_, std::move(pictures));
        // Emptied last, since the title counts the list. It also lets the next find order a banner
        // again and end_wave show its own.
        relics_found_.clear();
    });
}

// A wave's end often brings the level: its banner goes first.
void Presenter::reach_level(int level)
{
    sound(SoundId::level);
    // The news may be empty, if the level opens nothing; the banner then tells the level alone.
    banner_.announce_next(fill("Niveau %d", {level}), news_of_level(fight_.player, level), Ink::gold_fill);
}
