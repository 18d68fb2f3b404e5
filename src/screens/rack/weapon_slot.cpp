/*
 * Draws a weapon as a button made of layers: a glow, the picture, a frame in the colour of its
 * rarity, then marks in the corners for worn, rank and locked. weapon_slot() reads all of this
 * from the item and the gear, and returns the button so that the caller can size or place it
 * further. rarity_ink() gives the matching colour for text, adjusted to the theme.
 */
#include "screens/rack/weapon_slot.h"

#include "look/marks.h"
#include "look/pips.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "stage/stage.h"

#include <numbers>

namespace {

constexpr ButtonStyle FREE = steady(SLOT, CAPTION, Ink::text, 0);
constexpr ButtonStyle WORN = steady(SLOT_READY, CAPTION, Ink::text, 0);
constexpr float SMALL = 64; // larger ones fill their place in a grid
constexpr float MARK = 24;

constexpr float ICON = 0.68f; // share of the side

// Each rank has pictures of its own.
Art weapon_art(WeaponType type, int rarity)
{
    std::string_view const icon = type_def(type).icon;
    constexpr std::string_view PREFIX = "weapon_";
    if (rarity <= 0)
        return {icon};
    // Turns an icon called weapon_x at rank 2 into x_2 from the "gear" pictures. The prefix is cut
    // by its length alone, so each icon name has to begin with it. Ranks above RARITY_MAX use the
    // picture of the highest one.
    return {std::string{icon.substr(PREFIX.size())} + "_" + std::to_string(std::min(rarity, RARITY_MAX)), "gear"};
}

// Light behind a weapon: brighter with each rank, with rays from the legendary ones on.
class Shine : public With<Shine> {
public:
    void show(int rarity) { rarity_ = rarity; }

protected:
    void draw(Canvas& canvas) override
    {
        constexpr int RAYS_FROM = 3;
        constexpr int RAYS = 9;
        if (rarity_ == 0)
            return;
        Colour const colour = rgb(rarity_def(rarity_).color);
        Point const middle = rect().middle();
        float const radius = rect().width * 0.5f;
        // Rank 1 gives 0.36 and rank 3 gives 0.48; rank 0 has returned above and has no light at
        // all.
        float const strong = 0.3f + 0.06f * static_cast<float>(rarity_);
        canvas.shadow(around(middle, 4, 4), colour.faded(strong), radius, 2);
        for (int i = 0; rarity_ >= RAYS_FROM && i < RAYS; ++i) {
            // Nine rays stand 40 degrees apart, and the 0.3 turns the first one to 12 degrees.
            float const angle = 2 * std::numbers::pi_v<float> * (static_cast<float>(i) + 0.3f) / RAYS;
            auto const at = [&](float turn, float far) {
                return middle + Point{std::cos(angle + turn) * far, std::sin(angle + turn) * far};
            };
            // Each ray is a thin triangle, full at the middle and faded to nothing at its two
            // outer corners.
            Point const ray[] = {middle, at(-0.13f, radius * 0.94f), at(0.13f, radius * 0.94f)};
            canvas.polygon(ray, std::array{colour.faded(strong), colour.faded(0), colour.faded(0)});
        }
    }

private:
    int rarity_ = 0;
};

} // namespace

Button& weapon_slot(Box& box, Game const& game, GearItem const& item, float side, Action press, Where where)
{
    bool const worn = game.state.gear.is_equipped(item.uid);
    Button& slot = box.button(worn ? WORN : FREE, std::move(press), where);
    // A side of 48 fixes the width too, while 116 leaves it at 0, which is why the weapon sheet
    // sets the width of its large slot itself.
    slot.height(side).width(side > SMALL ? 0 : side);
    slot.add<Shine>().cover({5, 5, 5, 5}).show(item.rarity);
    slot.picture(weapon_art(item.type, item.rarity), side * ICON).pin(0.5f, 0.5f);
    slot.column({.line = rgb(rarity_def(item.rarity).color), .line_width = 4, .radius = 10}).cover();
    if (worn)
        slot_mark(slot, Ink::heal_fill).add<CheckMark>().look(16, Ink::light, Ink::dark).pin(0.5f, 0.5f);
    RankPips& rank = slot.add<RankPips>();
    // Rarity counts from 0, so one is added to give the lowest rank a pip as well.
    rank.show(item.rarity + 1);
    rank.pin(1, 1, {-7, -7});
    if (item.locked)
        slot.picture({"icon_lock"}, 16).pin(1, 0, {-7, 7});
    return slot;
}

void empty_weapon_slot(Box& box, WeaponType type, float side)
{
    Box& slot = box.column(SLOT).width(side).height(side);
    slot.picture({type_def(type).icon}, side * 0.6f).art_tint(grey(1, 0.28f)).pin(0.5f, 0.5f);
}

Box& slot_mark(Box& slot, Paint fill, Where where)
{
    Frame const disc{.fill = fill, .line = Ink::dark, .line_width = 2, .radius = MARK / 2};
    return slot.column(disc, where).width(MARK).height(MARK).pin(0, 0, {5, 5});
}

Paint rarity_ink(Game const& game, int rarity)
{
    RarityRow const& row = rarity_def(rarity);
    // Themes are told apart by address, so this relies on night() returning the same object each
    // time.
    if (&game.stage.theme() == &night())
        return mix(rgb(row.color), {}, 0.3f); // some are dark
    return mix(rgb(row.ink), grey(0), 0.2f);  // and some light
}
