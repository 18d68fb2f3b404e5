/*
 * Picks the piece that fits the scene or the player's choice and hands its file to Sounds.
 * play_wave lets a shuffle or a pinned track win, then goes by the scene, with substitutes for
 * some missing files. A change of track goes through play, which keeps the goal in current_ even
 * while music is off, so that set_enabled can load and start it later. In a shuffle, the end of
 * one piece brings on the next.
 */
#include "look/music.h"

#include "base/files.h"
#include "base/random.h"
#include "data/dungeon.h"
#include "data/waves.h"
#include "data/zones.h"
#include "stage/sound.h"

namespace {

constexpr float FADE = 1.2f; // seconds

constexpr MusicTrack TRACKS[] = {
    {"menu", "Starry Night Campfire"},
    {"meadow", "Sunny Meadow"},
    {"forest", "Enchanted Forest"},
    {"cave", "Crystal Caverns"},
    {"swamp", "Misty Marshland"},
    {"ruins", "Forgotten Magic"},
    {"castle", "Royal Guard March"},
    {"volcano", "Molten Lava"},
    {"desert", "Dunes of Wonder"},
    {"abyss", "Sunken Temple"},
    {"heavens", "Sanctoire Perdu"},
    {"glacier", "Palace of Ice"},
    {"void", "Crimson Rift"},
    {"jungle", "Temple Beneath the Canopy"},
    {"forge", "Hammer of the Titans"},
    {"crystal", "Heart of the World"},
    {"boss", "Final Stand"},
    {"challenge", "Starry Sky Tournament"},
    {"challenge_boss", "Celestial Final Stand"},
    {"dungeon", "Dungeon Crawl Theme"},
    {"dungeon_final", "Final Boss Theme"},
    {"deck", "Hall of Cards"},
    {"deck_boss", "Duel of Strings and Keys"},
    {"deck_boss2", "Second Duel"},
};

bool is_track(std::string_view id)
{
    return std::any_of(
        std::begin(TRACKS), std::end(TRACKS), [id](MusicTrack const& track) { return track.id == id; });
}

} // namespace

std::span<MusicTrack const> music_tracks()
{
    return TRACKS;
}

Music::Music(Sounds& sounds, std::string art, Random& random)
    : sounds_{sounds}, art_{std::move(art)}, random_{random}, ended_{sounds.music_ended.connect([this] {
          // Outside a shuffle the music is set to repeat, so its end calls for nothing here.
          if (enabled_ && shuffling())
              shuffle_next();
      })}
{}

std::string Music::file_of(std::string_view track) const
{
    return art_ + "/assets/music/" + std::string{track} + ".ogg";
}

bool Music::has(std::string_view track) const
{
    // The list is asked first, so that "shuffle" or an empty id never becomes a path.
    return is_track(track) && file_exists(file_of(track));
}

void Music::play(std::string_view track)
{
    // The same goal leaves a running piece alone, but a shuffle may have begun or ended since, so
    // whether it repeats is set again.
    if (track == current_) {
        sounds_.repeat_music(!shuffling());
        if (enabled_ && !sounds_.music_plays())
            sounds_.start_music();
        return;
    }
    current_ = track;
    load();
    sounds_.repeat_music(!shuffling());
    if (enabled_)
        sounds_.start_music(FADE);
}

void Music::load() // a browser fetches no music that nobody wants to hear
{
    sounds_.load_music(enabled_ && has(current_) ? file_of(current_) : "");
}

void Music::try_again()
{
    // With current_ emptied, play cannot take the id for the piece it already has, and loads it
    // anew. The exchange hands over a string of its own, which lives until play returns.
    if (!current_.empty() && !sounds_.music_loaded())
        play(std::exchange(current_, {}));
}

void Music::set_enabled(bool on)
{
    if (std::exchange(enabled_, on) == on)
        return;
    if (!on)
        return sounds_.stop_music();
    // A track chosen while music was off has not been loaded yet.
    if (!sounds_.music_loaded())
        load();
    sounds_.start_music();
}

// --- What the game calls for ---

void Music::play_wave(MusicScene const& scene)
{
    if (!play_chosen())
        play(scene.deck_act > 0 ? deck_track(scene.boss, scene.deck_act) : wave_track(scene));
}

std::string_view Music::wave_track(MusicScene const& scene) const
{
    if (scene.dungeon) {
        bool const last = scene.wave >= static_cast<int>(dungeon_floors().size());
        std::string_view const track = last ? "dungeon_final" : "dungeon";
        return has(track) ? track : "boss";
    }
    bool const boss = scene.boss || is_boss_wave(scene.wave);
    if (scene.challenge)
        return boss ? "challenge_boss" : "challenge";
    if (boss)
        return "boss";
    std::string_view const zone = to_text(zone_for_wave(scene.wave).id);
    // These three zones turn to "void" if their file is missing. Other zones are returned
    // unchecked, and play then has no file to load.
    bool const late = zone == "jungle" || zone == "forge" || zone == "crystal";
    return late && !has(zone) ? "void" : zone;
}

std::string_view Music::deck_track(bool boss, int act) const
{
    if (!boss)
        return has("deck") ? "deck" : "challenge";
    // The duels take turns: acts 1 and 3 want "deck_boss", act 2 wants "deck_boss2". If that file
    // is missing, the other duel comes before "challenge_boss".
    std::string_view const first = act % 2 == 0 ? "deck_boss2" : "deck_boss";
    std::string_view const second = act % 2 == 0 ? "deck_boss" : "deck_boss2";
    return has(first) ? first : has(second) ? second : "challenge_boss";
}

// --- What the player chose ---

bool Music::play_chosen()
{
    // A shuffle answers true even while music is off, so play_wave never puts the scene's track in
    // its place.
    if (shuffling()) {
        sounds_.repeat_music(false);                                         // what played before may have repeated
        bool const ended = sounds_.music_loaded() && !sounds_.music_plays(); // else it is still fetched
        if (!is_track(current_) || (enabled_ && ended))
            shuffle_next();
        return true;
    }
    // A pin has to be in the list, but its file is not checked. With no such pin, false leaves the
    // choice to the scene.
    if (is_track(pinned_))
        play(pinned_);
    return is_track(pinned_);
}

std::vector<std::string_view> Music::shuffle_tracks() const
{
    std::vector<std::string_view> found;
    for (MusicTrack const& track : TRACKS)
        if (has(track.id))
            found.push_back(track.id);
    return found;
}

void Music::shuffle_next()
{
    std::vector<std::string_view> others = shuffle_tracks();
    // The current piece is left out so that it does not follow itself, unless it is the only one.
    if (others.size() > 1)
        std::erase(others, current_);
    if (others.empty())
        return;
    current_.clear(); // the only one begins anew
    play(others[static_cast<std::size_t>(random_.pick(static_cast<int>(others.size())))]);
}
