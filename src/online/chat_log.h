// What is said in one channel, as this player hears it.
#pragma once

#include "wire/chat_line.h"

class ChatLog {
public:
    explicit ChatLog(std::string_view channel) : channel_{channel} {} // as lines name it: "all", "guild", "raid"

    void begin(std::vector<ChatLine> history, SpeakerToken me, int count); // whoever comes in has read what was said
    void add(ChatLine line);
    void mark_read() { unread_ = 0; }
    void clear();

    std::vector<ChatLine> const& lines() const { return lines_; } // the oldest first
    bool is_mine(ChatLine const& line) const { return !me_.empty() && line.player == me_; }
    int unread() const { return unread_; }
    int heard() const { return heard_; } // lines since the program began: it tells that one has come

    int people = 0;          // in the channel
    bool read_above = false; // the player looks at older lines: they stay where they are

private:
    std::string_view channel_;
    std::vector<ChatLine> lines_;
    SpeakerToken me_;
    int unread_ = 0;
    int heard_ = 0;
};
