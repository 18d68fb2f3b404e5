// Numbers and words that rise over the figures.
#pragma once

#include "battle/actor.h"
#include "stage/canvas.h"

#include <functional>

class Floaters {
public:
    using Find = std::function<Actor const*(ActorId)>;
    using Id = unsigned; // never given twice; 0: none

    // The fourth over one figure takes the place of the oldest.
    Id spawn(Actor const* over, std::string words, Colour colour, float size = 22);
    bool change(Id floater, std::string words); // false: it is gone
    int count_over(Actor const& figure) const;

    void tick(float seconds, Find const& find); // those of figures that are gone go, too
    void draw(Canvas& canvas, Find const& find) const;

private:
    struct Floater {
        Id id = 0;
        ActorId over = 0;
        std::string words;
        Colour colour;
        float size = 22;
        float age = 0;
    };
    std::vector<Floater> floaters_; // oldest first
    Id last_ = 0;
};
