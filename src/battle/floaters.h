// Words that rise over the figures, numbers on their bodies, and what somebody says. All of them stay where they
// began: they outlive whom they tell of, and never pass to who comes next.
#pragma once

#include "base/random.h"
#include "battle/actor.h"
#include "stage/canvas.h"

class Floaters {
public:
    using Id = unsigned; // never given twice; 0: none

    // The third over one figure takes the place of the oldest.
    Id spawn(Actor const* over, std::string words, Colour colour, float size = 22);
    // One at a time, where no face lies under it. Whoever comes too soon waits until the one before could be read.
    Id count(Actor const* on, std::string number, Colour colour, float size);
    float wait_on(Actor const& figure) const;                              // seconds, for the next number
    bool change(Id floater, std::string words, Colour colour, float size); // false: it is gone
    int count_over(Actor const& figure) const;                             // words and numbers; only those that show
    std::string_view number_on(Actor const& figure) const;                 // empty: none
    void say(Actor const* who, std::string words);
    void clear()
    {
        floaters_.clear();
        bubbles_.clear();
    }

    void tick(float seconds);
    void draw_numbers(Canvas& canvas, Rect const& arena, bool of_heroes) const;
    void draw_bubbles(Canvas& canvas, Rect const& arena) const;

private:
    static constexpr float LIFE = 1.6f;
    struct Floater {
        Id id = 0;
        ActorId over = 0;
        bool of_hero = false;
        bool on_body = false;
        std::string words;
        Colour colour;
        float size = 22;
        Point at;       // the middle of its upper edge, at first
        float lift = 0; // newer ones have pushed it up so far
        float age = 0;  // below 0, it waits
        float ends = LIFE;

        float gap() const { return std::max(24.0f, size + 2); }
        float y() const;
    };
    struct Bubble {
        std::string words;
        Point head;
        float age = 0;
    };
    float y_in(Rect const& arena, Floater const& floater) const;
    static void draw(Canvas& canvas, Rect const& arena, Bubble const& bubble);

    std::vector<Floater> floaters_; // oldest first
    std::vector<Bubble> bubbles_;
    Id last_ = 0;
    Random random_;
};
