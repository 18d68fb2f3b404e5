/*
 * Works out where messages and the banner may stand, from the places at which the stage has shown
 * other things. toast_room chooses by the page in front, and the arena has most to avoid: tools,
 * chat, lesson and enemy cast. banner_place starts from the same free part of the arena and then
 * moves down past what is already told. An empty rectangle means that there is no place now.
 */
#include "screens/toast_room.h"

#include "battle/fight_view.h"
#include "look/landmarks.h"
#include "player/game_state.h"
#include "screens/arena_tools.h"
#include "screens/dialogs.h"
#include "screens/game.h"
#include "screens/navigation.h"
#include "screens/sheet.h"

namespace {

// Beside the open chat, or over its oldest lines where it fills the width.
Rect free_of_chat(Stage const& stage, Rect const& free)
{
    constexpr float ROOM_TO_READ = 200;
    Rect const window = shown_at(stage, landmark::CHAT_WINDOW);
    Rect const lines = shown_at(stage, landmark::CHAT_LINES);
    if (window.empty())
        return free;
    // A chat in the right half cuts the width: with free from 50 to 950 and the chat at 700, 642
    // remain, up to 8 before it.
    if (window.x > free.middle().x)
        return {free.x, free.y, window.x - 8 - free.x, free.height};
    return {free.x, (lines.height > ROOM_TO_READ ? lines : window).y, free.width, free.height};
}

Rect free_in_arena(Stage const& stage)
{
    return free_of_chat(stage, shown_at(stage, landmark::ARENA).inside({TOOLS_WIDTH, 8, TOOLS_WIDTH, 0}));
}

ToastRoom room_in_arena(Game& game)
{
    constexpr float CAST_ROOM = 42; // its bar and the gap below
    constexpr float ROOMY = 450;    // an arena whose heroes stand below both
    Rect const lesson = shown_at(game.stage, landmark::LESSON);
    Rect const cast = shown_at(game.stage, landmark::ENEMY_CAST);
    // A lesson in a low arena takes the place of the messages while hints are on; the same limit
    // of has_room_for_hint decides it.
    bool const steps_aside = !lesson.empty() && game.toasts.hints() && !has_room_for_hint(game);
    bool const taken = steps_aside || game.stage.find(landmark::EXPLAINED);
    return {
        .free = taken ? Rect{} : free_in_arena(game.stage),
        .busy = lesson.empty() ? cast
            : cast.empty()     ? lesson
                               : united(lesson, cast),
        .spare = cast.empty() && game.fight_view.arena().height >= ROOMY ? CAST_ROOM : 0,
        .over_fight = true,
        .only_calls = game.fight_view.banner().speaks(),
        .folded = game.state.settings.on(Switch::toasts_folded),
        .fold = [&game](bool folded) {
            // The next call of room_in_arena reads this setting back as folded, so the choice
            // outlasts this ToastRoom.
            game.state.settings.set(Switch::toasts_folded, folded);
            game.state.save_soon();
        }};
}

} // namespace

ToastRoom toast_room(Game& game)
{
    if (game.go.page() == FIGHT_PAGE)
        return room_in_arena(game);
    if (game.go.page() == CAMP_PAGE) {
        Rect const strip = shown_at(game.stage, landmark::CAMP_STRIP);
        Rect const room = game.stage.room().inside({game.room.band + 8, strip.bottom() + 6, game.room.band + 8, 0});
        return {.free = strip.empty() ? Rect{} : room};
    }
    // The close button makes the free part lopsided, so the middle is taken from the whole title.
    Rect const title = shown_at(game.stage, landmark::SHEET_BAR);
    return {
        .free = title.inside({8, 2, 16 + SHEET_CLOSE_WIDTH, 0}),
        .gap = shown_at(game.stage, landmark::DECK_BAR),
        .middle = title.middle().x};
}

bool has_room_for_hint(Game const& game)
{
    float const least = game.room.wide ? 700 : 560; // there heroes stand further up
    return game.fight_view.arena().height >= least;
}

Rect banner_place(Game const& game)
{
    if (game.dialogs.any() || game.stage.find(landmark::POPUP)) // they would cover it
        return {};
    constexpr float MESSAGE_ROOM = 45; // a short one fits above it
    constexpr float NEAR = 100;        // a page's lesson stands at its foot
    bool const fights = game.go.page() == FIGHT_PAGE;
    Rect place = fights ? free_in_arena(game.stage) : game.stage.room().inside({8, 8, 8, 8});
    if (place.empty())
        return place;
    place.y += MESSAGE_ROOM;
    // Each thing told that starts less than 100 below the banner's top pushes it down, and the
    // next is measured from there. From 53, a lesson from 60 to 130 moves it to 138; a cast from
    // 145 to 175 then moves it to 183.
    for (std::string_view const name : {landmark::EXPLAINED, landmark::LESSON, landmark::ENEMY_CAST, landmark::TOAST})
        if (Rect const told = shown_at(game.stage, name); !told.empty() && told.y < place.y + NEAR)
            place.y = std::max(place.y, told.bottom() + 8);
    return place;
}
