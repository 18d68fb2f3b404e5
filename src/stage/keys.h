// Places on the keyboard, not letters; as SDL numbers them.
#pragma once

enum class Key : int {
    e = 8,
    q = 20,
    r = 21,
    t = 23,
    w = 26,
    digit_1 = 30,
    digit_2,
    digit_3,
    digit_4,
    enter = 40,
    escape = 41,
    backspace = 42,
    home = 74,
    erase = 76,
    end = 77,
    right = 79,
    left = 80,
    down = 81,
    up = 82,
    select_all = 119, // these four stand for the shortcuts that every keyboard has elsewhere
    cut = 123,
    copy = 124,
    paste = 125,
    back = 270
};

struct Held {
    bool shift = false;
    bool again = false; // the key was down already
};
