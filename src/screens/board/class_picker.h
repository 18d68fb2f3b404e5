// The choice of a healer class for a run that begins anew.
#pragma once

#include "data/ids.h"
#include "stage/box.h"

struct Game;

struct ClassPicker {
    Words title{};
    Words lead{};
    std::function<void(ClassId)> pick{};
    std::function<Words(ClassId)> note{}; // under each name; none: what the class is like
};

void class_picker(Box& page, Game& game, ClassPicker const& picker, Action const& close);
