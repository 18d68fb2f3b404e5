// Sounds and music follow what the player set. Said again, nothing changes.
#pragma once

#include "look/music.h"

class GameState;
class Sounds;
class Profile;

void follow_settings(Sounds& sounds, Music& music, GameState const& state, Profile const& profile);
