// One move in a fight: what it changes, and what it tells.
#pragma once

#include "data/enemies.h"
#include "deck/fight.h"

class DeckMove {
public:
    explicit DeckMove(DeckRun& run) : run_{run}, fight_{run.fight} {}

    void start_turn();
    void end_turn();
    void play(DeckCard const& card, double value, int target);

    DeckEvents events;

private:
    DeckEvent& tell(DeckEventKind kind, int hero = -1, double amount = 0)
    {
        return events.emplace_back(DeckEvent{.kind = kind, .hero = hero, .amount = amount});
    }
    void tell_of(DeckEventKind kind, DeckEnemy const& enemy) { tell(kind).enemy = place_of(enemy); }

    // Cards
    void play_for_all(DeckCard const& card, double value);
    void play_on(DeckHero& hero, DeckCard const& card, double value);
    void play_against(DeckEnemy& enemy, DeckCard const& card, double value);
    void play_at_random(double value);
    void rally(double percent);
    void draw_cards(int count);
    void heal(DeckHero& hero, double percent);
    void heal_party(double percent);
    void shield(DeckHero& hero, double percent);
    void shield_party(double percent);
    void renew(DeckHero& hero, double percent);
    void revive(DeckHero& hero, double percent);
    void rewind(DeckHero& hero);

    // Blows of the party
    int place_of(DeckEnemy const& enemy) const { return static_cast<int>(&enemy - fight_.enemies.data()); }
    void strike(DeckHero& hero, DeckEnemy& enemy, double share);
    void wound(DeckHero const& by, DeckEnemy& enemy, double amount); // its shield first
    void drain(DeckEnemy& enemy, double percent);
    void recover(DeckHero& hero, double amount);
    bool bury(DeckEnemy const& enemy); // true: he fell
    bool win();                        // true: nobody is left

    // Blows of the enemies
    bool act(DeckEnemy& enemy);                                   // false: he fell by it
    bool attack(DeckEnemy& enemy, DeckHero& hero, double amount); // false: he fell by it
    void poison(DeckHero& hero);
    void summon(DeckEnemy const& by);
    DeckHero* target_of(EnemyIntent const& intent);
    void hit(DeckHero& hero, double amount);  // who is aimed at
    void land(DeckHero& hero, double amount); // who bears it
    void hurt(DeckHero& hero, double amount, bool by_poison);
    void fall(DeckHero& hero);
    void burn_poison();
    bool lost() const;

    DeckRun& run_;
    DeckFight& fight_;
};

// Who is meant, in the fight and in its preview
namespace deck {

int pick_target(DeckRun& run); // of an enemy; -1: nobody stands
DeckEnemy make_enemy(Enemy const& row, int depth, double hp_factor, double hit_factor);
int healthiest_companion(DeckRun const& run, int but); // -1: there is none
int standing(DeckRun const& run);

} // namespace deck
