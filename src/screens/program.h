// Which screen is there: the title, or the game that was chosen on it. One fight lives as long as its game is shown.
#pragma once

#include "combat/combat.h"
#include "online/online.h"
#include "online/online_play.h"
#include "screens/game_screen.h"
#include "screens/others.h"
#include "screens/title/title_screen.h"

#include <memory>
#include <optional>
#include <vector>

class WriteGate;

class Program {
public:
    struct Parts { // made by the program's start, and longer there
        Stage& stage;
        Player& player;
        LanguageChoice& language;
        Sprites& sprites;
        Sounds& sounds;
        Music& music;
        Action quit;                     // none: a phone or a browser, which have their own way out
        Online* online = nullptr;        // none in tests
        WriteGate const* gate = nullptr; // none: nobody else writes this player's files
    };
    explicit Program(Parts parts, std::uint64_t seed = 1);
    ~Program();

    void open_title();
    void open_game(); // the one that the player loaded or began
    void frame(float seconds);
    void pause(); // the player leaves, for good or not
    void resume();

    GameScreen* game() { return running_ ? &running_->screen : nullptr; }

private:
    struct Running {
        Running(Parts const& parts, std::uint64_t seed);
        Combat fight;
        std::optional<OnlinePlay> play; // none: there is no website
        GameScreen screen;
        std::optional<Others> others; // after all that it shows
        bool has_left = false;        // with the next frame
        float fades = 0.4f;           // seconds: cards that are still going show its texts, also in a long frame
    };

    void show(Box& screen);
    void spare_device();

    Parts parts_;
    std::uint64_t seed_; // of the next fight
    std::optional<TitleScreen> title_;
    std::unique_ptr<Running> running_;
    std::vector<std::unique_ptr<Running>> left_; // a moment longer: what they put off in their last frame still comes
};
