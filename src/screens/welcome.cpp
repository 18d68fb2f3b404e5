#include "screens/welcome.h"

#include "data/login.h"
#include "look/styles.h"
#include "online/online.h"
#include "online/online_play.h"
#include "player/calendar.h"
#include "player/player.h"
#include "screens/away_report.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/lessons/tutor.h"
#include "screens/login_calendar.h"
#include "screens/navigation.h"
#include "screens/player_name.h"
#include "screens/popup.h"
#include "screens/toasts.h"
#include "stage/widgets.h"

namespace {

constexpr float CLOCK_WAIT = 4; // seconds, as the next one
constexpr float SYSTEM_QUESTION_AFTER = 1.2f;

} // namespace

Welcome::Welcome(Game& game, AwayReport& report)
    : game_{game},
      report_{report},
      connections_{
          game.state.events.time_away_settled.connect([this](bool) { stop_waiting(); }),
          game.state.events.challenge_finished.connect([this](SideRunResult const&) { gift_due_ = true; })}
{
    player_returns();
}

void Welcome::player_returns()
{
    waits_ = true;
    if (!game_.state.time_away.time_away_waiting())
        return stop_waiting();
    clock_wait_ = game_.stage.after(CLOCK_WAIT, [this] {
        if (game_.state.time_away.time_away_pays())
            game_.toasts.say("Hors ligne : vos gains d'absence arrivent dès que la connexion revient.");
        stop_waiting();
    });
}

void Welcome::stop_waiting()
{
    gift_due_ = gift_due_ || std::exchange(waits_, false);
    clock_wait_ = {};
}

bool Welcome::is_quiet() const // lessons, the weekly challenge and what is just told come first
{
    return game_.is_quiet() && !game_.stage.pressed() && !game_.tutor.plays() && !game_.state.trial.trial_running();
}

// The system asks once, soon after the first start. The game itself asks who has just read what it tells of.
bool Welcome::ask_about_reminders()
{
    if (!game_.online)
        return false;
    Reminders& reminders = game_.online->reminders;
    if (reminders.should_ask_at_launch()) {
        if (!std::exchange(system_asks_, true))
            system_wait_ = game_.stage.after(SYSTEM_QUESTION_AFTER, [&reminders] { reminders.accept_offer(); });
        return true;
    }
    if (!report_.take_read() || !reminders.should_offer())
        return false;
    game_.dialogs.ask(
        "Rappels", reminder_offer_text(game_.state.time_away.offline_cap_seconds()),
        {{"Plus tard", [&reminders] { reminders.postpone_offer(); }},
         {"Oui, me prévenir", [&reminders] { reminders.accept_offer(); }}});
    return true;
}

// Once a day, whatever the answer.
void Welcome::offer_gift()
{
    GameState& state = game_.state;
    if (!state.clock.is_known())
        return; // it waits until somebody knows which day it is
    gift_due_ = false;
    if (!state.login.login_claimable() || state.login->login_prompted == server_date(state.clock))
        return;
    state.login.mark_login_prompted();
    gift_open_ = true;
}

// Others may want to know who she is. Whoever answered once is not asked again.
void Welcome::ask_name()
{
    Profile const& profile = game_.player.profile;
    asks_name_ = false;
    if (game_.online && profile->player_name.empty() && !profile->name_prompted)
        ask_player_name(game_);
}

void Welcome::show(Box& screen)
{
    if ((gift_due_ || (asks_name_ && !waits_)) && is_quiet())
        game_.stage.later([this] {
            if (!is_quiet())
                return;
            if (gift_due_ && ask_about_reminders())
                return;
            if (game_.play && game_.play->awaits_news())
                return; // a fight that goes on with her comes first, and she may have a name already
            if (gift_due_)
                offer_gift();
            else
                ask_name();
        });
    Login const& login = game_.state.login;
    bool const claimable = login.login_claimable();
    if (!claimable && game_.state.clock.is_known()) // it was taken, here or elsewhere
        gift_open_ = false;
    gift_shows_ = gift_open_ && game_.go.page() == FIGHT_PAGE && !game_.tutor.plays() &&
        !game_.state.trial.trial_running(); // a lesson or the challenge may have begun meanwhile
    if (!gift_shows_)
        return;
    game_.halted = true;
    auto const close = [this] { gift_open_ = false; };
    Box& card = popup(screen, game_, 640, close);
    Action const later = just_came(card) ? Action{[] {}} : close; // that was meant for the fight
    card.on_back(later);
    Box& head = card.row().gap(10).pack(Align::centre);
    head.picture({"icon_calendar"}, 36);
    head.text("Cadeau du jour", {Face::display, 24, Ink::gold});
    card.text(
        fill(
            "Jour %d sur %d · un cadeau par jour de jeu. Un jour manqué ne fait rien perdre : la série reprend où "
            "vous l'avez laissée.",
            {login->login_calendar.day + 1, LOGIN_DAYS}),
        CAPTION);
    login_tiles(card, game_);
    card.text(
        fill("Tous les %d cycles, le jour %d offre une arme légendaire.", {LOGIN_LEGENDARY_EVERY, LOGIN_DAYS}),
        CAPTION);
    card.text(
        claimable ? fill("Aujourd'hui : %s", {login.login_reward_text()})
                  : fill("Le cadeau du jour arrive dès que la connexion revient.", {}),
        BODY);
    Box& buttons = card.row().gap(10);
    buttons.button("Récupérer", silent(large(MAIN_BUTTON)), [this] { claim_login_gift(game_); })
        .grow()
        .enabled(claimable);
    buttons.button("Plus tard", large(SECOND_BUTTON), later).width(170);
}
