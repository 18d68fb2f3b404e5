/*
 * Shows one track at a time with arrows to leaf through, and buttons to hear it, pin it everywhere
 * or shuffle. TRACKS gives the order and the places, Music tells which of them can play, and the
 * profile remembers the pinned one. Two states are kept apart: game.listening, for a track tried
 * out in the tent, and the pin, which outlasts the visit. Leaving the page must go through
 * leave_jukebox, which ends the listening.
 */
#include "screens/tent/jukebox.h"

#include "look/marks.h"
#include "look/music.h"
#include "player/player.h"
#include "screens/game.h"
#include "stage/widgets.h"

namespace {

struct Track {
    std::string_view id{};
    Text place{}; // where it plays
};
// The arrows follow this order. The ids must match those that Music knows, else playable() drops
// the line without a word.
constexpr Track TRACKS[] = {
    {"menu", "Écran titre"},
    {"meadow", "Prairie"},
    {"forest", "Forêt"},
    {"cave", "Caverne"},
    {"swamp", "Marais"},
    {"ruins", "Ruines"},
    {"castle", "Château"},
    {"volcano", "Volcan"},
    {"desert", "Désert"},
    {"abyss", "Abysses"},
    {"heavens", "Cieux"},
    {"glacier", "Glacier"},
    {"void", "Néant"},
    {"jungle", "Jungle"},
    {"forge", "Forge des titans"},
    {"crystal", "Cœur de cristal"},
    {"boss", "Vagues de boss"},
    {"dungeon", "Donjon"},
    {"dungeon_final", "Dernier étage du donjon"},
    {"challenge", "Épreuve de la semaine"},
    {"challenge_boss", "Boss de l'épreuve"},
    {"deck", "Défi deck"},
    {"deck_boss", "Boss du défi deck (actes impairs)"},
    {"deck_boss2", "Boss du défi deck (actes pairs)"},
};

// The pointers lead into TRACKS, which lives as long as the program, so the list can be built anew
// at each drawing.
std::vector<Track const*> playable(Music const& music)
{
    std::vector<Track const*> found;
    for (Track const& track : TRACKS)
        if (music.has(track.id))
            found.push_back(&track);
    return found;
}

std::string title_of(std::string_view id)
{
    for (MusicTrack const& track : music_tracks())
        if (track.id == id)
            return std::string{track.title};
    // A track without a title shows its bare id rather than an empty line.
    return std::string{id};
}

// The one that is pinned, else the one that plays.
int opening_place(std::vector<Track const*> const& tracks, Game const& game)
{
    std::string const& pinned = game.player.profile->music_pinned;
    // While shuffling, the profile holds the shuffle mark and not a track's id, so the playing
    // track is looked for instead.
    std::string_view const wanted = pinned.empty() || game.music.shuffling() ? game.music.current() : pinned;
    for (std::size_t i = 0; i < tracks.size(); ++i)
        if (tracks[i]->id == wanted)
            return static_cast<int>(i);
    // Also where the wanted track is not in the list; the caller has made sure that the list is
    // not empty.
    return 0;
}

// An empty track takes the pin away. Music and profile are told together, so that the choice holds
// now and after a restart; the string is moved in the second step, once Music has had it.
void pin(Game& game, std::string track)
{
    game.music.set_pinned(track);
    game.player.profile.edit().music_pinned = std::move(track);
    game.listening = false;
}

struct Shown {
    int track = 0;
};

} // namespace

void jukebox(Box& page, Game& game)
{
    std::vector<Track const*> const tracks = playable(game.music);
    if (tracks.empty())
        return;
    Shown& shown = page.keep<Shown>();
    // Chosen once: later drawings keep the place that the arrows have reached.
    if (page.is_new())
        shown.track = opening_place(tracks, game);
    auto const count = static_cast<int>(tracks.size());
    // The kept index may come from an earlier drawing, so it is held within the present list.
    shown.track = std::min(shown.track, count - 1);
    Track const& track = *tracks[static_cast<std::size_t>(shown.track)];
    bool const shuffles = game.music.shuffling();
    // Shuffling counts as no pin here, so the button offers to pin the shown track even then.
    std::string const pinned = shuffles ? std::string{} : game.player.profile->music_pinned;
    bool const is_pinned = pinned == track.id;

    page.text("Juke-box", SUBHEAD);
    Box& strip = page.column(STRIP).gap(8);
    Box& head = strip.row().gap(8);
    auto const step = [&shown, count](int by) {
        // Adding count keeps the remainder from going below zero. With 5 tracks, back from 0 gives
        // (0 - 1 + 5) % 5 = 4, and on from 4 gives (4 + 1 + 5) % 5 = 0.
        return [&shown, count, by] { shown.track = (shown.track + by + count) % count; };
    };
    head.button("‹", PILL, step(-1)).width(56);
    Box& texts = head.column().gap(0).grow();
    texts.text(title_of(track.id), ROW_TITLE).centred();
    texts.text(track.place, CAPTION).centred();
    head.button("›", PILL, step(+1)).width(56);

    Box& buttons = strip.row().gap(8);
    buttons
        .button(
            "Écouter", PILL,
            [&game, id = track.id] {
                // Stays set until a pin, a change of shuffling or leave_jukebox clears it.
                game.listening = true;
                game.music.play(id);
            })
        .grow();
    buttons
        .button(
            is_pinned ? Text{"Suivre les zones"} : "Toujours celle-ci", is_pinned ? GREEN_PILL : PILL,
            [&game, id = std::string{track.id}, is_pinned] { pin(game, is_pinned ? std::string{} : id); })
        .grow();
    strip.button(
        shuffles ? Text{"Arrêter l'aléatoire"} : "Lecture aléatoire", shuffles ? GREEN_PILL : PILL,
        [&game, shuffles] {
            // Shuffling is stored as a pin of its own, so it replaces a pinned track, and stopping
            // it does not bring that track back. The next track is drawn after the pin, once Music
            // is in that mode.
            pin(game, shuffles ? std::string{} : std::string{Music::SHUFFLE});
            if (!shuffles)
                game.music.shuffle_next();
        });
    strip.text(
        shuffles             ? Words{"Toutes les musiques à la suite, au hasard."}
            : pinned.empty() ? Words{"Chaque zone joue sa musique."}
                             : Words{fill("Joue partout : %s.", {title_of(pinned)})},
        CAPTION);
}

void leave_jukebox(Game& game)
{
    game.listening = false;
}
