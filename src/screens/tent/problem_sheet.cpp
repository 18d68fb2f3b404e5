/*
 * Lets the player write a report and sends it to the website with facts about the device, log
 * lines and, if wanted, the save. The draft belongs to the caller and carries all state between
 * report_problem, which builds the sheet, send, which checks and posts, and hear, which takes the
 * reply. A failure leaves the text in place with a refusal shown under it; success empties it and
 * closes the sheet.
 */
#include "screens/tent/problem_sheet.h"

#include "base/utf8.h"
#include "base/version.h"
#include "base/web_address.h"
#include "look/styles.h"
#include "online/online.h"
#include "online/problem_report.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/journal.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/widgets.h"

namespace {

constexpr int MOST_WRITTEN = 4000; // characters
constexpr int TOO_MANY_REQUESTS = 429;
constexpr Text TRY_LATER = "Envoi impossible pour l'instant : réessayez dans un moment.";

std::string log_text(Game const& game) // of the fight, then of the program
{
    std::string text;
    // One entry a line, its tag in brackets before its words.
    for (Journal::Entry const& line : game.journal.lines())
        text += '[' + line.tag.str() + "] " + line.words.str() + '\n';
    // The program's own log is reached through the online part, so a game without one gives the
    // fight's lines alone.
    return game.online ? text + "--- log ---\n" + game.online->errors.last_log_lines() : text;
}

std::string facts(Game const& game)
{
    std::string const sent = fill(
        "Envoyé avec : version %s · %s · %s, et les dernières lignes du journal du jeu.",
        {game_version(), platform(), system_line()});
    std::string const root = game.online ? game.online->site.root() : std::string{};
    if (root.empty() || is_for_trying_out(root)) // nobody has written one there
        return sent;
    // Shows the address without its scheme. After "https:", the slashes are found at 6 and the
    // text begins at 8.
    return sent + ' ' + fill("Voir la politique de confidentialité sur %s.", {root.substr(root.find("//") + 2)});
}

void hear(Game& game, ProblemDraft& draft, HttpReply const& reply)
{
    // Before the outcome is looked at, so that the button works again after a failure too.
    draft.sending = false;
    if (!answer_of(reply).ok()) {
        draft.refusal = reply.status == TOO_MANY_REQUESTS
            ? Text{"Beaucoup de signalements en peu de temps : réessayez dans une heure."}
            : TRY_LATER;
        return;
    }
    // Cleared here alone, once the server has accepted it; until then the player's words survive
    // closing and reopening.
    draft.text.clear();
    draft.close();
    game.sounds.play(SoundId::buy);
    game.toasts.say("Merci ! Votre signalement est bien parti.");
}

void send(Game& game, ProblemDraft& draft)
{
    draft.refusal = {};
    // Characters are counted, not bytes, and blanks at the ends do not help: "  été  " counts 3,
    // though it takes 5 bytes without its blanks. The text itself is sent untrimmed.
    if (count_characters(trimmed(draft.text)) < BUG_MESSAGE_MIN) {
        draft.refusal = fill("Quelques mots de plus, s'il vous plaît : %d caractères au moins.", {BUG_MESSAGE_MIN});
        return;
    }
    if (!game.online) {
        draft.refusal = TRY_LATER;
        return;
    }
    ProblemReport report{
        .message = draft.text,
        .player_name = game.player.profile->player_name,
        .device = system_line(),
        .log = log_text(game)};
    if (draft.with_save)
        report.save = game.state.record();
    // Set before the request leaves, so that the reply is what clears it, however soon it comes.
    draft.sending = true;
    // Added to the list rather than put in place of the last one, which would drop a connection
    // whose reply may still be due.
    draft.answers.push_back(
        game.online->site.ask({.call = SEND_PROBLEM, .body = report.json()}, [&game, &draft](HttpReply const& reply) {
            hear(game, draft, reply);
        }));
}

} // namespace

void report_problem(Game& game, ProblemDraft& draft)
{
    // The text and the choice about the save are left alone. An earlier sending no longer holds
    // back the button of the new sheet.
    draft.refusal = {};
    draft.sending = false;
    game.dialogs.open("Signaler un bug", [&game, &draft](Box& card, Action const& close) {
        card.text(
            "Que s'est-il passé ? Dites ce que vous faisiez, ce que vous attendiez et ce que le jeu a fait. L'équipe "
            "du jeu lit chaque signalement.",
            LEAD);
        Field& field = card.add<Field>();
        field
            .show(
                draft.text,
                "Par exemple : à la vague 142, le boss ne lance plus son coup signature et le combat se fige.",
                {Face::text, 18, Ink::text, true}, MOST_WRITTEN)
            .lines(6)
            .name("problem");
        // On the first drawing only: taking the focus at each one would pull it back from wherever
        // the player has gone.
        if (field.is_new()) {
            draft.close = close;
            field.focus();
        }
        Box& row = card.row().gap(10);
        row.text("Joindre ma sauvegarde (aide à reproduire le bug)", BODY).grow();
        row.add<Toggle>().show(draft.with_save, [&draft](bool on) { draft.with_save = on; });
        card.text(facts(game), CAPTION);
        if (!draft.refusal.empty())
            card.text(draft.refusal, BODY).ink(Ink::danger);
        Box& buttons = card.row().gap(12);
        buttons.button("Annuler", SECOND_BUTTON, close).grow();
        buttons.button("Envoyer", MAIN_BUTTON, [&game, &draft] { send(game, draft); }).enabled(!draft.sending).grow();
    });
}
