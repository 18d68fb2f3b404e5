/*
 * Turns what the reminders and the account signal into words for the player: toasts for news,
 * dialogs for questions. The constructor connects to three signals and keeps the connections in
 * connections_, whose handlers reach the game through game_. Answers about the account run through
 * hear_of_account, which either reports them or leads to a question; offer_its_games is where two
 * of its paths meet.
 */
#include "screens/system_news.h"

#include "online/online.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/toasts.h"
#include "stage/sound.h"

SystemNews::SystemNews(Game& game)
    : game_{game},
      connections_{
          game.online->reminders.changed.connect([this](bool, Reminders::Why why) {
              // The push side is refreshed on each change, before the reason is looked at; reasons
              // other than the three below bring no toast.
              game_.online->push.refresh();
              if (why == Reminders::Why::granted || why == Reminders::Why::settings)
                  game_.toasts.say(fill("Rappels activés. %s", {reminder_rules_text()}));
              else if (why == Reminders::Why::denied)
                  game_.toasts.say(
                      "Android a refusé les notifications : vous pourrez les autoriser plus tard dans les réglages.");
          }),
          game.online->reminders.blocked.connect([this] {
              game_.dialogs.ask(
                  "Android ne propose plus d'autoriser les notifications. Ouvrir les réglages de l'application pour "
                  "les autoriser ?",
                  [this] { game_.online->reminders.open_settings(); });
          }),
          game.online->account.answered.connect([this](SignInAnswer const& answer) { hear_of_account(answer); }),
      }
{
    // The handlers hear later changes alone, so the state at the start is passed on here once.
    game.online->push.refresh();
}

void SystemNews::hear_of_account(SignInAnswer const& answer)
{
    // The two linked troubles come before the general test because they have a remedy to offer;
    // below, a trouble gets no more than a toast.
    if (answer.trouble == SignInTrouble::linked_elsewhere)
        return offer_its_games();
    if (answer.trouble == SignInTrouble::linked_other)
        return game_.dialogs.ask(
            "Cette sauvegarde est déjà liée à un autre compte Google. Le remplacer par celui-ci ?",
            [this] { game_.online->account.link_instead(); });
    if (answer.trouble != SignInTrouble::none) {
        // A trouble without words stays silent, but still returns: it must not reach the success
        // toast at the end.
        if (Text const words = sign_in_text(answer.trouble); !words.empty())
            game_.toasts.say(words);
        return;
    }
    if (answer.act == SignInAct::unlink)
        return game_.toasts.say("Compte Google délié.");
    // Signed in, yet not adopted: the account holds games of its own, so nothing was linked. What
    // gets past this line is told as a link.
    if (answer.act == SignInAct::sign_in && !answer.adopted)
        return offer_its_games();
    game_.sounds.play(SoundId::buy);
    game_.toasts.say("Lié à Google.");
}

void SystemNews::offer_its_games()
{
    game_.dialogs.ask(
        "Ce compte Google est lié à d'autres parties. Retourner à l'écran titre pour les voir et choisir de les "
        "reprendre ici ?",
        [this] {
            // The wish must be noted before the game is left: the title's TitleSaves asks
            // sign_in_again() in its constructor and then opens the sheet.
            game_.online->account.show_on_title();
            game_.leave();
        });
}
