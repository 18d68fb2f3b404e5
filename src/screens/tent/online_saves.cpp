/*
 * Builds the tent's part about online saves from the state of the cloud account, which is read
 * again at each drawing. The switch comes first, then the code if there is one, how the last
 * sending went, the Google account, and a warning for each slot in conflict. Nothing here changes
 * that state directly: the handlers call uploads, cloud or account, and a step that replaces,
 * unlinks or erases asks in a dialog first.
 */
#include "screens/tent/online_saves.h"

#include "base/date.h"
#include "look/styles.h"
#include "online/online.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/page_sign_in.h"
#include "screens/toasts.h"
#include "stage/sound.h"
#include "stage/stage.h"
#include "stage/widgets.h"
#include "wire/saves.h"

#include <fmt/format.h>

namespace {

// The first reason that nothing is sent wins: switched off, then replaced by another device. Past
// these, the text tells the last sending and adds the last failure, if there was one.
std::string status_text(Online const& online)
{
    CloudState const& state = online.cloud.state();
    if (!state.enabled)
        return fill("Désactivée : vos parties ne quittent pas cet appareil.", {});
    if (state.replaced)
        return fill("Partie ouverte sur un autre appareil : rien n'est envoyé d'ici.", {});
    // A time counts only together with a code; either one missing reads as not sent yet.
    std::string text = state.code.empty() || state.last_sent_at <= 0
        ? fill("Pas encore envoyée.", {})
        : fill("Dernier envoi : %s.", {local_time_text(state.last_sent_at)});
    Answer::Kind const last = online.uploads.last_answer();
    // Being offline is told apart from a server that answered badly, as the player can mend the
    // first. Both are added after the time, which stays true.
    if (last == Answer::Kind::offline)
        text += ' ' + fill("Serveur injoignable, nouvel essai plus tard.", {});
    else if (last != Answer::Kind::ok)
        text += ' ' + fill("Le serveur ne répond pas comme prévu, nouvel essai plus tard.", {});
    return text;
}

// The code comes in already grouped, and the same grouped form is what gets copied.
void own_code(Box& page, Game& game, std::string const& code)
{
    Box& row = page.row(STRIP).gap(12);
    row.text(fill("Votre code : %s", {code}), {Face::bold, 20, Ink::gold, true}).grow();
    row.button(
           "Copier", silent(SECOND_BUTTON),
           [&game, code] {
               // The button's style is silent because the handler plays the tap itself. A failed
               // copy is told too, so that the player writes the code down.
               game.sounds.play(SoundId::tap);
               game.toasts.say(
                   game.stage.device().copy(code) ? Text{"Code copié."} : "La copie n'a pas marché : notez le code.");
           })
        .width(150);
}

// Where the device offers it, another account of the player's brings her games back without a code.
void account(Box& page, Game& game)
{
    AccountLink& link = game.online->account;
    if (!link.offered())
        return;
    // Tested before the link state: while an answer is awaited, neither linking nor unlinking is
    // on offer.
    if (link.is_busy()) {
        page.text("Connexion à Google…", CAPTION);
        return;
    }
    // The cloud state decides which half is shown, so the page changes over once the link is
    // recorded there.
    if (!game.online->cloud.state().google_linked) {
        page.button("Se connecter avec Google", GOOGLE_BUTTON, [&link] { link.link(); })
            .name(SIGN_IN_WITH)
            .width(GOOGLE_WIDTH)
            .align(Align::centre);
        page.text(
            "Liez vos parties à votre compte Google : sur un autre appareil, « Continuer avec Google » les ramène, "
            "sans code à noter.",
            CAPTION);
        return;
    }
    Box& row = page.row(STRIP).gap(12);
    row.text("Lié à Google", ROW_TITLE).grow();
    row.button(
           "Délier", SECOND_BUTTON,
           [&game, &link] {
               game.dialogs.ask(
                   "Délier votre compte Google ? Vos parties restent en ligne sous votre code, qui les ramène "
                   "toujours.",
                   [&link] { link.unlink(); });
           })
        .width(150);
}

// Only the player can say which of two games is the better one.
void conflict(Box& page, Game& game, int slot)
{
    CloudState const& state = game.online->cloud.state();
    page.text(
            fill(
                "Partie %d : un autre appareil est allé plus loin dans cette partie, celle-ci n'est plus envoyée. Au "
                "prochain lancement du jeu, la version la plus avancée revient ici.",
                {slot}),
            CAPTION)
        .ink(Ink::danger);
    // The slot is captured by value, through both handlers: the caller's loop has long moved on
    // when the player answers.
    page.button(
            fill("Envoyer la partie %d de cet appareil", {slot}), SECOND_BUTTON,
            [&game, slot] {
                game.dialogs.ask(
                    fill("Remplacer en ligne la partie %d de l'autre appareil par celle de cet appareil ?", {slot}),
                    [&game, slot] { game.online->uploads.send_anyway(slot); });
            })
        .enabled(state.enabled && !state.replaced); // else nothing is sent from here
}

} // namespace

std::string local_time_text(double unix_seconds)
{
    // The zone's shift is asked for the moment shown and not for now, so a time from before a
    // clock change keeps the hour it had. At a shift of 7200 seconds, 16:05 UTC becomes 18:05.
    Date const then = date_at(unix_seconds + DEVICE_CLOCK.zone_seconds(unix_seconds));
    Date const now = date_at(DEVICE_CLOCK.unix_seconds() + DEVICE_CLOCK.zone_seconds());
    std::string const clock = fmt::format("{:02}:{:02}", then.hour, then.minute);
    auto const two_digits = [](int number) { return fmt::format("{:02}", number); };
    // Both dates are already local, so the day turns at local midnight. Something sent today reads
    // 18:05; sent on the 3rd of May, it reads 03/05 à 18:05.
    return then.same_day(now) ? clock : fill("%s/%s à %s", {two_digits(then.day), two_digits(then.month), clock});
}

void online_saves(Box& page, Game& game)
{
    CloudAccount& cloud = game.online->cloud;
    CloudState const& state = cloud.state();
    Box& row = page.row(STRIP).gap(12);
    row.text("Envoyer mes parties", ROW_TITLE).grow();
    // Goes through uploads and not through the cloud state, which is merely read here.
    row.add<Toggle>().show(state.enabled, [&game](bool on) { game.online->uploads.set_enabled(on); });
    if (!state.code.empty())
        own_code(page, game, grouped_code(state.code));
    page.text(status_text(*game.online), CAPTION);
    account(page, game);
    // Slots count from 1. The key keeps the widgets of one conflict apart from those of another
    // when one of them goes away.
    for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
        if (state.slot(slot).conflict)
            conflict(page.key(slot).column().gap(12), game, slot);
    page.text(
        "Notez ce code. Sur un autre appareil, ou après avoir effacé le jeu, touchez « Récupérer une partie » sur "
        "l'écran titre et entrez-le. Le serveur garde vos parties et ce code, rien d'autre.",
        CAPTION);
    // Without a code there is nothing online to erase. The dialog's handler runs later, so it
    // takes the account itself by reference and not the state.
    if (!state.code.empty())
        page.button("Supprimer ma sauvegarde en ligne", DANGER_BUTTON, [&game, &cloud] {
            game.dialogs.ask(
                "Effacer vos parties du serveur et ne plus rien envoyer ? Les parties de cet appareil ne sont pas "
                "touchées.",
                [&cloud] { cloud.erase(); });
        });
}
