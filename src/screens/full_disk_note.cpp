/*
 * Puts a popup over the screen while the disk refuses the game's data, outside a browser, until
 * its button is pressed.
 */
#include "screens/full_disk_note.h"

#include "base/host_page.h"
#include "look/depths.h"
#include "look/styles.h"
#include "player/player.h"
#include "stage/widgets.h"

namespace {

constexpr float WIDTH = 560;
constexpr float MARGIN = 12;

struct Read {
    bool it = false;
};

} // namespace

void full_disk_note(Box& screen, Player const& player)
{
    bool& read = screen.keep<Read>().it;
    // A dismissal lasts only as long as the refusal: once the disk accepts again this falls back
    // to false, so a later refusal shows the note anew.
    read = read && player.disk_refuses();
    if (IN_BROWSER || read || !player.disk_refuses())
        return;
    Box& note = screen.over(POPUP, OTHER_TAB);
    note.name("full_disk").gap(10).width(WIDTH).at([](Size wish, Rect const& room) { // over the arena, not the spells
        Point const middle{room.middle().x, room.y + 0.55f * room.height};
        return around(middle, std::min(wish.width, room.width - 2 * MARGIN), wish.height);
    });
    note.text("Le disque ne garde plus rien pour le jeu. Libérez de la place, sinon la suite sera perdue.", BODY)
        .centred();
    note.button("Fermer", SECOND_BUTTON, [&read] { read = true; }).align(Align::centre);
}
