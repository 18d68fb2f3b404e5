/*
 * Lists short sounds and music tracks as buttons that play them.
 */
#include "exhibits.h"

#include "look/music.h"
#include "look/sound_effects.h"

namespace {

constexpr Exhibit NOISES[] = {
    {"Short sounds",
     [](Box& box, Kit& kit) {
         // Clicks make no sound of their own here, which would mix with the one asked for.
         Box& names = box.wrap();
         for (SoundId const id : all_ids<SoundId>())
             names.button(std::string{to_text(id)}, PILL, [&kit, id] { kit.sounds.play(id); }).sound(SoundId::none);
     }},
    {"Music",
     [](Box& box, Kit& kit) {
         Box& names = box.wrap();
         // Each action refers to its track, so the list must outlive the buttons.
         for (MusicTrack const& track : music_tracks())
             names.button(std::string{track.id}, GREY_PILL, [&kit, &track] { kit.music.play(track.id); })
                 .lit(kit.music.current() == track.id);
         names.button(std::string{"—"}, GREEN_PILL, [&kit] { kit.music.play(""); });
     }},
};

} // namespace

std::span<Exhibit const> noises()
{
    return NOISES;
}
