#include "look/sound_effects.h"

#include "base/far_files.h"
#include "base/random.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int MIX_RATE = 22050;
constexpr float RECORDED = 0.398f; // -8 decibels

constexpr std::string_view SOUND_FILES[] = {
    "tap",    "heal",   "crit",   "coin",   "hot",  "aoe",       "shield",  "cleanse", "interrupt",
    "divine", "revive", "fail",   "hit",    "kill", "cast_warn", "wave",    "level",   "relic",
    "wipe",   "buy",    "ascend", "poison", "loot", "equip",     "unequip", "sell",    "encounter"};

struct Row {
    std::string_view name;
    float volume;
    std::array<SoundStep, 4> steps;
};

// clang-format off
constexpr Row SOUNDS[] = {
    //           volume  hertz, seconds, decay, noise
    {"familiar",  0.22f, {{{{1318.5f}, 0.05f, 22}, {{1760}, 0.1f, 18}}}},
    {"tap",       0.25f, {{{{1046.5f}, 0.07f, 30}}}},
    {"heal",      0.35f, {{{{880, 1320}, 0.18f, 14}}}},
    {"crit",      0.4f,  {{{{880, 1320}, 0.08f, 10}, {{1174.7f, 1760}, 0.22f, 9}}}},
    {"coin",      0.3f,  {{{{1567.98f}, 0.06f, 14}, {{2093}, 0.16f, 12}}}},
    {"hot",       0.3f,  {{{{660}, 0.1f, 10}, {{990}, 0.18f, 10}}}},
    {"aoe",       0.35f, {{{{523.25f, 659.25f, 783.99f, 1046.5f}, 0.4f, 6}}}},
    {"shield",    0.35f, {{{{440, 880}, 0.28f, 7, 0.05f}}}},
    {"cleanse",   0.3f,  {{{{1174.7f}, 0.08f, 12}, {{1567.98f}, 0.16f, 12}}}},
    {"interrupt", 0.35f, {{{{300, 450}, 0.06f, 20, 0.4f}, {{200}, 0.12f, 18, 0.2f}}}},
    {"divine",    0.4f,  {{{{392, 587.33f, 783.99f, 1174.7f}, 0.6f, 4}}}},
    {"revive",    0.35f, {{{{523.25f}, 0.1f, 8}, {{659.25f}, 0.1f, 8}, {{783.99f}, 0.1f, 8}, {{1046.5f, 1318.5f}, 0.4f, 5}}}},
    {"fail",      0.3f,  {{{{150, 300, 450}, 0.14f, 12}}}},
    {"hit",       0.3f,  {{{{90}, 0.09f, 30, 0.6f}}}},
    {"kill",      0.35f, {{{{220}, 0.08f, 20, 0.2f}, {{110}, 0.15f, 15, 0.2f}}}},
    {"cast_warn", 0.3f,  {{{{660, 880}, 0.12f, 10}, {{660, 880}, 0.12f, 10}}}},
    {"wave",      0.35f, {{{{783.99f}, 0.1f, 8}, {{987.77f}, 0.1f, 8}, {{1174.7f}, 0.25f, 6}}}},
    {"level",     0.4f,  {{{{523.25f}, 0.09f, 8}, {{659.25f}, 0.09f, 8}, {{783.99f}, 0.09f, 8}, {{1046.5f}, 0.35f, 5}}}},
    {"relic",     0.4f,  {{{{659.25f, 987.77f}, 0.12f, 6}, {{783.99f, 1174.7f}, 0.12f, 6}, {{1046.5f, 1568}, 0.5f, 4}}}},
    {"wipe",      0.35f, {{{{400}, 0.15f, 6}, {{300}, 0.15f, 6}, {{200}, 0.35f, 5}}}},
    {"buy",       0.35f, {{{{523.25f}, 0.07f, 10}, {{783.99f}, 0.14f, 12}}}},
    {"ascend",    0.4f,  {{{{261.63f, 392}, 0.2f, 4}, {{329.63f, 493.88f}, 0.2f, 4}, {{392, 587.33f}, 0.2f, 4}, {{523.25f, 783.99f, 1046.5f}, 0.8f, 3}}}},
};
// clang-format on

float tone(SoundStep const& step, float seconds)
{
    float sum = 0;
    float count = 0;
    for (float const hertz : step.hertz) {
        sum += std::sin(2 * std::numbers::pi_v<float> * hertz * seconds);
        count += hertz > 0 ? 1.0f : 0.0f;
    }
    return sum / count;
}

} // namespace

Samples synthesize(std::span<SoundStep const> steps, float volume, Random& random)
{
    Samples samples;
    for (SoundStep const& step : steps) {
        int const count =
            static_cast<int>(static_cast<double>(step.seconds) * MIX_RATE + 0.001); // 0.07 is a bit less
        for (int i = 0; i < count; ++i) {
            float const seconds = static_cast<float>(i) / MIX_RATE;
            float const noise = step.noise > 0 ? static_cast<float>(random.between(-1, 1)) * step.noise : 0;
            float const value = (tone(step, seconds) + noise) * std::exp(-step.decay * seconds) * volume;
            samples.push_back(std::clamp(value, -1.0f, 1.0f));
        }
    }
    return samples;
}

std::vector<std::string_view> sound_names()
{
    std::vector<std::string_view> names{std::begin(SOUND_FILES), std::end(SOUND_FILES)};
    names.push_back("familiar"); // the only one that was never recorded
    return names;
}

bool learn_sounds(Sounds& sounds, std::string const& art, Random& random)
{
    auto const file_of = [&art](std::string_view name) { return art + "/assets/sfx/" + std::string{name} + ".wav"; };
    bool const all_here = std::none_of(
        std::begin(SOUND_FILES), std::end(SOUND_FILES), [&](std::string_view name) { return is_far(file_of(name)); });
    for (std::string_view const name : SOUND_FILES) {
        Samples samples = all_here ? read_sound(file_of(name)) : Samples{};
        for (float& sample : samples)
            sample *= RECORDED;
        if (!samples.empty())
            sounds.learn(std::string{name}, std::move(samples));
    }
    for (Row const& row : SOUNDS)
        if (!sounds.knows(row.name))
            sounds.learn(std::string{row.name}, at_sound_rate(synthesize(row.steps, row.volume, random), MIX_RATE));
    return all_here;
}
