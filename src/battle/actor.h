// Somebody who stands in the arena: whom of the fight he shows, where he is drawn, and what moves on him.
#pragma once

#include "battle/ground.h"
#include "battle/plate.h"
#include "look/sprites.h"
#include "stage/motion.h"

using ActorId = unsigned; // never given twice; 0: nobody

// Out and back again.
class Swing {
public:
    void start(float far, float out, float back) { *this = Swing{far, out, back}; }
    void tick(float seconds) { age_ = std::min(age_ + seconds, out_ + back_); }
    float value() const;

    Swing() = default;

private:
    Swing(float far, float out, float back) : far_{far}, out_{out}, back_{back} {}

    float far_ = 0;
    float out_ = 0; // seconds
    float back_ = 0;
    float age_ = 0;
};

struct Actor {
    ActorId id = 0;
    bool is_hero = false;
    HeroRef hero{}; // nobody once it left the fight
    EnemyRef enemy{};
    std::string_view folder{}; // of his pictures
    Sheet const* sheet = nullptr;
    Colour tint{};
    float size = 1;        // of his picture alone
    Size painted{67, 102}; // what of it is painted, before `scale`
    bool in_form = false;  // a dragon takes more room
    PartyRow row{};        // of a hero
    Plate plate{};

    Slot slot{};
    Point feet{};
    float scale = 1;
    Point way{};    // back to where he stood before
    Glide strays{}; // how much of it he still has to walk

    Pose pose = Pose::idle;
    Pose resting = Pose::idle; // comes back after each other pose
    float pose_age = 0;
    float since_hurt = 1e9f;
    bool fallen = false; // plays nothing; a specter, too
    Swing leap{};
    Swing swell{};
    float shaken = 1e9f; // seconds ago
    Glide visible{1};
    Glide flash{};
    Colour flash_colour{};

    bool stays() const { return visible.target() > 0; }
    void tick(float seconds);

    void play(Pose pose); // a figure without it stays as it is
    void rest_as(Pose pose, bool alive);
    void light_up(Colour colour);
    void lunge(float distance); // to the right
    void anticipate();          // swells before it strikes
    void shake();
    void walk_from(Point place);
    Point stray() const { return way * strays.value(); } // from his feet to where he is seen

    // Where effects meet it
    Point head() const { return feet - Point{0, 102 * scale}; }
    Point middle() const { return head() + Point{0, 44 * scale}; }
    Point target() const { return head() + Point{0, 24}; } // of what is thrown at it
    Point hands() const { return head() + Point{16, 36}; } // of a healer
    Rect body() const;                                     // as painted, over the feet

    Rect touch_area() const; // with his plate

    void wear(Size body); // the painted part of his pictures
    void draw(Canvas& canvas, float time, bool aimed_at) const;
    void draw_plate(Canvas& canvas, Rect const& arena) const; // all of it stays inside

private:
    Colour own_tint(float time) const;
    Colour whole_tint() const;
};
