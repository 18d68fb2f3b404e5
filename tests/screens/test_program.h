// The whole program as players meet it, at its title, with a folder of its own.
#pragma once

#include "foundations/language_choice.h"
#include "look/music.h"
#include "screens/program.h"
#include "stage/sound.h"
#include "tests/base/test_folder.h"
#include "tests/stage/test_stage.h"

#include <fstream>

struct TestProgram {
    TestProgram()
    {
        // Set before the title opens, so the program finds an answer from its first frame on. Any
        // question gets tab_state, but only taking over is counted.
        files.gate.page = [this](std::string_view question) {
            taken_over += question == "take over";
            return tab_state;
        };
        program.open_title();
        pass(0.5);
    }

    // A test may change step to play with longer or shorter frames.
    void pass(double seconds)
    {
        for (; seconds > 0; seconds -= step) {
            program.frame(step);
            stage.step(step);
        }
    }
    void tap(std::string_view words)
    {
        stage.tap(words);
        pass(0.5);
    }
    // Writes into the folder directly, past files and its gate, as if a damaged or newer save had
    // been lying there.
    void put(char const* file, std::string_view text) const { std::ofstream{folder.path() + "/" + file} << text; }

    float step = 0.05f; // seconds
    TestFolder folder;
    UserFiles files{folder.path()};
    DeviceClock device;
    ServerClock clock{device};
    Player player{files, clock, 3};
    LanguageChoice language{"i18n", files};
    TestStage stage{{}, {720, 1280}, &night()};
    Sprites sprites{stage.pictures()};
    Sounds sounds;
    Music music{sounds, "", player.state.random};
    bool ended = false;
    std::string tab_state; // as the page around the game says
    int taken_over = 0;
    // Made last and destroyed first, since it uses all the others. There is no website here: its
    // place is a null pointer.
    Program program{
        {stage, player, language, sprites, sounds, music, [this] { ended = true; }, nullptr, &files.gate}};
};
