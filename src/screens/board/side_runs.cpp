/*
 * Moves the player between the main game and the runs beside it. A change follows one path: check
 * that she may, change the state of the dungeon or challenge, tell the listeners if a run has
 * ended, then start the fight anew from that state. Questions only open a dialog; the change
 * happens in the answer, which may come much later, so the state is checked again by then.
 */
#include "screens/board/side_runs.h"

#include "battle/fight_view.h"
#include "combat/combat.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/purchases.h"
#include "screens/toasts.h"
#include "stage/sound.h"

namespace {

bool may_begin(Game& game) // else she hears why not
{
    bool const may = !with_others(game.where());
    if (!may)
        game.toasts.say(FINISH_RAID_FIRST);
    return may;
}

// Call it after the state has changed, as each caller here does: the fight then begins with the
// run that is now current.
void start_fight(Game& game)
{
    game.fight_view.banner().dismiss(); // it tells of the run that she leaves
    game.fight.start();
}

} // namespace

// A raid or duo asks first and leaves on a yes. In a dungeon the question is only about the
// dungeon: a yes ends it and goes on with the main game, not to the title. Otherwise she leaves at
// once, if there is a way to leave; a running challenge isn't asked about.
void leave_for_title(Game& game)
{
    if (game.where() == Whereabouts::raid)
        game.dialogs.ask(
            game.fight.duo_active()
                ? Text{"Quitter le défi en duo ? Votre ami continue sans vous."}
                : "Quitter le raid ? Votre soigneur reste dans le combat, et vous pouvez revenir.",
            game.leave);
    else if (!ask_to_leave_dungeon(game) && game.leave)
        game.leave();
}

// --- The dungeon ---

void enter_dungeon(Game& game)
{
    // The second test isn't tried if the first fails, so a player in a raid doesn't start a
    // dungeon unseen.
    if (!may_begin(game) || !game.state.dungeon.start_dungeon())
        return game.sounds.play(SoundId::fail);
    game.go.open(FIGHT_PAGE);
    start_fight(game);
    game.toasts.say(fill("Donjon : %s vous attend à l'étage 1.", {enemy_name({.id = dungeon_boss(1).id})}));
}

// True means that the question was asked, not that she said yes.
bool ask_to_leave_dungeon(Game& game)
{
    if (!game.state.dungeon.dungeon_active())
        return false;
    game.dialogs.ask(
        game.state.dungeon->dungeon.key_spent
            ? Text{"Quitter le donjon ? Les récompenses des étages vaincus sont gardées ; la clé est déjà utilisée."}
            : "Quitter le donjon ? Aucun étage n'est vaincu : votre clé est conservée.",
        [&game] {
            GameState& state = game.state;
            if (!state.dungeon.dungeon_active())
                return; // it ended while the question stood there
            // The dungeon is over in the state before listeners hear of it and before the next
            // fight starts.
            state.announcer.tell(state.events.dungeon_finished, state.dungeon.end_dungeon());
            start_fight(game);
        });
    return true;
}

// --- The weekly challenge ---

WaitingAttempt waiting_attempt(Game const& game)
{
    // Only reads the paused attempt; nothing is resumed. The class is checked at the end so that
    // callers can use the name of what find_class returns without a test of their own.
    WaitingAttempt attempt;
    Fields fields = Fields::reader(game.state.trial->trial_paused);
    fields("wave", attempt.wave, at_least(1));
    fields("healer_class", attempt.healer_class);
    fields("healer_level", attempt.healer_level, at_least(1));
    if (!find_class(attempt.healer_class)) // of a newer version, or damaged
        attempt.healer_class = ClassId::priest;
    return attempt;
}

void start_trial(Game& game, ClassId healer_class)
{
    Trial& trial = game.state.trial;
    game.purchases.pay_ads();
    if (!may_begin(game) || !trial.start_challenge(healer_class))
        return game.sounds.play(SoundId::fail);
    game.sounds.play(SoundId::encounter);
    game.go.open(FIGHT_PAGE);
    start_fight(game);
    // Read from the state after the start, so the toast names the healer who really fights. One
    // rule goes unnamed in it.
    Text const name = find_class(game.state.healer->healer_class)->name;
    ChallengeRuleRow const& rule = trial.challenge_rule();
    game.toasts.say(
        rule.id == ChallengeRule::no_net ? fill("Épreuve lancée en %s.", {name})
                                         : fill("Épreuve lancée en %s, avec la règle %s.", {name, rule.name}));
}

void pause_trial(Game& game)
{
    // Taken before the pause, which brings back the main game and its own wave.
    int const wave = game.state.waves->wave;
    if (!game.state.trial.pause_challenge())
        return;
    start_fight(game);
    // The order matters: clearing after the new toast would wipe that one too.
    game.toasts.clear(); // a spell that only the attempt has, for one
    game.toasts.say(
        fill("Épreuve en pause à la vague %d : reprenez-la dans Défis d'ici la fin de la semaine.", {wave}));
}

// Two refusals sound different: in a raid she gets only the toast, while a closed week also plays
// the failing sound.
void resume_trial(Game& game)
{
    Trial& trial = game.state.trial;
    game.purchases.pay_ads();
    if (!may_begin(game))
        return;
    if (!trial.resume_challenge()) {
        game.sounds.play(SoundId::fail);
        game.toasts.say("La semaine de cette épreuve est close : votre record compte pour son classement.");
        return;
    }
    game.sounds.play(SoundId::encounter);
    game.go.open(FIGHT_PAGE);
    start_fight(game);
    // Comes after the start, as it sets the health of the party in the fight just begun. Without a
    // stored value the party stays as the start made it.
    if (std::optional<PartyHealth> const health = trial.take_trial_resume_health())
        game.fight.apply_party_health(*health);
    game.toasts.say(fill("Épreuve reprise à la vague %d.", {game.state.waves->wave}));
}

// Does nothing unless an attempt is running, so the week's timer and a late answer to the question
// may both call it.
void end_trial(Game& game, SideRunResult::Cause cause)
{
    GameState& state = game.state;
    if (!state.trial.trial_running())
        return;
    SideRunResult result = state.trial.end_challenge();
    // Has to be set before the telling: the recap picks its title, sound and words by it.
    result.cause = cause;
    state.announcer.tell(state.events.challenge_finished, result);
    start_fight(game);
}

void ask_to_end_trial(Game& game)
{
    // The attempt still runs here, so the level is that of its healer, while the wave is the main
    // game's, shown as 1 at the lowest.
    game.dialogs.ask(
        fill(
            "Terminer l'épreuve ? Ce soigneur (niveau %d), son or et ses cartes sont perdus ; votre record de la "
            "semaine reste, et une nouvelle tentative repartira de la vague 1. Votre partie reprend à la vague %d.",
            {game.state.healer->healer_level, std::max(1, game.state.waves.main_wave())}),
        [&game] { end_trial(game, SideRunResult::Cause::player); });
}

void ask_to_abandon_trial(Game& game)
{
    game.dialogs.ask(
        fill(
            "Abandonner l'épreuve en pause ? Ce soigneur (niveau %d), son or et ses cartes sont perdus ; votre "
            "record de la semaine reste, et une nouvelle tentative repartira de la vague 1.",
            {waiting_attempt(game).healer_level}),
        [&game] {
            // Checked again, as the attempt may be gone by the time of the answer. No fight is
            // started: a paused attempt isn't the one on the stage.
            GameState& state = game.state;
            if (state.trial.trial_waits())
                state.announcer.tell(state.events.challenge_finished, state.trial.abandon_paused_challenge());
        });
}
