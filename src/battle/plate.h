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

// It is as large under far figures: letters must be read.
struct Plate {
    bool of_hero = false;
    bool of_healer = false;
    std::string name{};
    int level = 1;
    float health = 1;
    float shield = 0;
    float cast = -1; // how much of it is done; below 0: none
    EnemyStatus status{};
    std::string traits{};        // of an elite
    std::array<Text, 2> casts{}; // what it may cast: there is room for the names before it does
    std::string_view icon{};
    List<Art, 4> marks{}; // what lies on a hero

    Rect area(Fonts const& fonts) const; // around somebody's feet
    void draw(Canvas& canvas, Point feet) const;

private:
    bool has_line() const { return !status.words.empty() || !traits.empty(); }
    float name_size(Fonts const& fonts) const;
    float name_width(Fonts const& fonts) const;
    float width(Fonts const& fonts) const;   // of its lines
    float badge_x(Fonts const& fonts) const; // beside the name, not over it
    void draw_hero(Canvas& canvas, float left, float wide) const;
    void draw_enemy(Canvas& canvas, float left, float wide) const;
};
Plate plate_of(Combat const& fight, HeroUnit const& hero);
Plate plate_of(Combat const& fight, EnemyUnit const& enemy);
