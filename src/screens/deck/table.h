// What the player does at the table of the card run: touch a card and then its target, or carry the card there.
#pragma once

#include "screens/deck/news.h"

DeckRun const& run_of(Game const& game); // the one that is played
bool flat_table(Game const& game);       // on a phone that lies on its side

class DeckTable {
public:
    void open(Game& game);
    void look(Game& game); // at the beginning of each run: whom the finger or the mouse is over

    void tap_card(Game& game, int card);
    bool lay_back(); // the chosen card; false: none is chosen
    void tap_hero(Game& game, int hero);
    void tap_enemy(Game& game, int enemy);
    void end_turn(Game& game);
    void carry(Game& game, int card, Finger const& finger);
    void drop(Game& game, int card, Finger const& finger);

    DeckCard const* chosen_card(DeckRun const& run) const; // null: none is chosen
    bool fits(DeckRun const& run, int target) const;       // the chosen card can be played there

    int chosen = -1; // in the hand
    int hero = -1;   // aimed at
    int enemy = -1;
    bool carries = false;
    Words refusal{};       // until a card is touched again
    std::vector<int> hand; // a name for each card, by which it is found again
    std::vector<DeckNews::Place> cards;
    DeckNews::Place edge; // above it a card falls on the field
    DeckNews news;

private:
    bool can_pay(Game& game, int card);
    void play(Game& game, int target);
    void let_go();
    int hero_at(Point point) const;
    int enemy_at(Point point) const;
    Point middle_of(DeckCard const& card, int target) const;
    void follow_hand(DeckRun const& run);

    int named_ = 0;
    double ended_at_ = -1; // the last turn
    Point finger_{};
};
