/*
 * Connects the two flags of the wave track to the player's waves, and tells who keeps falling
 * about them. wave_flags hands the track each flag's state and a press handler, which changes the
 * waves and answers with a toast. FlagHints listens to the fight instead: the start of a wave
 * decides whether its defeat counts, a defeat feeds the counters, and a cleared wave resets them.
 * Boss hints, other hints and the rest of second wind count separately.
 */
#include "screens/wave_flags.h"

#include "battle/wave_track.h"
#include "combat/combat.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "screens/toasts.h"

namespace {

void leave_wave(Game& game)
{
    Waves& waves = game.state.waves;
    // Between two fights, the wave just won may still be the next one. Held on 12 and released
    // after winning it, the party would fight 12 again, so it is moved on to 13. This is settled
    // before the hold changes.
    bool const would_repeat = game.fight.state == Combat::State::TRANSITION && waves->wave == game.fight.current_wave;
    waves.set_hold_wave(false);
    if (would_repeat)
        waves.stand_at(waves->wave + 1);
    game.toasts.say("Progression reprise : le groupe avancera après cette vague.");
}

void stay_on_wave(Game& game)
{
    Waves& waves = game.state.waves;
    waves.set_hold_wave(true, std::min(game.fight.current_wave, waves->wave));
    // Read back only after the hold is set, as it may settle on another wave than the one being
    // fought. A running fight is then given up; between fights there is nothing to leave.
    int const wave = waves->wave;
    bool const leaves = game.fight.state == Combat::State::FIGHTING && game.fight.current_wave != wave;
    if (leaves)
        game.fight.retreat();
    game.toasts.say(fill(
        leaves ? Text{"Le groupe quitte le boss et refait la vague %d en boucle."}
               : "Le groupe reste sur la vague %d et la refait en boucle. Touchez encore le drapeau pour avancer.",
        {wave}));
}

void press_hold(Game& game)
{
    if (in_side_run(game.where()))
        game.toasts.say("Pendant l'épreuve ou le donjon, le groupe avance toujours.");
    else if (!in_own_fight(game.where()))
        game.toasts.say("Pendant un raid ou un duo, le drapeau attend la fin du combat.");
    else if (game.state.waves->hold_wave)
        leave_wave(game);
    else
        stay_on_wave(game);
}

void press_second_wind(Game& game)
{
    bool const on = !game.state.waves->second_wind_on;
    if (game.state.waves.set_second_wind(on))
        game.toasts.say(
            on ? Text{"Second souffle actif : une défaite ne fait plus reculer d'une vague."}
               : "Second souffle coupé : une défaite fait reculer d'une vague.");
}

} // namespace

void wave_flags(WaveTrack& track, Game& game)
{
    Waves const& waves = game.state.waves;
    bool const beside = game.where() != Whereabouts::adventure;
    if (waves->best_wave_ever >= HOLD_UNLOCK_WAVE)
        track.hold(waves->hold_wave, beside, [&game] { press_hold(game); });
    if (game.state.divine.divine_rank(DivineId::second_wind) > 0 && !beside)
        track.second_wind(waves->second_wind_on, [&game] { press_second_wind(game); });
}

FlagHints::FlagHints(Game& game)
    : game_{game}, best_wave_{game.state.waves->best_wave_ever}, touched_{game.stage.time()}
{
    connections_ = {
        game.fight.wave_started.connect([this](int) { counts_ = game_.where() == Whereabouts::adventure; }),
        game.fight.party_wiped.connect([this] { party_fell(); }),
        game.fight.wave_cleared.connect([this](int wave, double, double) { wave_cleared(wave); }),
    };
}

void FlagHints::Falls::add(int on_wave)
{
    // Another wave starts the count anew: falls on 30, 30 and 31 count 1, 2 and 1.
    count = on_wave == wave ? count + 1 : 1;
    wave = on_wave;
}

bool FlagHints::Falls::enough(int on_wave)
{
    add(on_wave);
    // A wave is noted as told only once the count suffices, since && stops before the insert.
    // Later falls there find it in the set and give no second hint.
    return count >= HOLD_HINT_WIPES && told.insert(wave).second;
}

void FlagHints::player_touches()
{
    touched_ = game_.stage.time();
    if (!game_.state.waves.second_wind_active())
        plain_.count = 0; // switched on again, it begins anew
}

void FlagHints::party_fell()
{
    if (!counts_)
        return;
    // Kept in a local, and hinted at first, because the rest may then send the party to another
    // wave.
    int const wave = game_.fight.current_wave;
    hint_of_falls(wave);
    rest_second_wind(wave);
}

// As without it, each defeat then costs a wave, and the party finds one that it can win.
void FlagHints::rest_second_wind(int wave)
{
    constexpr int FALLS = 5;
    constexpr double ALONE_AFTER = 600; // seconds
    Waves& waves = game_.state.waves;
    wall_.add(wave);
    bool const alone = game_.stage.time() - touched_ >= ALONE_AFTER;
    bool const rested = wind_rests_;
    // Once resting, the count no longer matters, since a step back starts it anew: five falls on
    // 40 lead to 39, and a single fall there leads to 38. A touch ends the rest at the next
    // defeat, not at once.
    wind_rests_ = waves.second_wind_active() && alone && (rested || wall_.count >= FALLS);
    if (wind_rests_)
        waves.travel_to_wave(waves->wave - 1);
    if (wind_rests_ && !rested)
        game_.fight.say(
            "Second souffle en pause : %d défaites de suite sans vous. "
            "Chaque défaite fait reculer d'une vague jusqu'à votre retour.",
            FALLS);
}

void FlagHints::hint_of_falls(int wave)
{
    Waves const& waves = game_.state.waves;
    // In both branches enough comes last, so a defeat is counted only while the hint would apply.
    if (is_boss_wave(wave)) {
        if (!waves->hold_wave && waves->best_wave_ever >= HOLD_UNLOCK_WAVE && boss_.enough(wave))
            hint(fill(
                "Ce boss vous bloque ? Touchez le drapeau de la piste des vagues pour farmer la vague %d en "
                "attendant.",
                {Waves::hold_safe_wave(wave)}));
    } else if (waves.second_wind_active() && plain_.enough(wave)) {
        hint(fill(
            "Bloqué à la vague %d ? Touchez le cœur de la piste des vagues : sans Second souffle, une défaite fait "
            "reculer d'une vague et l'or revient.",
            {wave}));
    }
}

void FlagHints::wave_cleared(int wave)
{
    // Falls at a boss outlast the easier waves won in between. With a boss on 20, clearing 19
    // again keeps its count, while clearing 20 or more drops it.
    if (wave >= boss_.wave)
        boss_.wave = boss_.count = 0;
    plain_.count = wall_.count = 0;
    int const best = game_.state.waves->best_wave_ever;
    if (best_wave_ < HOLD_UNLOCK_WAVE && best >= HOLD_UNLOCK_WAVE && counts_)
        hint("Nouveau : le drapeau de la piste des vagues garde le groupe sur place pour farmer.");
    best_wave_ = best;
}

void FlagHints::hint(Words const& words)
{
    game_.state.settings.set(Switch::header_folded, false); // the track must show
    game_.toasts.say(words, 6);
}
