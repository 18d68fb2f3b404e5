// Somebody who stands in the arena: whom of the fight he shows, where he is drawn, and what moves on him.
#pragma once

#include "battle/ground.h"
#include "combat/units.h"
#include "look/sprites.h"
#include "stage/motion.h"

using ActorId = unsigned; // never given twice; 0: nobody

struct Actor {
    ActorId id = 0;
    bool is_hero = false;
    HeroRef hero{}; // nobody once it left the fight
    EnemyRef enemy{};
    Sheet const* sheet = nullptr;
    Colour tint{};
    float size = 1;

    Slot slot{};
    Point feet{};
    float scale = 1;

    Pose pose = Pose::idle;
    float pose_age = 0;
    Glide lunge{};
    Glide visible{1};
    Glide flash{};
    Colour flash_colour{};

    bool stays() const { return visible.target() > 0; }
    void play(Pose pose); // a figure without it stays as it is
    void light_up(Colour colour);

    // Where effects meet it
    Point head() const { return feet - Point{0, 102 * scale}; }
    Point middle() const { return head() + Point{0, 44 * scale}; }
    Point target() const { return head() + Point{0, 24}; } // of what is thrown at it
    Point hands() const { return head() + Point{16, 36}; } // of a healer
};
