// A game with its online half, played for pictures. Its website answers as the exhibit wants.
#pragma once

#include "look/inks.h"
#include "look/music.h"
#include "net/direct_http.h"
#include "online/online.h"
#include "player/player.h"
#include "screens/game_screen.h"
#include "stage/offscreen.h"
#include "stage/sound.h"

#include <cstdio>
#include <filesystem>

struct Shape {
    char const* name;
    Size size;
};
inline constexpr Shape SHAPES[] = {{"phone", {720, 1560}}, {"desktop", {1920, 1080}}};

class OnlineGame {
public:
    static constexpr double NOW = 1'799'236'800; // a Wednesday at noon

    OnlineGame(Size size, std::string const& art, DirectHttp::Website answer)
        : http_{std::move(answer)},
          pictures_{art},
          offscreen_{static_cast<int>(size.width), static_cast<int>(size.height)}
    {
        clock_.anchor(NOW);
        player_.new_game(1);
        player_.profile.set_player_name("Ondine");
        player_.state.load(Json::parse(R"({"healer_level": 17, "shards": 12, "wave": 27, "best_wave_run": 27})"));
        player_.state.login.mark_login_prompted(); // else its gift would lie over everything
        stage_.resize(size, {}, 1);
        screen_.emplace(stage_, player_, fight_, sprites_, sounds_, music_);
        game().site = &site_;
        game().online = &online_;
        stage_.show([this](Box& screen) { screen_->show(screen); });
        fight_.start();
        pass(0.5f);
    }

    Game& game() { return screen_->game(); }
    void pass(float seconds)
    {
        for (; seconds > 0; seconds -= 0.05f) {
            requests_.deliver();
            online_.frame(0.05);
            stage_.step(0.05f);
        }
    }
    void save(std::string const& file)
    {
        write_png(file, offscreen_.picture(stage_));
        std::printf("%s\n", file.c_str());
    }

private:
    static std::string clean_folder()
    {
        std::filesystem::path const folder = std::filesystem::temp_directory_path() / "vornelle-gallery-online";
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
        return folder.string();
    }

    ServerClock clock_;
    UserFiles files_{clean_folder()};
    Player player_{files_, clock_, 4};
    Combat fight_{player_.state, 4};
    DirectHttp http_;
    Requests requests_{http_};
    Website site_{requests_, clock_, {"http://vornelle.test", "game"}};
    Online online_{site_, player_, files_};
    Fonts fonts_{"/usr/share/fonts/truetype"};
    Pictures pictures_;
    Sprites sprites_{pictures_};
    Sounds sounds_;
    Music music_{sounds_, "", player_.state.random};
    Offscreen offscreen_;
    Stage stage_{fonts_, pictures_, night()};
    std::optional<GameScreen> screen_;
};
