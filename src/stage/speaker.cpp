/*
 * Opens the default sound device and lets SDL fetch stereo floats from the mixer through a
 * callback. The device keeps a bare pointer to the Sounds, which therefore have to outlive the
 * Speaker.
 */
#include "stage/speaker.h"

#include "base/log.h"
#include "stage/sound.h"

#include <SDL2/SDL.h>

Speaker::Speaker(Sounds& sounds)
{
    SDL_AudioSpec wish{};
    wish.freq = SOUND_RATE;
    wish.format = AUDIO_F32SYS;
    wish.channels = 2;
    wish.samples = 1024; // 23 milliseconds
    wish.userdata = &sounds;
    wish.callback = [](void* mixer, Uint8* out, int bytes) {
        // The span counts floats, not bytes: 1024 frames of two channels are 8192 bytes, or 2048
        // floats.
        static_cast<Sounds*>(mixer)->mix(
            {reinterpret_cast<float*>(out), static_cast<std::size_t>(bytes) / sizeof(float)});
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        device_ = SDL_OpenAudioDevice(nullptr, 0, &wish, nullptr, 0);
    if (!device_)
        log_warning(std::string{"The game is silent: "} + SDL_GetError());
    // SDL opens a device paused; without this the callback would never run.
    pause(false);
}

Speaker::~Speaker()
{
    if (device_)
        SDL_CloseAudioDevice(device_);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::pause(bool on)
{
    if (device_)
        SDL_PauseAudioDevice(device_, on);
}
