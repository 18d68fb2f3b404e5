// All that the game is made of, each part after those that it needs. It knows no window and lives longer than one.
#pragma once

#include "look/music.h"
#include "look/sprites.h"
#include "online/clock_probe.h"
#include "online/online.h"
#include "online/website.h"
#include "player/player.h"
#include "screens/page_sign_in.h"
#include "screens/program.h"
#include "stage/sound.h"
#include "stage/stage.h"

#include <random>

struct Assembly {
    Assembly(UserFiles& its_files, LanguageChoice& its_language);

    void open_game(); // the first one that reads, else a new one
    void frame(float seconds);
    void finish(); // the next device goes on from here

    UserFiles& files;
    LanguageChoice& language;
    std::string const art;
    std::random_device seeds{};

    ServerClock clock{};
    std::unique_ptr<Http> const http = make_http();
    Requests requests{*http};
    ClockProbe probe{clock, requests, site_settings().root};
    Player player{files, clock, seeds()};
    Website website{requests, clock, site_settings()};
    Online online{website, player, files};
    Connection const ask_the_time = player.clock_wanted.connect([this] { probe.ask(); });

    Fonts fonts;
    Pictures pictures{art};
    Sprites sprites{pictures};
    Sounds sounds{};
    Music music{sounds, art, player.state.random};
    Stage stage;
    std::unique_ptr<SignIn> const sign_in = sign_in_of_page(stage);

    Action quit{}; // leaves the program
    Program program;

private:
    void look_at_files();

    bool all_sounds_ = false;
    unsigned files_seen_ = 0; // of those that a browser fetches
};
