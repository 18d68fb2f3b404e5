// The folder with the player's files, and the door through which they are written.
#pragma once

#include "foundations/write_gate.h"

#include <span>
#include <string>
#include <string_view>

class UserFiles {
public:
    explicit UserFiles(std::string folder); // made when it is missing

    std::string path(std::string_view file_name) const; // "save.json" in that folder

    // Whole or not at all. False when the disk or the gate refuses; then the old file is still there.
    bool write(std::string_view file_name, std::string_view text) const;

    WriteGate gate;

private:
    std::string folder_; // ends with a slash
};

// Where this player's files lie on this device. A program that was started to run a test script has a folder of its
// own within, so that tests never touch a player's saves.
std::string user_folder(std::span<char const* const> arguments);
bool is_test_run(std::span<char const* const> arguments);
