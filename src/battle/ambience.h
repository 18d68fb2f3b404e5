// What drifts through the air of a zone.
#pragma once

#include "stage/sparks.h"

#include <optional>

std::optional<SparkStyle> ambience(std::string_view zone); // nothing: the air is clear
