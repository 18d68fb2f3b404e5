// What is said on the server. Who wrote a line stands beside it and is told to nobody but the website.
#pragma once

#include "wire/chat_line.h"

#include <deque>
#include <map>

// The last lines of one channel.
class Channel {
public:
    explicit Channel(std::size_t kept) : kept_{kept} {}

    void add(ChatLine line, std::string author);
    std::vector<ChatLine> lines() const;

private:
    struct Spoken {
        ChatLine line;
        std::string author;
    };
    std::size_t kept_;
    std::deque<Spoken> spoken_; // the oldest first
};

// Nobody floods a channel, and nobody writes what cannot be seen.
class Manners {
public:
    struct Heard {
        std::string text;           // empty and not refused: nothing was said
        std::string_view refused{}; // why
    };
    Heard hear(std::string const& player, std::string_view text, double now);

private:
    std::map<std::string, double> last_spoken_; // by player, in whatever channel
};
