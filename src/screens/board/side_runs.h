// How players start, leave and end the runs beside the main game: the dungeon and the weekly challenge. Each end is
// announced in the same way, whoever caused it.
#pragma once

#include "player/tally.h"
#include "words/text.h"

struct Game;

inline constexpr Text FINISH_RAID_FIRST = "Vous êtes déjà dans un raid ou un défi : finissez-le d'abord.";

void leave_for_title(Game& game); // whoever would lose a fight by that is asked first

void enter_dungeon(Game& game);
bool ask_to_leave_dungeon(Game& game); // false: nobody is there

struct WaitingAttempt { // at the weekly challenge
    int wave = 1;
    ClassId healer_class = ClassId::priest;
    int healer_level = 1;
};
WaitingAttempt waiting_attempt(Game const& game);

void start_trial(Game& game, ClassId healer_class);
void pause_trial(Game& game);
void resume_trial(Game& game);
void end_trial(Game& game, SideRunResult::Cause cause);
void ask_to_end_trial(Game& game);
void ask_to_abandon_trial(Game& game); // the attempt that waits
