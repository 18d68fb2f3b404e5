// Who calls the player to a raid or duo, one at a time. She has a minute to answer. Over the arena the card stands at
// its top: she can go on healing.
#pragma once

#include "stage/stage.h"

#include <optional>

struct Game;

struct Invitation {
    std::string key{}; // a newer one of the same room takes the place of the older
    bool duo = false;
    std::string from{}; // a player's name
    Words lead{};       // the sentence behind it
    Words note{};
    std::function<Text()> blocked{}; // why she cannot come now; none: she can
    Action accept{};
};

class Invitations {
public:
    explicit Invitations(Game& game) : game_{game} {}

    void add(Invitation invitation);
    void withdraw(std::string_view key);                       // it was answered elsewhere
    void keep(bool duo, std::vector<std::string> const& open); // of these rooms: the others are over
    void show(Box& screen);
    bool any() const { return open_.has_value(); }

private:
    void open(Invitation invitation);
    void answer(bool yes);
    void call(SoundId sound, int milliseconds);
    Art face(Invitation const& invitation) const;

    Game& game_;
    std::optional<Invitation> open_;
    std::vector<Invitation> waiting_; // the oldest first
    double until_ = 0;                // by the stage's time
    int count_ = 0;
    Timer reminder_;
    Timer end_;
};
