// Devices that share one website, each with files and clocks of its own. Time passes when a test says so.
#pragma once

#include "net/direct_http.h"
#include "online/cloud_uploads.h"
#include "player/player.h"
#include "site/site.h"
#include "tests/base/test_folder.h"
#include "tests/site/plans.h"

#include <gtest/gtest.h>

struct Shelf { // the website, and the time of day everywhere
    DeviceClock clock;
    TestFolder folder;
    Plans plans;
    Site site{Database{folder.path() + "/site.db"}, {.game = "game", .raid = "raid", .raid_url = ""}, [this] {
                  return clock.unix_seconds();
              }};
    int asked = 0;
    std::vector<DeviceClock*> clocks{&clock};

    Shelf() { clock.set(1798761600); }

    // The team works on the tables themselves.
    void write(std::string const& order) const { open().exec(order); }
    std::string read(std::string const& question) const { return open().execAndGet(question).getString(); }

private:
    SQLite::Database open() const { return {folder.path() + "/site.db", SQLite::OPEN_READWRITE}; }
};

struct TestDevice {
    explicit TestDevice(Shelf& its_shelf) : shelf{its_shelf}
    {
        clock.set(shelf.clock.unix_seconds());
        shelf.clocks.push_back(&clock);
        start();
    }

    void start() // the program, anew
    {
        game.reset();
        game = std::make_unique<Program>(*this);
    }
    void pass(double seconds)
    {
        constexpr double FRAME = 0.25;
        for (; seconds > 1e-9; seconds -= FRAME) {
            for (DeviceClock* const each : shelf.clocks)
                each->advance(FRAME);
            game->requests.deliver();
            game->uploads.frame(FRAME);
        }
    }
    // A game that is so far. Each differs from the one before, as played ones do.
    void play(int slot, int waves) { game->player.slots.write_save(slot, record(waves)); }
    std::string record(int waves)
    {
        return R"({"version": 2, "player_id": ")" + game->player.profile->player_id.text + R"(", "saved_at": )" +
            std::to_string(static_cast<long long>(clock.unix_seconds())) + R"(, "best_wave_run": )" +
            std::to_string(waves) + R"(, "gold": )" + std::to_string(++played) + "}";
    }
    int wave(int slot) const // how far its game is; 0: there is none
    {
        int waves = 0;
        Fields::reader(game->player.slots.read_save(slot).record)("best_wave_run", waves);
        return waves;
    }
    CloudAccount& cloud() const { return game->cloud; }
    CloudGames& games() const { return game->games; }
    CloudUploads& uploads() const { return game->uploads; }
    OnlineBackup fetch(std::string const& code)
    {
        OnlineBackup found{.answer = Answer::Kind::offline};
        Connection line;
        games().fetch(line, code, [&](OnlineBackup const& backup) { found = backup; });
        pass(0.5);
        return found;
    }
    // What the title screen does without a question. Tells what it would ask about.
    std::vector<int> open_title()
    {
        std::vector<int> asks;
        for (auto const& each : games().take_newer(fetch(cloud().state().code)).asks)
            asks.push_back(each.first);
        pass(1);
        return asks;
    }

    struct Program {
        explicit Program(TestDevice& device);

        UserFiles files;
        ServerClock time;
        DirectHttp http;
        Requests requests{http};
        Website site{requests, time, {"http://vornelle.test", "game"}};
        Player player;
        CloudAccount cloud;
        CloudGames games;
        CloudUploads uploads;
    };

    Shelf& shelf;
    TestFolder folder;
    DeviceClock clock;
    bool online = true;
    bool loses_answers = false; // the website has acted, and nobody here hears of it
    int stranger = 0;           // the status with which another one answers instead of the website; 0: none does
    std::string stranger_says = "<html>Welcome";
    int played = 0;
    std::unique_ptr<Program> game;
};

inline TestDevice::Program::Program(TestDevice& device)
    : files{device.folder.path()},
      time{device.clock},
      http{[&device](HttpRequest const& request) {
          if (device.stranger > 0)
              return HttpReply{.status = device.stranger, .body = device.stranger_says};
          ++device.shelf.asked;
          HttpReply const lost{.outcome = HttpOutcome::no_connection};
          HttpReply reply = device.online ? device.shelf.site.answer(request) : lost;
          return device.loses_answers ? lost : reply;
      }},
      player{files, time, 1},
      cloud{site, player, files, device.clock},
      games{cloud, player, files, device.clock},
      uploads{cloud, games, player, files}
{
    site.sign_as(player.profile->player_id, player.profile->player_secret);
}
