// A game with its online half, played for pictures. Its website and raid server answer as the exhibit wants.
#pragma once

#include "base/files.h"
#include "foundations/language_choice.h"
#include "look/inks.h"
#include "look/music.h"
#include "net/direct_http.h"
#include "net/socket_server.h"
#include "paint.h"
#include "player/player.h"
#include "screens/program.h"
#include "stage/offscreen.h"
#include "stage/sound.h"
#include "tests/base/test_folder.h"
#include "words/clicks.h"

#include <cstdio>

struct Shape {
    char const* name;
    Size size;
};
// The first two are upright and the last lies wide; OnlineGame tells a mouse from a finger by
// that.
inline constexpr Shape SHAPES[] = {{"small", {720, 1280}}, {"phone", {720, 1600}}, {"desktop", {1920, 1080}}};

// A raid server: whoever says something hears the same words.
class Host {
public:
    explicit Host(std::vector<std::string> words) : words_{std::move(words)} {}

    // The port is asked from the server, so nothing here depends on a fixed number.
    std::string address() const { return "ws://127.0.0.1:" + std::to_string(server_->port()); }
    // One round without waiting: takes in new guests, then answers what has arrived. It must be
    // called again and again while a game is connected. Each message taken is answered with the
    // whole list, so two messages and three words make six sends.
    void pass()
    {
        for (std::unique_ptr<FramedSocket>& guest : server_->poll())
            guests_.push_back(std::move(guest));
        for (std::unique_ptr<FramedSocket> const& guest : guests_) {
            guest->poll();
            while (guest->take())
                for (std::string const& each : words_)
                    guest->send(each);
        }
    }

private:
    std::vector<std::string> words_;
    std::unique_ptr<SocketServer> server_ = SocketServer::listen({.local_only = true});
    std::vector<std::unique_ptr<FramedSocket>> guests_;
};

// Wires a whole program to a website that answers from a function, and moves time by hand.
// Construct it, then alternate touch() or pass() with save().
class OnlineGame {
public:
    static constexpr double NOW = 1'799'236'800; // a Wednesday at noon

    OnlineGame(Size size, std::string const& art, DirectHttp::Website answer)
        : http_{std::move(answer)},
          pictures_{art},
          offscreen_{static_cast<int>(size.width), static_cast<int>(size.height)}
    {
        speak_of_clicks(size.width > size.height);
        // The clock is fixed before the game is made and loaded, so that what depends on the date
        // is the same at each run.
        clock_.anchor(NOW);
        player_.new_game(1);
        player_.profile.set_player_name("Ondine");
        player_.state.load(Json::parse(R"({"healer_level": 17, "shards": 12, "wave": 2, "best_wave_run": 27})"));
        player_.state.login.mark_login_prompted(); // else its gift would lie over everything
        stage_.resize(size, {}, 1);
        program_.open_game();
        game().tutor.teaches = false; // no panel in the way
        pass(0.5f);
    }

    Game& game() { return program_.game()->game(); }
    // Looks for a widget by its French name first, then for the words as shown. If neither is
    // found, it prints a line and goes on.
    void touch(Text words)
    {
        Widget* const named = game().stage.find(words.french());
        Widget* const widget = named ? named : game().stage.root().find(words.str());
        if (!widget)
            return void(std::printf("Nothing shows %s\n", std::string{words.french()}.c_str()));
        // Scrolling into view takes time, so the middle is read after the wait.
        widget->reveal();
        pass(0.5f);
        stage_.press(widget->rect().middle());
        stage_.release(widget->rect().middle());
    }
    // Moves time in steps of 0.05 seconds. Answers are delivered first, so that the program's
    // frame and then the stage can react to them within the same step.
    void pass(float seconds)
    {
        for (; seconds > 0; seconds -= 0.05f) {
            requests_.deliver();
            program_.frame(0.05f);
            stage_.step(0.05f);
        }
    }
    void save(std::string const& file)
    {
        write_png(file, offscreen_.picture(stage_));
        std::printf("%s\n", file.c_str());
    }

private:
    // The order of the members is the order of construction, and nearly each one refers to some
    // before it: files to the folder, the player to files and clock, the program to almost
    // everything. Keep new members below what they use.
    ServerClock clock_;
    TestFolder folder_; // letters come only once
    UserFiles files_{folder_.path()};
    Player player_{files_, clock_, 4};
    DirectHttp http_;
    Requests requests_{http_};
    Website site_{requests_, clock_, {"http://vornelle.test", "game"}};
    Online online_{site_, player_, files_};
    LanguageChoice language_{program_folder() + "i18n", files_};
    Fonts fonts_;
    Pictures pictures_;
    Sprites sprites_{pictures_};
    Sounds sounds_;
    Music music_{sounds_, "", player_.state.random};
    Offscreen offscreen_;
    Stage stage_{fonts_, pictures_, night()};
    Program program_{{stage_, player_, language_, sprites_, sounds_, music_, {}, &online_}, 4};
};
