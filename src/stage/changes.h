// Where the next picture differs from the last one. Without a graphics card only that is painted: in a fight, a tenth
// of the window.
#pragma once

#include "stage/canvas.h"

struct LastPicture { // what the painter read of the canvas
    Size screen{};
    Theme const* theme = nullptr;
    std::vector<Canvas::Corner> corners{};
    std::vector<Canvas::Run> runs{};
};

Texture* texture_of(Canvas const& canvas, Canvas::Run const& run); // null: it has only shapes
bool is_sent(Canvas const& canvas, Canvas::Run const& run);        // no pixels of its texture wait for the painter

Rect rect_of(Canvas::Corner const* quad);

std::vector<Rect> changed_parts(LastPicture const& last, Canvas const& canvas); // they may overlap
