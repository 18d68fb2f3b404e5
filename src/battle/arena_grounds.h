// What each battle painting shows as floor, in shares of its width and height. It is the table by which the paintings
// were painted: art/tables/grounds.txt.
#pragma once

#include "stage/shapes.h"

#include <string>
#include <string_view>
#include <vector>

struct GroundSpec {
    std::string key;           // the painting's name
    std::vector<Point> ground; // its far edge, from left to right: feet stand there or nearer
    std::vector<Rect> blocked; // nobody stands here

    float line_at(float along) const;
};

GroundSpec const* ground_spec(std::string_view key); // null: of an unknown painting
