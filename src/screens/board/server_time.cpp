/*
 * Writes the server's time of day under a page, worked out from the seconds left until its next
 * day, if the player has switched that on.
 */
#include "screens/board/server_time.h"

#include "look/styles.h"
#include "player/calendar.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "stage/widgets.h"

void server_time(Box& page, Game const& game)
{
    if (!game.state.settings.on(Switch::server_clock_shown))
        return;
    // With 3600 seconds left, 82800 have passed: 1380 minutes, or 23:00. With 0 left it is 1440
    // minutes, which the remainder by 24 turns into 00:00.
    int const minutes = (24 * 60 * 60 - daily_seconds_left(game.state.clock)) / 60;
    page.text(
            fill(
                "Heure du serveur : %s UTC · nouveau jour à 00:00, nouvelle semaine le lundi",
                {fill("%02d:%02d", {minutes / 60 % 24, minutes % 60})}),
            CAPTION)
        .centred();
}
