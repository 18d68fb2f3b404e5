// Codes that players read out to each other, and that open what belongs to them.
#pragma once

#include <string>

std::string new_code(std::size_t letters); // which nobody can guess, and none of which is taken for another
