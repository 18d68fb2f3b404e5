/*
 * Passes the player's switches, volumes and pinned track on to Sounds and Music. set_pinned merely
 * stores the name, so a new pin is heard from the next play_wave on.
 */
#include "look/sound_settings.h"

#include "player/game_state.h"
#include "player/profile.h"
#include "stage/sound.h"

void follow_settings(Sounds& sounds, Music& music, GameState const& state, Profile const& profile)
{
    sounds.switch_effects(state.settings.on(Switch::sound_enabled));
    sounds.set_level(Bus::effects, static_cast<float>(profile->sound_volume));
    sounds.set_level(Bus::music, static_cast<float>(profile->music_volume));
    music.set_enabled(state.settings.on(Switch::music_enabled));
    music.set_pinned(profile->music_pinned);
}
