/*
 * Gives Sounds its samples, from recordings or, where these are not to be had, worked out from a
 * table. synthesize turns the steps of a row into fading sine tones with some noise, and
 * at_sound_rate then converts them from 22050 a second. learn_sounds can be called again after it
 * returned false: recordings that have arrived by then replace what was worked out.
 */
#include "look/sound_effects.h"

#include "base/enumerator_texts.h"
#include "base/far_files.h"
#include "base/random.h"
#include "data/table.h"

#include <cmath>
#include <numbers>

// These texts also name the recordings, so a renamed id looks for another file: cast_warn reads
// cast_warn.wav.
template <>
std::span<std::string_view const> id_texts<SoundId>()
{
    return enumerator_texts<SoundId>();
}

namespace {

constexpr int MIX_RATE = 22050;
constexpr float RECORDED = 0.398f; // -8 decibels

struct Row {
    SoundId id;
    // Only for the worked-out sound; a recording is scaled by RECORDED instead.
    float volume = 0;
    std::array<SoundStep, 4> steps{}; // none: only the recording has it
};

// clang-format off
constexpr std::array SOUNDS{
    //                     volume  hertz, seconds, decay, noise
    Row{SoundId::tap,       0.25f, {{{{1046.5f}, 0.07f, 30}}}},
    Row{SoundId::heal,      0.35f, {{{{880, 1320}, 0.18f, 14}}}},
    Row{SoundId::crit,      0.4f,  {{{{880, 1320}, 0.08f, 10}, {{1174.7f, 1760}, 0.22f, 9}}}},
    Row{SoundId::coin,      0.3f,  {{{{1567.98f}, 0.06f, 14}, {{2093}, 0.16f, 12}}}},
    Row{SoundId::hot,       0.3f,  {{{{660}, 0.1f, 10}, {{990}, 0.18f, 10}}}},
    Row{SoundId::aoe,       0.35f, {{{{523.25f, 659.25f, 783.99f, 1046.5f}, 0.4f, 6}}}},
    Row{SoundId::shield,    0.35f, {{{{440, 880}, 0.28f, 7, 0.05f}}}},
    Row{SoundId::cleanse,   0.3f,  {{{{1174.7f}, 0.08f, 12}, {{1567.98f}, 0.16f, 12}}}},
    Row{SoundId::interrupt, 0.35f, {{{{300, 450}, 0.06f, 20, 0.4f}, {{200}, 0.12f, 18, 0.2f}}}},
    Row{SoundId::divine,    0.4f,  {{{{392, 587.33f, 783.99f, 1174.7f}, 0.6f, 4}}}},
    Row{SoundId::revive,    0.35f, {{{{523.25f}, 0.1f, 8}, {{659.25f}, 0.1f, 8}, {{783.99f}, 0.1f, 8}, {{1046.5f, 1318.5f}, 0.4f, 5}}}},
    Row{SoundId::fail,      0.3f,  {{{{150, 300, 450}, 0.14f, 12}}}},
    Row{SoundId::hit,       0.3f,  {{{{90}, 0.09f, 30, 0.6f}}}},
    Row{SoundId::kill,      0.35f, {{{{220}, 0.08f, 20, 0.2f}, {{110}, 0.15f, 15, 0.2f}}}},
    Row{SoundId::cast_warn, 0.3f,  {{{{660, 880}, 0.12f, 10}, {{660, 880}, 0.12f, 10}}}},
    Row{SoundId::wave,      0.35f, {{{{783.99f}, 0.1f, 8}, {{987.77f}, 0.1f, 8}, {{1174.7f}, 0.25f, 6}}}},
    Row{SoundId::level,     0.4f,  {{{{523.25f}, 0.09f, 8}, {{659.25f}, 0.09f, 8}, {{783.99f}, 0.09f, 8}, {{1046.5f}, 0.35f, 5}}}},
    Row{SoundId::relic,     0.4f,  {{{{659.25f, 987.77f}, 0.12f, 6}, {{783.99f, 1174.7f}, 0.12f, 6}, {{1046.5f, 1568}, 0.5f, 4}}}},
    Row{SoundId::wipe,      0.35f, {{{{400}, 0.15f, 6}, {{300}, 0.15f, 6}, {{200}, 0.35f, 5}}}},
    Row{SoundId::buy,       0.35f, {{{{523.25f}, 0.07f, 10}, {{783.99f}, 0.14f, 12}}}},
    Row{SoundId::ascend,    0.4f,  {{{{261.63f, 392}, 0.2f, 4}, {{329.63f, 493.88f}, 0.2f, 4}, {{392, 587.33f}, 0.2f, 4}, {{523.25f, 783.99f, 1046.5f}, 0.8f, 3}}}},
    Row{SoundId::familiar,  0.22f, {{{{1318.5f}, 0.05f, 22}, {{1760}, 0.1f, 18}}}},
    Row{SoundId::poison},
    Row{SoundId::loot},
    Row{SoundId::equip},
    Row{SoundId::unequip},
    Row{SoundId::sell},
    Row{SoundId::encounter},
};
// clang-format on
static_assert(rows_match_ids(SOUNDS));

float tone(SoundStep const& step, float seconds)
{
    float sum = 0;
    float count = 0;
    for (float const hertz : step.hertz) {
        sum += std::sin(2 * std::numbers::pi_v<float> * hertz * seconds);
        count += hertz > 0 ? 1.0f : 0.0f;
    }
    // The average keeps a chord within -1 to 1, however many frequencies it has. Unused places add
    // the sine of 0, which is nothing. A step that lasts needs at least one frequency, else this
    // divides by 0.
    return sum / count;
}

} // namespace

Samples synthesize(std::span<SoundStep const> steps, float volume, Random& random)
{
    Samples samples;
    for (SoundStep const& step : steps) {
        // The small addition makes up for floats just below their decimal value: 0.06 would give
        // 1322.99997 and be cut to 1322 instead of 1323. Unused steps last 0 seconds and add no
        // samples.
        int const count =
            static_cast<int>(static_cast<double>(step.seconds) * MIX_RATE + 0.001); // 0.07 is a bit less
        for (int i = 0; i < count; ++i) {
            // Time starts at 0 in each step, so each tone sets in at full strength and fades by
            // itself. With a decay of 14, the 0.18 seconds of heal end at about 8 % of that.
            float const seconds = static_cast<float>(i) / MIX_RATE;
            float const noise = step.noise > 0 ? static_cast<float>(random.between(-1, 1)) * step.noise : 0;
            float const value = (tone(step, seconds) + noise) * std::exp(-step.decay * seconds) * volume;
            // Tone and noise together can exceed 1 before the volume is applied.
            samples.push_back(std::clamp(value, -1.0f, 1.0f));
        }
    }
    return samples;
}

bool learn_sounds(Sounds& sounds, std::string const& art, Random& random)
{
    auto const file_of = [&art](SoundId id) { return art + "/assets/sfx/" + std::string{to_text(id)} + ".wav"; };
    // One recording still to be fetched is enough to read none of them, so recorded and worked-out
    // sounds do not mix while a browser loads.
    bool const all_here =
        std::none_of(SOUNDS.begin(), SOUNDS.end(), [&](Row const& row) { return is_far(file_of(row.id)); });
    for (Row const& row : SOUNDS) {
        Samples samples = all_here ? read_sound(file_of(row.id)) : Samples{};
        for (float& sample : samples)
            sample *= RECORDED;
        // This also fills in for a recording that yields no samples. A sound already known is
        // kept, so a repeated call never puts a worked-out sound over a recording.
        if (samples.empty() && !sounds.knows(row.id))
            samples = at_sound_rate(synthesize(row.steps, row.volume, random), MIX_RATE);
        if (!samples.empty())
            sounds.learn(row.id, std::move(samples));
    }
    return all_here;
}
