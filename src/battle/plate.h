// What stands under a figure's feet: its name and level, its health, and what is the matter with it.
#pragma once

#include "combat/combat.h"
#include "look/inks.h"

class Canvas;
class Fonts;

// The most urgent thing about an enemy. None: empty.
struct EnemyStatus {
    std::string words{};
    Ink ink = Ink::light;
};
EnemyStatus enemy_status(EnemyUnit const& enemy);
bool is_enraged(EnemyUnit const& enemy);

// It is as large under far figures: letters must be read. A hero's level stands on his card.
struct Plate {
    bool of_hero = false;
    bool of_healer = false;
    std::string name{}; // none: another one of his kind bears it
    float health = 1;
    float shield = 0;
    float cast = -1; // how much of it is done; below 0: none
    EnemyStatus status{};
    std::string traits{}; // of an elite
    Art mark{};           // of what lies on a hero, the most urgent

    Rect area(Fonts const& fonts) const; // around somebody's feet
    void draw(Canvas& canvas, Point feet) const;

private:
    float width(Fonts const& fonts) const;
    float bar_y() const;
    void draw_hero(Canvas& canvas, Rect const& bar) const;
    void draw_enemy(Canvas& canvas, Rect const& bar) const;
};
Plate plate_of(Combat const& fight, HeroUnit const& hero, std::string const& healer_name);
Plate plate_of(Combat const& fight, EnemyUnit const& enemy);
