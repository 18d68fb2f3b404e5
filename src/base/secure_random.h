// Chance that nobody can foresee, from the system: for ids and secrets. The game's own rolls come from Random.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

std::string secure_bytes(std::size_t count);
std::uint64_t secure_seed(); // for a Random that shall differ at each start
