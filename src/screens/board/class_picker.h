// The choice of a healer class, for a run that begins anew and for a raid or duo.
#pragma once

#include "data/ids.h"
#include "stage/box.h"

struct Game;

struct ClassPicker {
    Words title{};
    Words lead{};
    std::function<void(ClassId)> pick{};    // with a sound of its own
    std::function<Words(ClassId)> note{};   // under each name; none, or an empty one: what the class is like
    ClassId last{};                         // picked: none is
    std::function<void(Box& card)> facts{}; // below the lead
};

void class_picker(Box& page, Game& game, ClassPicker const& picker, Action const& close);
