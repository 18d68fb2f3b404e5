// What a wave, a boss or a defeat looks like in one line, for banners and the journal.
#pragma once

#include "combat/combat.h"

std::string rescues_text(int count);
std::string recap_text(Text label, int wave, WaveStats const& stats); // "Bilan vague"
std::string grade_text(BossGrade const& grade);
// Empty: nobody fell, or nobody knows by what.
std::string first_fall_text(Combat const& fight, std::string const& healer_name);
