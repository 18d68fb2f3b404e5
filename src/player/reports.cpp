#include "player/reports.h"

#include "player/game_state.h"

void ProfileBuild::fields(Fields&) {}

void ProgressEntry::fields(Fields&) {}
