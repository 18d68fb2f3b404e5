/*
 * Puts the game's parts together, opens a saved or new game and drives it frame by frame. A frame
 * first looks whether files have come, then delivers what the requests brought, then lets the
 * program move on. finish() pauses the program and gives the cloud a short while to end its work.
 */
#include "assembly.h"

#include "base/far_files.h"
#include "base/files.h"
#include "base/log.h"
#include "foundations/language_choice.h"
#include "look/inks.h"
#include "look/sound_effects.h"

#include <chrono>
#include <thread>

Assembly::Assembly(UserFiles& its_files, LanguageChoice& its_language)
    : files{its_files},
      language{its_language},
      art{program_folder() + "art"},
      stage{fonts, pictures, night()},
      program{
          {.stage = stage,
           .player = player,
           .language = language,
           .sprites = sprites,
           .sounds = sounds,
           .music = music,
           .quit = [this] { quit(); },
           .online = &online,
           .gate = &files.gate},
          seeds()}
{
    all_sounds_ = learn_sounds(sounds, art, player.state.random);
    stage.play_sound = [this](SoundId sound) { sounds.play(sound); };
    online.account.use(sign_in.get());
}

// A damaged game and one of a newer program stay as they are.
void Assembly::open_game()
{
    // A function of its own, so that its returns leave only the search for a game:
    // program.open_game() below runs in each case, even when no slot was free.
    auto const begin = [this] {
        for (int slot : player.slots.used_slots())
            if (player.load_game(slot))
                return;
        for (int slot = 1; slot <= SAVE_SLOTS; ++slot)
            if (!player.slots.has_save(slot))
                return player.new_game(slot);
        log_warning("No slot is free: this game will not be kept");
    };
    begin();
    program.open_game();
}

void Assembly::frame(float seconds)
{
    // The exchange stores the present count and gives back the one of the last frame; where the
    // two differ, something has come since.
    if (std::exchange(files_seen_, files_come()) != files_come())
        look_at_files();
    requests.deliver();
    program.frame(seconds);
}

void Assembly::look_at_files()
{
    all_sounds_ = all_sounds_ || learn_sounds(sounds, art, player.state.random);
    music.try_again();
    if (language.look_again())
        stage.refresh();
}

void Assembly::finish()
{
    program.pause();
    // No frame runs during this wait, so the loop itself has to deliver the requests.
    for (int i = 0; i < 100 && online.cloud.is_busy(); ++i) { // a second at most
        std::this_thread::sleep_for(std::chrono::milliseconds{10});
        requests.deliver();
    }
}
