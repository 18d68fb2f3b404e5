// Letters on their way to the player. They come from the website or are written by the game; a raven brings them into
// the fight, and only then do they count on the mailbox. The mailbox itself, with what was read and taken, belongs to
// the player's profile.
#pragma once

#include "base/signal.h"
#include "player/mail.h"
#include "stage/stage.h"

struct Game;

// What shows of the mailbox over the fight.
struct MailboxView {
    bool open = false;
    std::string letter{};              // its key; of none: the list
    bool chooses = false;              // letters to be deleted
    std::vector<std::string> chosen{}; // their keys
};

class Post {
public:
    explicit Post(Game& game);

    void receive(std::vector<TeamLetter> const& letters);
    bool send(Letter letter);            // false: the player has it already
    bool settle(std::string const& key); // takes a gift or applies an adjustment; false: nothing changed
    void open_mailbox(std::string const& letter = {});
    void read_news(); // of this version, also once they were deleted

    struct Waiting {
        int unread = 0;
        int gifts = 0;
    };
    Waiting waiting() const; // of the letters that the raven has brought

    void show(Box& arena); // the raven, when it is time

    MailboxView mailbox;

private:
    void tell_news(); // of a new version, to whoever has played before
    void apply_adjustments();
    void tell_settled(Letter const& letter, LetterGift const& applied);
    bool awaits(std::string const& key) const;
    void send_raven();
    void deliver();

    Game& game_;
    std::vector<std::string> awaited_; // keys of the letters that it has not brought
    double raven_since_ = -1;          // when it set out; below 0: none flies
    Connection fight_begins_;
    Timer drop_;
    Timer home_;
};
