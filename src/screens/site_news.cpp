/*
 * Turns what the online services report into toasts, letters and one dialog. The constructor
 * connects the signals, while frame() polls the rest: team letters, the screen to count, and the
 * save code still to be mailed. When another device has taken the account, ask_which_device() puts
 * the question and hear_claim() deals with the answer; the two share device_question_ and stays_.
 */
#include "screens/site_news.h"

#include "combat/combat.h"
#include "look/styles.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/mail/post.h"
#include "screens/navigation.h"
#include "screens/toasts.h"
#include "stage/stage.h"

namespace {

// The views point to string literals, so SiteNews may keep one in screen_ from frame to frame.
// Fire and rack count as one screen, and a place not listed counts as combat unless the page is
// the camp.
std::string_view screen_name(Page const& page) // as the team counts them
{
    switch (page.place) {
    case Place::altar: return "healer";
    case Place::fire:
    case Place::rack: return "team";
    case Place::board: return "challenges";
    case Place::journal: return "meta";
    case Place::chest: return "shop";
    case Place::tent: return "settings";
    case Place::well: return "well";
    case Place::den: return "den";
    case Place::guild: return "guild";
    default: return page == CAMP_PAGE ? "camp" : "combat";
    }
}

} // namespace

// The handlers capture this, so the object must stay where it is as long as they are connected.
SiteNews::SiteNews(Game& game)
    : game_{game},
      connections_{
          game.online->cloud.replaced_elsewhere.connect([this] { ask_which_device(); }),
          game.online->uploads.support_restored.connect([this](int slot) { tell_of_restored(slot); }),
          game.online->cloud.claimed.connect([this](Answer const& answer) { hear_claim(answer.settles()); }),
          game.online->cloud.erased.connect([this](bool ok) {
              game_.toasts.say(
                  ok ? Text{"Sauvegarde en ligne supprimée."}
                     : "Serveur injoignable : rien n'a été supprimé. Réessayez plus tard.");
          }),
          game.online->rewards.left.connect([this](bool ok) {
              game_.toasts.say(
                  ok ? Text{"Vos scores sont retirés des classements."}
                     : "Classement indisponible : réessayez plus tard.");
          }),
      }
{
    // The replacement may have been reported before the handler above was connected, so the state
    // is read once here as well.
    CloudAccount const& cloud = game.online->cloud;
    if (cloud.state().replaced && !cloud.asked.claim) // the title may have asked for the account already
        game.stage.later([this] { ask_which_device(); });
}

void SiteNews::frame()
{
    if (std::vector<TeamLetter> const letters = game_.online->letters.take(); !letters.empty())
        game_.post.receive(letters);
    std::string_view const screen = screen_name(game_.go.page()); // its tabs are one
    // Stores the new name and compares the old one in a single step, so telemetry hears of changes
    // only. screen_ starts empty, which makes the first frame count as a change.
    if (std::exchange(screen_, screen) != screen)
        game_.online->telemetry.note_screen(screen);
    tell_of_code();
}

void SiteNews::hear_claim(bool ok)
{
    if (ok)
        game_.dialogs.close(device_question_);
    // Cleared by whichever answer comes first, so the toast follows only a claim the player made
    // in the dialog. Other claims end silently, or with the question if they failed.
    if (std::exchange(stays_, false))
        game_.toasts.say(
            ok ? Text{"Cet appareil reprend la partie : l'autre est déconnecté."}
               : "Serveur injoignable : cet appareil reprendra la main dès que possible.");
    else if (!ok && game_.online->cloud.state().replaced && device_question_ == 0)
        ask_which_device(); // the title asked for the account, in vain
}

void SiteNews::ask_which_device()
{
    // The number is kept after the dialog has closed: hear_claim() closes the dialog by it and
    // takes 0 to mean that nothing has been asked yet.
    device_question_ = game_.dialogs.ask(
        "Partie ouverte ailleurs",
        fill(
            "Votre partie a été ouverte sur un autre appareil : celui-ci n'envoie plus rien en ligne, pour ne pas "
            "mélanger deux progressions.\n\n« Récupérer la partie » revient à l'accueil et reprend la progression la "
            "plus récente. « Jouer ici » garde celle de cet appareil et déconnecte l'autre.",
            {}),
        {{"Jouer ici",
          [this] {
              // Set before the claim, so that hear_claim() finds it even if the answer arrives
              // during the call.
              stays_ = true;
              game_.online->cloud.claim();
          }},
         {"Récupérer la partie",
          [this] {
              game_.fight.stop();
              game_.player.release_party(); // unsaved: the newer one takes its place
              game_.leave();
          }}},
        true);
}

void SiteNews::tell_of_code()
{
    CloudAccount& cloud = game_.online->cloud;
    CloudState const& state = cloud.state();
    // Runs every frame and mostly stops here. The letter waits for a code, for online saving to be
    // enabled, for a first ascension and for the end of any side run.
    if (state.code_letter_sent || state.code.empty() || !state.enabled || game_.state.ascension->ascensions == 0 ||
        game_.state.waves.side_run_active())
        return;
    // Records that the letter is out, which the test above relies on to keep later frames from
    // sending another.
    cloud.note_code_letter();
    game_.post.send(
        {.key = "save_code", .kind = LetterKind::save_code, .sent_at = std::floor(game_.state.clock.now())});
}

void SiteNews::tell_of_restored(int slot)
{
    game_.toasts.say(
        fill("Le support a remis une version de la partie %d : revenez à l'écran titre pour choisir.", {slot}));
    // The revision is part of the key: slot 2 at revision 5 gives "restored:2:5", so restoring the
    // same slot again makes a letter of its own.
    int const revision = game_.online->cloud.state().slot(slot).restored;
    Letter letter{
        .key = "restored:" + std::to_string(slot) + ":" + std::to_string(revision),
        .kind = LetterKind::restored,
        .sent_at = std::floor(game_.state.clock.now())};
    // Keys and items are parallel lists: the first item is the value of the first key.
    letter.details.keys = {"slot"};
    letter.details.items = {Json{static_cast<double>(slot)}};
    game_.post.send(std::move(letter));
}
