// The website's boards, as pages look at them: what was read is shown at once, and read anew after half a minute.
#pragma once

#include "online/ask.h"
#include "wire/board.h"

#include <map>
#include <tuple>

class Boards {
public:
    explicit Boards(Website& site) : site_{site} {}

    struct Key {
        std::string board; // "trial", "dungeon", "deck" or "progress"
        std::string period{};
        ClassId class_id{};   // none: runs with any healer
        bool friends = false; // the player and hers alone

        bool operator<(Key const& other) const
        {
            return std::tie(board, period, class_id, friends) <
                std::tie(other.board, other.period, other.class_id, other.friends);
        }
    };
    struct View {
        std::optional<Board> board{}; // nothing: not yet
        Answer::Kind last{};          // how the website answered; ok until it has
    };
    View const& look(Key const& key);
    void look_again(std::string_view board = {}); // rows have changed; without a name: on any board
    void frame(double seconds) { time_ += seconds; }

    Signal<Key const&, Json const&> read; // with the website's own words

private:
    struct Known : View {
        double asked_at = -1e9;
        Connection question;
    };
    SiteRequest request_of(Key const& key) const;

    Website& site_;
    std::map<Key, Known> known_;
    double time_ = 0;
};
