// Before a raid or duo: which of her healers the player brings, and which spells, the best first. The choice is kept
// for the next time.
#pragma once

#include "data/ids.h"
#include "stage/box.h"

#include <optional>

struct Game;

class SpellPick {
public:
    struct Ask {
        Words ok{}; // on the button that goes on
        bool duo = false;
        int room = 0; // of a duo that is open already
        Action then{};
    };
    explicit SpellPick(Game& game) : game_{game} {}

    void open(Ask ask);
    void close() { view_.reset(); }
    bool is_open() const { return view_.has_value(); }
    bool is_for_raid() const { return view_ && !view_->ask.duo; }
    bool is_for_duo(int room) const { return view_ && view_->ask.room == room; }
    void show(Box& screen);

private:
    struct View {
        Ask ask;
        ClassId plays{};
        bool asks_class = false; // first
        bool seated = false;     // in a room everybody keeps her class
        std::vector<SpellId> picks{};
    };
    std::size_t slots() const;
    void choose(ClassId plays);
    void confirm();
    void toggle(SpellId spell);

    void show_classes(Box& screen, Text title);
    void show_spells(Box& card);
    void slot_row(Box& card);
    void spell_tile(Box& pool, struct Spell const& spell);

    Game& game_;
    std::optional<View> view_;
};
