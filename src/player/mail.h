// The mailbox of this device: letters of the website and of the game itself, with gifts and adjustments.
#pragma once

#include "base/signal.h"
#include "player/well.h"

#include <map>

class GameState;

// What a letter gives or takes. Below 0 it takes away.
struct LetterGift {
    int levels = 0;
    int waves = 0;
    int ascensions = 0;
    int shards = 0;
    int pearls = 0;

    void fields(Fields& f);
    bool operator==(LetterGift const&) const = default;
};

struct Letter {
    enum class Kind { site, news, friends, save_code, restored };
    enum class State { none, waiting, due, taken, applied }; // of what is attached; due: an adjustment to apply

    std::string key; // unique: a second letter with the same key is the same letter
    Kind kind = Kind::site;
    State state = State::none;
    LetterGift gift{};
    double sent_at = 0;
    bool read = false;
    std::string note;                         // the sender's own words
    std::map<std::string, std::string> texts; // the website's, "title_fr" and "body_fr" for each language
    Json details = Json::object();            // of the game's own letters: version, body, senders, slot

    void fields(Fields& f);
};

enum class LetterField { title, body };

class Mailbox {
public:
    std::vector<Letter> const& letters() const { return letters_; } // the newest first
    std::vector<PearlDebt> const& debts() const { return debts_; }
    void fields(Fields& f); // within the profile

    bool add_letter(Letter letter); // false: it was there. Old ones without anything left to do go
    Letter const* find_letter(std::string_view key) const;
    int unread_mail() const;
    int mail_gifts_waiting() const;
    void mark_letter_read(std::string_view key);

    // What was applied. Whoever calls it writes both files at once, the game's first.
    LetterGift take_letter_gift(GameState& state, int slot, std::string_view key);

    static bool letter_deletable(Letter const& letter); // nothing is left in it
    bool delete_letter(std::string_view key);
    int delete_letters(std::span<std::string const> keys);
    std::vector<std::string> read_letters_to_delete() const;

    static Letter letter_from_site(Json const& letter);
    static std::string letter_text(Letter const& letter, LetterField field); // in the best language there is
    static bool gift_takes_away(LetterGift const& gift);
    static bool gift_is_empty(LetterGift const& gift);

    Signal<> changed;

private:
    std::vector<Letter> letters_;
    std::vector<PearlDebt> debts_;
};

LetterGift apply_letter_gift(GameState& state, LetterGift const& gift, std::string const& debt_key);
