/*
 * Lays a veil over the whole screen and, one depth above it, a card centred in the room that the
 * navigation bar leaves. The card remembers when it was first drawn, and just_came compares that
 * with the stage's time. The two ignore functions use this to put a solid layer over the card for
 * a moment.
 */
#include "screens/popup.h"

#include "look/depths.h"
#include "look/landmarks.h"
#include "look/styles.h"
#include "screens/game.h"
#include "screens/navigation_bar.h"
#include "stage/sound.h"
#include "stage/stage.h"

float page_shift(Stage const& stage)
{
    Widget const* const page = stage.find(landmark::PAGE_LIST);
    return page ? page->rect().middle().x - stage.room().middle().x : 0;
}

Box& popup(Box& page, Game& game, float width, Action const& close, Where where)
{
    constexpr float MARGIN = 8;
    float const bar = navigation_height(game.room);
    bool const on_top = game.room.desktop;
    page.over({.fill = VEIL}, SHEET - 1, where)
        .at([&game](Size, Rect const&) {
            return Rect{0, 0, game.stage.screen().width, game.stage.screen().height};
        })
        .fade(0.12f);
    Box& card = page.over(POPUP, SHEET, where);
    card.name(landmark::POPUP).gap(8);
    card.width(std::min(width, game.stage.room().width - 24)).on_back(close).fade(0.12f);
    // Without this delay, a touch meant for the page would close the card as soon as it appears.
    if (!just_came(card))
        card.on_outside([&game, close] {
            game.sounds.play(SoundId::tap); // as its button does
            close();
        });
    card.tallest(game.stage.room().height - bar - 2 * MARGIN)
        .at([on_top, bar, shift = page_shift(game.stage)](Size wish, Rect const& room) {
            // The bar is on top on desktops, else at the bottom. With a bar of 60, a desktop card
            // keeps 68 free above and 8 below.
            Rect const free = room.inside({0, (on_top ? bar : 0) + MARGIN, 0, (on_top ? 0 : bar) + MARGIN});
            return around(free.middle() + Point{shift, 0}, wish.width, wish.height);
        });
    return card;
}

bool just_came(Box& card, double seconds)
{
    struct Came {
        double at = 0;
    };
    Came& came = card.keep<Came>();
    // Set once; later drawings find the kept time.
    if (card.is_new())
        came.at = card.stage().time();
    return card.stage().time() <= came.at + seconds;
}

void ignore_early_touch(Box& card)
{
    if (just_came(card))
        card.on_back([] {}).column().cover().solid();
}

void ignore_second_click(Box& card)
{
    constexpr float FINGER = 120; // a thumb does not come down twice on the same spot
    // Only a patch around the finger is blocked, so the rest of the card answers at once.
    if (just_came(card, DOUBLE_CLICK))
        card.column().solid().at(
            [finger = card.stage().finger().at](Size, Rect const&) { return around(finger, FINGER, FINGER); });
}
