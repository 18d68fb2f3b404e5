// The weekly challenge: its rule, the attempt, and what the week will pay.
#include "look/marks.h"
#include "player/game_state.h"
#include "screens/banner_card.h"
#include "screens/board/class_picker.h"
#include "screens/board/held_cards.h"
#include "screens/board/leaderboard.h"
#include "screens/board/server_time.h"
#include "screens/board/side_runs.h"
#include "screens/board/trial_rewards.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/pages.h"
#include "words/numbers.h"

namespace {

// Kept by the page from one drawing to the next; true while the choice of a class is open.
struct View {
    bool picks_class = false;
};

// The wave is shown only during an attempt. While one is paused the current wave belongs to the
// main game, so only the time left is given.
std::string week_text(GameState const& state)
{
    std::string const left = days_left_text(static_cast<double>(Trial::challenge_seconds_left(state.clock)));
    return state.trial.trial_running()
        ? fill("Épreuve en cours · vague %d · clôture dans %s", {state.waves->wave, left})
        : fill("Classement final dans %s", {left});
}

// Goes once through the whole cycle, one line for each rule. With four rules: this week, next
// week, in 2 weeks, in 3 weeks; after that the first would come again.
std::string rotation_text(Trial const& trial)
{
    std::string text{
        Words{"Chaque lundi à 00:00 (UTC), la règle change, la même pour tout le monde, dans cet ordre :"}.str()};
    for (int weeks = 0; weeks < static_cast<int>(challenge_rules().size()); ++weeks) {
        ChallengeRuleRow const& rule = trial.challenge_rule_after(weeks);
        text.append("\n• ").append(
            weeks == 0       ? fill("Cette semaine : %s (%s)", {rule.name, rule.short_desc})
                : weeks == 1 ? fill("Semaine prochaine : %s (%s)", {rule.name, rule.short_desc})
                             : fill("Dans %d semaines : %s (%s)", {weeks, rule.name, rule.short_desc}));
    }
    return text + "\n" + Words{"Puis le cycle recommence."}.str();
}

// The figures come from the constants that the rules are named after, so the text follows when
// they change. "%%" prints a single percent sign, and whole_percent supplies the whole number that
// "%d" needs.
void show_rules(Game& game)
{
    std::string const blank = "\n\n";
    game.dialogs.tell(
        "Épreuve de la semaine",
        fill(
            "Partie à part dès la vague 1, avec la classe de votre choix : niveau 1, sans or, talents, reliques ni "
            "armes ; seules les règles de gambit gratuites de son niveau jouent (le choix de la vitesse reste "
            "libre). "
            "L'or de l'épreuve améliore le soigneur et le groupe à l'autel et au feu ; toutes les %d vagues, gardez "
            "une carte sur trois. Rien ne revient dans votre partie, qui reprend ensuite, intacte.",
            {TRIAL_CARD_EVERY}) +
            blank + rotation_text(game.state.trial) + blank +
            fill(
                "Acharnement : après %d s de combat sur une même vague, votre groupe frappe de plus en plus fort "
                "(+%d %% par seconde). Le chrono de l'arène l'indique.",
                {static_cast<int>(TRIAL_FURY_DELAY), whole_percent(TRIAL_FURY_PER_SECOND)}) +
            blank +
            Words{
                "Une défaite termine la tentative. Mise en pause, par le menu ou en fermant le jeu, elle vous attend "
                "ici jusqu'à la fin de la semaine. Votre record reste, et vous pouvez retenter autant que vous "
                "voulez."}
                .str());
}

// Shown whether or not an attempt is running, with next week's rule and the player's record under
// it.
void rules(Box& card, Game& game)
{
    Trial const& trial = game.state.trial;
    Box& row = card.row().gap(10);
    row.text(trial.challenge_rule_desc(trial.challenge_rule()), BODY).ink(Ink::shard).grow();
    row.button("Règles", PILL, [&game] { show_rules(game); }).width(104);
    ChallengeRuleRow const& next = trial.challenge_rule_after(1);
    card.text(fill("Semaine prochaine : %s (%s)", {next.name, trial.challenge_rule_desc(next, true)}), CAPTION);
    card.text(trial_record_text(game), VALUE).ink(Ink::shard);
}

// Exactly one case applies, and the order decides which. A running attempt comes first; a dungeon
// or a raid then blocks even the paused attempt, since resuming would need the stage. A new one
// can be started only when none waits, so a paused attempt must be resumed or abandoned before.
void attempt_buttons(Box& card, Game& game, View& view)
{
    Trial const& trial = game.state.trial;
    bool const in_dungeon = game.state.dungeon.dungeon_active();
    if (trial.trial_running()) {
        card.button("Retour au combat", large(MAIN_BUTTON), [&game] { game.go.open(FIGHT_PAGE); });
        card.button("Mettre en pause", large(ACCENT_BUTTON), [&game] { pause_trial(game); });
        card.button("Terminer l'épreuve", large(SECOND_BUTTON), [&game] { ask_to_end_trial(game); });
    } else if (in_dungeon) {
        card.button("Terminez d'abord le donjon", large(MAIN_BUTTON), {}).enabled(false);
    } else if (with_others(game.where())) {
        card.text(FINISH_RAID_FIRST, DETAIL).ink(Ink::shard);
    } else if (trial.trial_waits()) {
        // Silent, because resume_trial plays the sound that fits the outcome.
        card.button(fill("Reprendre (vague %d)", {waiting_attempt(game).wave}), silent(large(MAIN_BUTTON)), [&game] {
            resume_trial(game);
        });
        card.button("Abandonner l'épreuve", large(SECOND_BUTTON), [&game] { ask_to_abandon_trial(game); });
    } else {
        // Starts nothing yet: it only raises the flag, and trial_page then draws the choice of a
        // class. The reference stays good because the page keeps the view.
        card.button("Lancer l'épreuve", large(MAIN_BUTTON), [&view] { view.picks_class = true; });
    }
}

// Draws nothing if there is no attempt. A running one is read from the live healer; for a paused
// one that healer is the main game's, so class, level and wave come from the stored attempt.
void attempt(Box& card, Game& game)
{
    GameState const& state = game.state;
    if (state.trial.trial_running()) {
        heading(
            card,
            fill(
                "Soigneur : %s, niveau %d",
                {find_class(state.healer->healer_class)->name, state.healer->healer_level}))
            .shrinks(18);
        // Equal to an empty table means that no card has been kept yet.
        if (state.trial_cards->trial_cards == PerId<BoonId, int>{})
            card.text(
                fill("Aucune carte pour l'instant : la première arrive à la vague %d.", {TRIAL_CARD_EVERY}), CAPTION);
        else
            held_cards(card, game, state.trial_cards->trial_cards);
    } else if (state.trial.trial_waits()) {
        WaitingAttempt const waiting = waiting_attempt(game);
        card.text( // nothing stands under it
            fill(
                "En pause à la vague %d · %s, niveau %d",
                {waiting.wave, find_class(waiting.healer_class)->name, waiting.healer_level}),
            STATUS);
    }
}

void trial_page(Box& page, Game& game)
{
    View& view = page.keep<View>();
    // The kept view may come from an earlier visit; without this the choice of a class could stand
    // open on return.
    if (page.is_new())
        view = {};
    server_time(page, game);
    auto const [challenge, board] = with_board(page, game);
    Box& card = banner_card(
        challenge,
        {.painting = {"trial", "backgrounds"},
         .tint = {0.78f, 0.7f, 1, 1},
         .title = "Épreuve de la semaine",
         .subtitle = week_text(game.state),
         .badge = [&game](Box& banner) { rule_badge(banner, game.state.trial.challenge_rule().name); }});
    rules(card, game);
    attempt_buttons(card, game, view);
    attempt(card, game);
    heading(card, "Récompenses au classement final").shrinks(18);
    trial_rewards(card, game);
    leaderboard(board, game, "trial");

    // The choice is drawn last, after all the rest of the page. In a raid or duo it is only
    // hidden: the flag stays up, so it can show again afterwards.
    if (!view.picks_class || with_others(game.where()))
        return;
    // Shared by both ways out, picking a class and closing the choice. It holds a reference to the
    // kept view, not to anything that ends with this call.
    auto const close = [&view] { view.picks_class = false; };
    class_picker(
        page, game,
        {.title = "Épreuve de la semaine",
         .lead = fill(
             "Vous repartez du niveau 1, sans or, talents, reliques ni armes. L'or gagné ici améliore votre "
             "soigneur et votre groupe. Toutes les %d vagues, vous gardez une carte sur trois. Une défaite met fin "
             "à la tentative. Votre record reste, et votre partie principale ne change pas.",
             {TRIAL_CARD_EVERY}),
         .pick =
             [&game, close](ClassId id) {
                 // Closed first, since start_trial may open the fight page. If the start is
                 // refused, the choice is gone all the same and she has to press the button again.
                 close();
                 start_trial(game, id);
             }},
        close);
}

// A reminder only when she could act on it: during a dungeon or another side run the paused
// attempt has to wait anyway.
Notice trial_notice(Game const& game)
{
    bool const waits = game.state.trial.trial_waits() && !game.state.waves.side_run_active();
    return waits ? Notice{"épreuve en pause"} : Notice{};
}

} // namespace

// The last test is wider than the notice: it holds for a running attempt as well as a paused one,
// and doesn't ask whether another side run is in the way.
Page const TRIAL_PAGE{
    .name = "Épreuve",
    .icon = {"icon_trophy"},
    .place = Place::board,
    .columns = 2,
    .show = trial_page,
    .notice = trial_notice,
    .under_way = [](Game const& game) { return game.state.trial.trial_running() || game.state.trial.trial_waits(); },
};
