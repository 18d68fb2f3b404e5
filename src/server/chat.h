// What is said on the server. Who wrote a line stands beside it and is told to nobody but the website.
#pragma once

#include "wire/chat_messages.h"

#include <deque>
#include <map>

// The last lines of one channel.
class Channel {
public:
    explicit Channel(std::size_t kept = 60) : kept_{kept} {}

    void add(ChatLine line, PlayerId author);
    std::vector<ChatLine> lines() const;
    std::optional<ChatReport> quote(LineReport const& wish) const; // nothing when it is not kept, or not any more

private:
    struct Spoken {
        ChatLine line;
        PlayerId author;
    };
    std::size_t kept_;
    std::deque<Spoken> spoken_; // the oldest first
};

// How soon somebody may do something again.
class Pace {
public:
    explicit Pace(double seconds) : seconds_{seconds} {}
    bool allows(std::string const& who, double now); // what it allows makes her wait anew

private:
    double seconds_;
    std::map<std::string, double> last_allowed_;
};

// Nobody floods a channel, and nobody writes what cannot be seen.
class Manners {
public:
    struct Heard {
        std::string text;           // empty and not refused: nothing was said
        std::string_view refused{}; // the reason; empty: it was not
    };
    Heard hear(PlayerId const& player, std::string_view text, double now);

private:
    Pace pace_{2}; // one for all channels
};
