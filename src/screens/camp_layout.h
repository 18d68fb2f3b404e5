// Where the camp's painting lies on a screen, and what stands on it. All of it follows from the room there is.
#pragma once

#include "stage/shapes.h"

#include <span>

struct CampRoom {
    Rect view{};          // all that can be seen of the camp
    float top = 0;        // taken by what stands above it
    float bottom = 0;     // taken by what stands below it
    float column = 0;     // the painting's own column beside a page; 0: it has the whole view
    bool covered = false; // a page lies over its lower part

    Rect stage() const; // what is left between top and bottom
};

class CampLayout {
public:
    static constexpr Size PAINTING{720, 1280};
    static constexpr Size WIDE_PAINTING{1920, 1080}; // it shows all places beside each other
    static constexpr Size SEAT{92, 104};
    static constexpr float STRIP_HEIGHT = 44; // the wave and the purse

    explicit CampLayout(CampRoom const& room);

    bool wide() const { return wide_; }
    Rect const& scene() const { return scene_; } // the whole painting; parts of it may lie outside the view

    // From shares of the painting to the screen
    Rect at(Rect const& share) const;
    Point at(Point share) const;
    Rect zone(Rect const& share) const { return common_part(at(share), room_.view); }
    Rect seat(Point middle) const;              // in which somebody sits; larger on large screens
    Rect plate(Point seat, float height) const; // the name under who sits there

    Rect strip() const;
    // Over nobody, no name and no other pill, if there is such a place near by.
    Rect pill(Point middle, Size size, std::span<Rect const> plates, std::span<Rect const> pills = {}) const;

private:
    CampRoom room_;
    bool wide_ = false;
    Rect scene_;
};
