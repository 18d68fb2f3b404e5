// What was written behind the program's name.
#pragma once

#include <cstdint>
#include <span>
#include <string>

struct Options {
    std::string data;            // folder for what is kept
    std::string pages;           // folder that browsers are shown
    std::uint16_t port = 8080;   // browsers keep their players' games by address
    std::uint16_t raid_port = 0; // 0: any
    std::string visitors;        // file that each game holds locked; empty: nobody is waited for
    std::int64_t now = 0;        // seconds since 1970 at its start; 0: the device's time
    int fight_speed = 1;
};

// Ends the program when it was only asked for help, or cannot understand.
Options read_options(std::span<char const* const> arguments);
