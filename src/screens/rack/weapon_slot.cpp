#include "screens/rack/weapon_slot.h"

#include "look/marks.h"
#include "look/pips.h"
#include "player/game_state.h"
#include "screens/game.h"
#include "stage/stage.h"

namespace {

constexpr ButtonStyle FREE = steady(SLOT, CAPTION, Ink::text, 0);
constexpr ButtonStyle WORN = steady(SLOT_READY, CAPTION, Ink::text, 0);
constexpr float SMALL = 64; // larger ones fill their place in a grid
constexpr float MARK = 24;

float icon_share(WeaponType type)
{
    return type == WeaponType::dagger ? 0.45f : 0.62f;
}

} // namespace

Button& weapon_slot(Box& box, Game const& game, GearItem const& item, float side, Action press, Where where)
{
    bool const worn = game.state.gear.is_equipped(item.uid);
    Button& slot = box.button(worn ? WORN : FREE, std::move(press), where);
    slot.height(side).width(side > SMALL ? 0 : side);
    slot.picture({type_def(item.type).icon}, side * icon_share(item.type)).pin(0.5f, 0.5f);
    slot.column({.line = rgb(rarity_def(item.rarity).color), .line_width = 4, .radius = 10}).cover();
    if (worn)
        slot_mark(slot, Ink::heal_fill).add<CheckMark>().look(16, Ink::light, Ink::dark).pin(0.5f, 0.5f);
    RankPips& rank = slot.add<RankPips>();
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
    return rgb(&game.stage.theme() == &night() ? row.color : row.ink);
}
