/*
 * Paints the end of a shared fight: a backdrop, the party in a staggered line and, if there was a
 * single enemy, that one at the right edge. show() must come before the first drawing of figures,
 * because it brings the sprites. It copies the ending but only borrows the sprites, which have to
 * outlive the scene.
 */
#include "screens/raid/end_scene.h"

#include "look/inks.h"
#include "stage/stage.h"

void EndScene::show(Sprites& sprites, Ending const& ending)
{
    sprites_ = &sprites;
    ending_ = ending;
}

void EndScene::draw(Canvas& canvas, LastStand const& who, Point feet, float size, bool foe) const
{
    Sheet const& sheet = sprites_->figure(who.folder);
    Pose const wish = !who.stands ? Pose::dead : ending_.well && !foe ? Pose::victory : Pose::idle;
    // A figure without pictures for the wished pose stands idle instead.
    Pose const pose = sheet.strip(wish).frames > 0 ? wish : Pose::idle;
    Strip const& strip = sheet.strip(pose);
    auto const seconds = static_cast<float>(stage().time());
    canvas.fill(around(feet + Point{0, 2}, 54 * size, 15 * size), grey(0, 0.3f), 27 * size);
    // The fallen get a fixed, late time without repeating, so they lie still, greyed, while the
    // others move with the clock.
    canvas.picture(
        strip.frame(who.stands ? seconds : 1e3f, who.stands), sheet.place(strip, feet, size),
        grey(who.stands ? 1 : 0.7f), foe);
}

void EndScene::draw(Canvas& canvas)
{
    Rect const place = rect();
    canvas.cover({"raid", "backgrounds", {0, 0.25f, 1, 0.5f}}, place);
    bool const has_foe = !ending_.foe.folder.empty();
    float const room = place.width * (has_foe ? 0.68f : 0.94f);
    auto const count = static_cast<float>(ending_.party.size());
    float const left = place.x + (has_foe ? 10 : (place.width - room) / 2);
    for (std::size_t i = 0; i < ending_.party.size(); ++i) {
        // Each figure stands in the middle of an equal share: with a width of 100, an enemy and
        // two fighters, room is 68 and they stand at 10 + 17 = 27 and 10 + 51 = 61. An empty party
        // never gets to the division.
        float const x = left + room * (static_cast<float>(i) + 0.5f) / count;
        draw(canvas, ending_.party[i], {x, place.bottom() - (i % 2 ? 52.0f : 18.0f)}, 0.9f, false);
    }
    if (has_foe)
        draw(canvas, ending_.foe, {place.right() - place.width * 0.16f, place.bottom() - 20}, 1, true);
    canvas.outline(place, canvas.ink(Ink::frame), 2, 6);
}
