/*
 * Switches between the title and a running game, and passes frames, pauses and returns on to the
 * player, the online side and the game. Opening a game builds a new Running and drops the title;
 * opening the title settles and stops the game, then sets its Running aside in left_ for a moment.
 * Whether running_ is set decides what show() draws and what frame() advances.
 */
#include "screens/program.h"

#include "base/host_page.h"
#include "foundations/language_choice.h"
#include "look/inks.h"
#include "look/music.h"
#include "look/sound_settings.h"
#include "screens/full_disk_note.h"
#include "screens/navigation.h"
#include "screens/purchases.h"
#include "screens/tab_card.h"
#include "stage/sound.h"
#include "words/clicks.h"

namespace {

// Phones and browsers stay cool: they show fewer pictures over a page than over the fight.
int frames_a_second(bool saves_battery, bool fight_shows)
{
    constexpr int SMOOTH = 60;
    constexpr int CALM = 30;
    constexpr int AS_THE_SCREEN = 0;
    if (saves_battery)
        return CALM;
    // The battery saver wins over everything. Otherwise a device with clicks outside a browser
    // gets 0, and the rest 60 over the fight or 30 over another page.
    return speaks_of_clicks() && !IN_BROWSER ? AS_THE_SCREEN : fight_shows ? SMOOTH : CALM;
}

} // namespace

Program::Program(Parts parts, std::uint64_t seed) : parts_{std::move(parts)}, seed_{seed}
{
    parts_.stage.show([this](Box& screen) { show(screen); });
}

Program::~Program()
{
    // The function given in open_game captures this Program, while the player's state lives
    // longer.
    parts_.player.state.trial.keep_party_health({});
}

Program::Running::Running(Parts const& parts, std::uint64_t seed)
    : fight{parts.player.state, seed}, screen{parts.stage,   parts.player, fight,
                                              parts.sprites, parts.sounds, parts.music}
{
    if (!parts.online || !parts.online->site.exists())
        return;
    Game& game = screen.game();
    game.online = parts.online;
    game.play = &play.emplace(*parts.online, fight);
    // Declared last in Running, so it is destroyed first, while the game it refers to still
    // exists.
    others.emplace(game);
}

void Program::open_title()
{
    if (running_) {
        // Before saving, so that the rewards are in the save.
        running_->screen.game().purchases.pay_ads();
        parts_.player.save_game();
        running_->fight.stop();
        parts_.player.release_party();
        // The health function reads through running_, which is null once the game has moved to
        // left_.
        parts_.player.state.trial.keep_party_health({});
        if (parts_.online)
            parts_.online->chat.close();
    }
    title_.emplace(
        parts_.stage, parts_.player, parts_.language, parts_.sprites, parts_.sounds,
        TitleScreen::Doors{[this] { open_game(); }, parts_.quit, parts_.online});
    if (running_)
        left_.push_back(std::move(running_));
    parts_.stage.refresh();
    parts_.music.play("menu");
}

void Program::open_game()
{
    running_ = std::make_unique<Running>(parts_, seed_++);
    parts_.player.state.trial.keep_party_health([this] { return running_->fight.party_health(); });
    Game& game = running_->screen.game();
    game.leave = [this] { parts_.stage.later([this] { open_title(); }); }; // not from its own button
    game.set_language = [this](LanguageId language) { parts_.language.set_language(language, true); };
    running_->fight.start();
    title_.reset();
    parts_.stage.refresh();
}

void Program::show(Box& screen)
{
    if (running_)
        running_->screen.show(screen);
    else if (title_)
        title_->show(screen);
    full_disk_note(screen, parts_.player);
    if (parts_.gate)
        tab_card(screen, *parts_.gate);
}

void Program::pause()
{
    // Before the player is paused, so that owed rewards are already in the state.
    if (running_)
        running_->screen.game().purchases.pay_ads();
    parts_.player.pause();
    if (parts_.online)
        parts_.online->pause();
}

void Program::resume()
{
    parts_.player.resume();
    if (parts_.online)
        parts_.online->resume();
    if (!running_)
        return;
    running_->fight.resumed();
    running_->screen.player_returns();
    if (running_->play)
        running_->play->player_returns();
}

void Program::frame(float seconds)
{
    // The frame in which a game left takes nothing from its 0.4 seconds, however long it was. With
    // frames of 0.25, the first only marks it, the second leaves 0.15 and the third removes it.
    std::erase_if(left_, [seconds](std::unique_ptr<Running> const& game) {
        return std::exchange(game->has_left, true) && (game->fades -= seconds) <= 0;
    });
    // A sleep counts as leaving and returning, and is settled before the fight advances.
    if (parts_.player.has_slept()) {
        pause();
        resume();
    }
    GameState const& state = parts_.player.state;
    if (running_) {
        running_->fight.gathers_frames = IN_BROWSER && !parts_.player.profile->battery_saver;
        if (running_->play)
            running_->play->frame(seconds);
        running_->fight.advance(seconds);
    }
    parts_.player.frame(seconds);
    if (parts_.online)
        parts_.online->frame(seconds);
    if (running_ && running_->others)
        running_->others->site.frame();
    // Compared by address, so the stage gets a theme only when it changes.
    if (Theme const& theme = state.settings.on(Switch::dark_theme) ? night() : day(); &theme != &parts_.stage.theme())
        parts_.stage.use(theme);
    follow_settings(parts_.sounds, parts_.music, state, parts_.player.profile);
    parts_.sounds.tick(seconds);
    spare_device();
}

void Program::spare_device()
{
    Profile const& profile = parts_.player.profile;
    Device& device = parts_.stage.device();
    // The title counts as the fight, so a phone without battery saver draws it at 60.
    bool const fight_shows = !running_ || running_->screen.game().go.page() == FIGHT_PAGE;
    device.cap_frames(frames_a_second(profile->battery_saver, fight_shows));
    device.keep_awake(profile->keep_screen_on);
}
