// Codes that players read out to each other, and that open what belongs to them.
#pragma once

#include <string>

std::string new_code(std::size_t letters); // nobody can guess it, and no letter is taken for another
