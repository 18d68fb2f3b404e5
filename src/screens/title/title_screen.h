// The first screen, to which the game comes back: the three saved games, the language, and the way out.
#pragma once

#include "look/sprites.h"
#include "player/player.h"
#include "screens/dialogs.h"
#include "screens/title/title_saves.h"
#include "stage/stage.h"

class LanguageChoice;
class Sounds;
struct Online;

class TitleScreen {
public:
    struct Doors {
        Action play;              // the player's game runs: show it
        Action quit;              // none: there is no way out
        Online* online = nullptr; // none: no website
    };
    TitleScreen(
        Stage& stage, Player& player, LanguageChoice& language, Sprites& sprites, Sounds& sounds, Doors doors);
    TitleScreen(TitleScreen const&) = delete;

    void show(Box& screen);

private:
    void show_painting(Box& screen) const;
    void show_languages(Box& screen);
    void show_cover(Box& screen) const;
    void slots(Box& panel);
    void slot_card(Box& panel, int slot, SaveCardInfo const& game, bool is_next);
    void play(int slot);
    void play_button(Box& box, int slot, Text const& words, ButtonStyle const& style);
    void ask_erase(int slot);
    void go_to_game();
    void go_back();

    Stage& stage_;
    Player& player_;
    LanguageChoice& language_;
    Sprites& sprites_;
    Sounds& sounds_;
    Doors doors_;
    Dialogs dialogs_;
    std::optional<TitleSaves> saves_; // none without a website
    bool languages_open_ = false;
    bool loading_ = false;
    double back_until_ = 0; // another "back" before this leaves the program
};

std::string played_ago(double saved_at, double now); // both in Unix seconds; empty: never saved
