/*
 * Lays a dark sheet over the whole screen and, in curtain_card, a framed card with a title in its
 * middle. curtain_card builds on curtain and adds the back action; curtain alone sets none, so its
 * caller has to provide the way out.
 */
#include "screens/board/curtain.h"

#include "look/depths.h"
#include "look/landmarks.h"
#include "look/styles.h"
#include "screens/game.h"
#include "stage/stage.h"
#include "stage/widgets.h"

Box& curtain(Box& here, Game& game, float darkness, Where where)
{
    constexpr int OVER_SHEETS = SHEET + 5; // messages still show above it
    Size const screen = game.stage.screen();
    Rect const room = game.stage.room();
    // The fill covers the whole screen while the padding keeps the content inside the room. With a
    // screen 1000 wide and a room that ends at 960, the right padding is 40 + 12 = 52.
    Frame const sheet{
        .inside = {room.x + 12, room.y + 8, screen.width - room.right() + 12, screen.height - room.bottom() + 8},
        .fill = Colour{0.03f, 0.02f, 0.05f, darkness}};
    Box& curtain = here.over(sheet, OVER_SHEETS, where);
    curtain.at([screen](Size, Rect const&) { return Rect{0, 0, screen.width, screen.height}; });
    curtain.fade(0.12f).on_key([](Key) {}).name(landmark::CURTAIN);
    return curtain.gap(14).pack(Align::centre);
}

Box& curtain_card(Box& here, Game& game, Words const& title, Action back)
{
    constexpr float WIDTH = 680;
    Box& layer = curtain(here, game, 0.6f);
    layer.on_back(std::move(back));
    Box& card = layer.column(POPUP).gap(10);
    // From a room width of 704 down, the card gives way and leaves 24 free.
    card.width(std::min(WIDTH, game.stage.room().width - 24)).align(Align::centre);
    card.text(title, SECTION).centred().shrinks(20);
    return card;
}

TextStyle curtain_title(float size)
{
    return {Face::display, size, Ink::gold_card, false, 3, rgb(0x120d08)};
}
