// Whole games of several players, with their website and raid server in one loop. They are played by touches.
#pragma once

#include "foundations/language_choice.h"
#include "look/music.h"
#include "screens/program.h"
#include "stage/sound.h"
#include "tests/stage/test_stage.h"
#include "tests/together/world.h"

struct PlayedGame : OnlineDevice {
    PlayedGame(World& world, std::string const& name, Size size = {720, 1280}, std::string const& art = "")
        : OnlineDevice{world, name}, pictures{art}, stage{fonts, pictures, night()}
    {
        stage.resize(size, {}, 1);
        program.open_game();
        game().tutor.teaches = false; // no panel in the way
    }

    // Only to be called while a game is open: at the title program.game() is null. The reference
    // does not outlive that game either.
    Game& game() { return program.game()->game(); }
    void frame(float seconds)
    {
        // Answers are delivered before the program's frame, so it can use them at once, and the
        // stage steps last, after the program has made its changes.
        requests.deliver();
        program.frame(seconds);
        stage.step(seconds);
    }
    bool shows(std::string_view words) { return stage.root().find(words) != nullptr; }

    LanguageChoice language{"i18n", files};
    Fonts fonts;
    Pictures pictures;
    Stage stage;
    Sprites sprites{pictures};
    Sounds sounds;
    Music music{sounds, "", player.state.random};
    Program program{{stage, player, language, sprites, sounds, music, {}, &online}};
};

struct PlayedWorld : World {
    // A deque, because tests hold references to earlier players while others join, and
    // emplace_back at its end leaves those valid.
    std::deque<PlayedGame> games;

    PlayedGame& join(std::string const& name, Size size = {720, 1280}, std::string const& art = "")
    {
        return games.emplace_back(*this, name, size, art);
    }
    void pass(double seconds)
    {
        constexpr float FRAME = 1.0f / 30;
        // A started frame is run whole, so pass(0.07) makes three frames, 0.1 s. The small limit
        // keeps a rounding remainder from adding one more.
        for (double left = seconds; left > 1e-9; left -= FRAME) {
            clock.advance(FRAME);
            server->frame(FRAME);
            for (PlayedGame& game : games)
                game.frame(FRAME);
        }
    }
    void tap(PlayedGame& game, std::string_view words)
    {
        // Names of widgets go before shown words. The widget must live through the short press,
        // since its place is asked again for the release.
        Widget* const named = game.stage.find(words);
        Widget* const widget = named ? named : game.stage.root().find(words);
        if (!widget)
            throw std::runtime_error("nothing shows \"" + std::string{words} + "\"");
        game.stage.press(widget->rect().middle());
        pass(0.07);
        game.stage.release(widget->rect().middle());
        pass(0.6);
    }
    void befriend(PlayedGame& one, PlayedGame& other)
    {
        for (PlayedGame* game : {&one, &other})
            game->online.duo.invite({"nobody yet"}); // tells the website who plays
        pass(0.3);
        // Each asks the other by the token of her player id, and the request in return makes them
        // friends.
        one.online.friends.ask_friend({.token = speaker_token(other.player.profile->player_id, "raid")});
        pass(0.3);
        other.online.friends.ask_friend({.token = speaker_token(one.player.profile->player_id, "raid")});
        pass(0.3);
        one.online.friends.refresh();
        pass(5);
    }
};
