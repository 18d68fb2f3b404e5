/*
 * Loads short sounds whole and streams music piece by piece. A .wav is turned by SDL into one
 * channel of floats at SOUND_RATE, while a Track keeps its .ogg open and decodes only what read()
 * asks for. Music is not converted to another rate, so open() takes only files that have the right
 * one.
 */
#include "stage/sound_files.h"

#include "base/far_files.h"
#include "base/files.h"
#include "base/log.h"

#include <SDL2/SDL_audio.h>
#include <stb/stb_vorbis.h>

#include <algorithm>
#include <cmath>
#include <cstring>

Samples at_sound_rate(Samples const& samples, int rate)
{
    if (rate == SOUND_RATE || samples.empty())
        return samples;
    // Source samples per output sample: a rate of 22050 gives 0.5, so 100 samples become 200, and
    // out[3] lies at 1.5, halfway between samples 1 and 2.
    double const step = static_cast<double>(rate) / SOUND_RATE;
    Samples out(static_cast<std::size_t>(static_cast<double>(samples.size()) / step));
    for (std::size_t i = 0; i < out.size(); ++i) {
        double const at = static_cast<double>(i) * step;
        auto const before = static_cast<std::size_t>(at);
        // The last positions have no right neighbour: with those 100 samples, out[199] lies at
        // 99.5 and takes sample 99 twice.
        std::size_t const after = std::min(before + 1, samples.size() - 1);
        out[i] = std::lerp(samples[before], samples[after], static_cast<float>(at - std::floor(at)));
    }
    return out;
}

Samples read_sound(std::string const& file)
{
    if (!file_exists(file) || is_far(file))
        return {};
    SDL_AudioSpec form{};
    Uint8* bytes = nullptr;
    Uint32 length = 0;
    SDL_AudioCVT change{};
    bool const read = SDL_LoadWAV(file.c_str(), &form, &bytes, &length) != nullptr;
    std::unique_ptr<Uint8, void (*)(Uint8*)> const loaded{bytes, SDL_FreeWAV};
    if (!read || SDL_BuildAudioCVT(&change, form.format, form.channels, form.freq, AUDIO_F32SYS, 1, SOUND_RATE) < 0) {
        log_warning("The sound " + file + " is damaged.");
        return {};
    }
    // SDL converts in place and may need len_mult times the room on its way, even if the result is
    // shorter.
    std::vector<Uint8> room(std::size_t{length} * static_cast<std::size_t>(std::max(1, change.len_mult)));
    std::copy_n(bytes, length, room.begin());
    change.buf = room.data();
    change.len = static_cast<int>(length);
    change.len_cvt = change.len; // stays so when nothing is to be changed
    SDL_ConvertAudio(&change);
    Samples samples(static_cast<std::size_t>(change.len_cvt) / sizeof(float));
    std::memcpy(samples.data(), room.data(), samples.size() * sizeof(float));
    return samples;
}

struct Track::Decoder {
    stb_vorbis* file = nullptr;

    // Also runs when opening failed; closing null does nothing.
    ~Decoder() { stb_vorbis_close(file); }
};

std::unique_ptr<Track> Track::open(std::string const& file)
{
    if (!file_exists(file) || is_far(file))
        return {};
    int trouble = 0;
    auto decoder = std::make_unique<Decoder>();
    decoder->file = stb_vorbis_open_filename(file.c_str(), &trouble, nullptr);
    if (decoder->file && stb_vorbis_get_info(decoder->file).sample_rate == SOUND_RATE)
        return std::unique_ptr<Track>{new Track{std::move(decoder)}};
    log_warning("The music " + file + " is damaged.");
    return {};
}

Track::Track(std::unique_ptr<Decoder> decoder) : decoder_{std::move(decoder)} {}

Track::~Track() = default;

std::size_t Track::read(std::span<float> out)
{
    std::size_t done = 0;
    while (done < out.size()) {
        // The decoder is given room in floats but answers in frames of two, hence the doubling
        // below: 512 frames fill 1024 floats. It may give fewer than asked for, so the loop goes
        // on until it gives none.
        int const frames = stb_vorbis_get_samples_float_interleaved(
            decoder_->file, 2, out.data() + done, static_cast<int>(out.size() - done));
        if (frames <= 0)
            break;
        done += static_cast<std::size_t>(frames) * 2;
    }
    return done;
}

void Track::begin_again()
{
    stb_vorbis_seek_start(decoder_->file);
}
