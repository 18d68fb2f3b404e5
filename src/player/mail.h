// The mailbox of this device: letters of the website and of the game itself, with gifts and adjustments.
#pragma once

#include "player/well.h"
#include "wire/letters.h"

#include <utility>

class GameState;

enum class LetterKind : std::uint8_t { none, site, news, friends, save_code, restored, count };

// Of what is attached. A gift waits to be taken; an adjustment, which takes something away, is due.
enum class LetterState : std::uint8_t { none, waiting, due, taken, applied, count };

struct Letter {
    std::string key; // unique: a second letter with the same key is the same letter
    LetterKind kind{};
    LetterState state{};
    LetterGift gift{};
    double sent_at = 0;
    bool read = false;
    Json details = Json::object(); // whatever else its kind has: texts in each language, a note, a version, senders

    bool has_business() const { return state == LetterState::waiting || state == LetterState::due; }
    void fields(Fields& f);
};

enum class LetterField { title, body };

class Mailbox {
public:
    std::vector<Letter> const& letters() const { return letters_; } // the newest first
    std::vector<PearlDebt> const& debts() const { return debts_; }
    void fields(Fields& f); // within the profile

    bool add_letter(Letter letter);     // false: it was there. Old ones without anything left to do go
    void replace_letter(Letter letter); // the one with its key
    Letter const* find_letter(std::string_view key) const;
    int unread_mail() const;
    int mail_gifts_waiting() const;
    void mark_letter_read(std::string_view key);

    void owe(PearlDebt debt);

    // What was applied. Whoever calls it writes both files at once, the game's first.
    LetterGift take_letter_gift(GameState& state, int slot, std::string_view key);

    static bool letter_deletable(Letter const& letter); // nothing is left in it
    bool delete_letter(std::string_view key);
    int delete_letters(std::span<std::string const> keys);
    std::vector<std::string> read_letters_to_delete() const;

    static Letter letter_from_site(TeamLetter const& letter);
    static std::string letter_text(Letter const& letter, LetterField field); // in the best language that it has
    static bool gift_takes_away(LetterGift const& gift);
    static bool gift_is_empty(LetterGift const& gift);

    bool take_change() { return std::exchange(changed_, false); } // the profile must be written

private:
    Letter* find(std::string_view key);

    std::vector<Letter> letters_;
    std::vector<PearlDebt> debts_;
    bool changed_ = false;
};

LetterGift apply_letter_gift(GameState& state, LetterGift const& gift, std::string const& debt_key);
