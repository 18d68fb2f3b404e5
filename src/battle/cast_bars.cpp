/*
 * Shows the running casts as bars over the arena, the player's own near the bottom and an enemy's
 * near the top. Signals of the fight keep a short outcome text and the time of the last change,
 * while the casts themselves are read from the fight at every show(). A running enemy cast takes
 * precedence over an outcome, so the upper place holds one bar at most. Both bars are placed by
 * functions that avoid other widgets found on the stage by name.
 */
#include "battle/cast_bars.h"

#include "battle/hero_looks.h"
#include "battle/spell_state.h"
#include "look/depths.h"
#include "look/landmarks.h"
#include "look/styles.h"
#include "player/game_state.h"
#include "stage/widgets.h"
#include "words/numbers.h"

namespace {

// How long an outcome stays once tell() has set it, unless a new cast clears it sooner.
constexpr float LINGER = 2.4f;
constexpr float TOP = 10; // of the arena: everything else that is told stands below it

constexpr std::string_view IN_THE_CORNER[] = {landmark::FALLEN, landmark::ENRAGE_CLOCK};

struct CastEffect {
    AbilityId ability;
    Text words;
};
// clang-format off
constexpr CastEffect EFFECTS[] = {
    {AbilityId::cast_smash,  "dégâts au groupe"},
    {AbilityId::cast_poison, "poison sur le groupe"},
    {AbilityId::cast_summon, "renforts"},
    {AbilityId::cast_roots,  "un héros étourdi"},
    {AbilityId::cast_wound,  "soins réduits"},
    {AbilityId::cast_bomb,   "bombe sur un héros"},
    {AbilityId::cast_mark,   "marque : dégâts doublés"},
    {AbilityId::cast_curse,  "malédiction à purifier"},
    {AbilityId::cast_charge, "charge sur le soigneur"},
    {AbilityId::cast_meteor, "bombes de feu"},
    {AbilityId::cast_drain,  "mana aspiré"},
};
// clang-format on

EnemyUnit const* casting_enemy(Combat const& fight)
{
    // When several enemies cast at once, the first in the fight's order is the one told.
    for (EnemyUnit const& enemy : fight.enemies)
        if (enemy.casting)
            return &enemy;
    return nullptr;
}

// A signature is told by its own name and effect, another cast by its name and the words in
// EFFECTS. Only an ability without a row there falls back to naming the enemy instead of the
// effect.
std::string enemy_line(EnemyUnit const& enemy)
{
    Enemy const& row = *find_enemy(enemy.id);
    std::string const time = seconds_text(std::max(LEAST_TOLD, enemy.cast_time));
    if (enemy.sig_casting)
        return fill("%s · %s · %s", {row.sig_name, signature_effect(enemy.signature), time});
    for (CastEffect const& effect : EFFECTS)
        if (effect.ability == enemy.ability)
            return fill("%s · %s · %s", {row.cast_name, effect.words, time});
    return fill("%s · %s · %s", {enemy_name(enemy.name()), row.cast_name, time});
}

std::string own_line(Combat const& fight, std::string const& healer_name)
{
    Seat const& seat = fight.seat_at(0);
    // The name stays empty when the loadout doesn't know the spell, and the target is left out
    // when the cast has none or he is gone.
    RunningCast const& cast = seat.casting;
    Spell const* const spell = seat.loadout->spells.spell_def(cast.spell);
    std::string name = spell ? std::string{spell->name.str()} : std::string{};
    if (cast.automatic)
        name = fill("%s · %s", {"Auto", name});
    std::string const time = seconds_text(std::max(LEAST_TOLD, cast.left));
    HeroUnit const* const target = cast.target.get();
    if (!target)
        return fill("%s · %s", {name, time});
    return fill("%s › %s · %s", {name, shown_name(*target, healer_name), time});
}

Bar& cast_bar(Box& arena, double share, Paint ink, Words const& words, Where where = {})
{
    Bar& bar = arena.bar(share, ink, where).framed(TRACK, FILLING).glides().depth(CAST_BARS);
    bar.text(words, TAG).centred().shrinks().cover({10, 0, 10, 0});
    return bar;
}

} // namespace

CastBars::CastBars(Combat& fight, Stage& stage) : fight_{fight}, stage_{stage}
{
    listen();
}

void CastBars::listen()
{
    // A start drops the old outcome, so that it can't reappear behind the new cast. Interrupted
    // casts and signatures always leave a text; a resolved cast leaves one only if it took hold.
    connections_ = {
        fight_.party_rebuilt.connect([this] { outcome_ = {}; }), // it belongs to another fight
        fight_.enemy_cast_started.connect([this](EnemyName, Text) {
            outcome_ = {};
            told_at_ = stage_.time();
        }),
        fight_.enemy_cast_interrupted.connect([this](EnemyName) { tell("Interrompu !", Ink::heal_fill); }),
        fight_.enemy_cast_resolved.connect([this](EnemyName enemy, Text cast, bool took_hold) {
            if (took_hold)
                tell(cast_outcome_text(enemy.id, cast), Ink::boss);
            else
                outcome_ = {}; // the journal's last line says what there is to say
        }),
        fight_.signature_resolved.connect([this](EnemyName, bool held) {
            if (held)
                tell("Tenu !", Ink::heal_fill);
            else
                tell("Coup encaissé", Ink::mark);
        }),
    };
}

// Sets text, ink and time together, as show_enemy() and told_at() read them separately, and starts
// the countdown that empties the text again.
void CastBars::tell(Words outcome, Paint ink)
{
    outcome_ = std::move(outcome);
    outcome_ink_ = ink;
    told_at_ = stage_.time();
    timer_ = stage_.after(LINGER, [this] { outcome_ = {}; });
}

bool CastBars::tells_of_enemy() const
{
    return casting_enemy(fight_) || !outcome_.empty();
}

void CastBars::show(Box& arena, std::string const& healer_name)
{
    show_own(arena, healer_name);
    show_enemy(arena);
}

void CastBars::show_own(Box& arena, std::string const& healer_name)
{
    RunningCast const& cast = fight_.seat_at(0).casting;
    if (cast.spell == SpellId::none)
        return;
    // The bar fills as the time runs out: 0.5 left of 2 gives 0.75. The floor of 0.1 keeps a cast
    // without a length from dividing by zero.
    double const done = 1 - cast.left / std::max(0.1, cast.total);
    // Measured here and captured by value, so the function that places the bar needs nothing from
    // this call. A widget that isn't there leaves an empty rectangle, which shortens nothing.
    std::array<Rect, 2> corner;
    std::transform(std::begin(IN_THE_CORNER), std::end(IN_THE_CORNER), corner.begin(), [this](std::string_view name) {
        Widget const* const told = stage_.find(name);
        return told ? told->rect() : Rect{};
    });
    Spot const low = [corner](Size, Rect const& room) {
        float const width = std::min(room.width * 0.64f, 640.0f);
        Rect bar{room.middle().x - width / 2, room.bottom() - 20, width, 28}; // on the frame, below all names
        // Only what begins to the right of the bar's left edge can cut it. With the bar at 100 and
        // a corner widget at 600, the width becomes 496 and the bar ends 4 before it. The second
        // widget is tested against the bar as already shortened.
        for (Rect const& told : corner)
            if (told.x > bar.x && !common_part(bar, told).empty())
                bar.width = told.x - 4 - bar.x;
        return bar;
    };
    cast_bar(arena, done, Ink::gold_fill, own_line(fight_, healer_name)).cover().at(low).name("own_cast");
}

void CastBars::show_enemy(Box& arena)
{
    Widget const* const chat = stage_.find(landmark::CHAT_WINDOW);
    Widget const* const over = chat ? chat : stage_.find(landmark::LESSON);
    Spot const high = [told = over ? over->rect() : Rect{}](Size, Rect const& room) {
        constexpr float HEIGHT = 32;
        float const width = std::min(room.width * 0.74f, 760.0f); // between the tools
        float const usual = room.y + TOP;
        // With the room at 0 the usual place is 10 to 42. A chat from 12 to 90 reaches into it and
        // pushes the bar down to 98. If neither widget is there, the empty rectangle counts as
        // taken, but its bottom plus 8 is less than the usual 10, so the bar stays.
        bool const taken = told.y < usual + HEIGHT; // else it lies below
        return Rect{room.middle().x - width / 2, taken ? std::max(usual, told.bottom() + 8) : usual, width, HEIGHT};
    };
    if (EnemyUnit const* const enemy = casting_enemy(fight_)) {
        // Signatures and plain casts have different full lengths, and the share is only right
        // against its own.
        double const left = enemy->cast_time / (enemy->sig_casting ? SIGNATURE_CAST : CAST_DURATION);
        cast_bar(arena, 1 - left, enemy->sig_casting ? Ink::mark : Ink::cast, enemy_line(*enemy))
            .at(high)
            .name(landmark::ENEMY_CAST);
    } else if (!outcome_.empty()) {
        cast_bar(arena, 1, outcome_ink_, outcome_).at(high).name(landmark::ENEMY_CAST);
    }
}
