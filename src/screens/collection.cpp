/*
 * Builds the parts of a collection page: a titled section per tier, the tiles in its grid, and a
 * tile's name and stars. tier_section returns the grid that collection_tile adds to, and the tile
 * it returns goes on to tile_name and star_row. Tier colours come from the rarity that
 * artifact_rarity gives for a tier.
 */
#include "screens/collection.h"

#include "data/artifacts.h"
#include "data/gear.h"
#include "look/styles.h"
#include "screens/game.h"
#include "screens/rack/weapon_slot.h"
#include "stage/stage.h"
#include "stage/widgets.h"

namespace {

constexpr float TILE_WIDTH = 150;
constexpr float GAP = 8;
constexpr int MOST_COLUMNS = 8;
constexpr Colour DAY_FILL = rgb(0x523c2d); // softer on bright parchment
constexpr Colour EMPTY_BORDER{0.42f, 0.34f, 0.27f, 0.9f};
constexpr Colour EMPTY_NAME{0.84f, 0.8f, 0.76f, 1};
constexpr TextStyle NAME{Face::bold, 16, Ink::light, true};

} // namespace

Box& tier_section(Box& page, Game const& game, int tier, int owned, int all, Where where)
{
    Box& section = page.key(tier).column({}, where);
    section.text(fill("%s · %d / %d", {artifact_tier_name(tier), owned, all}), SUBHEAD).ink(tier_ink(game, tier));
    // TILE_WIDTH includes one gap, so the cells themselves are 150 - 8 = 142 wide.
    return section.cells(TILE_WIDTH - GAP, MOST_COLUMNS).gap(GAP);
}

Paint tile_border(int tier, bool owned)
{
    return owned ? tier_colour(tier) : EMPTY_BORDER;
}

Box& collection_tile(Box& tiles, Paint border, Action open, Where where)
{
    // Themes are compared by address, which needs night() to return the one shared object.
    Colour const fill = &tiles.stage().theme() == &night() ? TILE_FILL : DAY_FILL;
    Frame const frame{.inside = {8, 8, 8, 8}, .fill = fill, .line = border, .line_width = 3, .radius = 12};
    Box& tile = tiles.column(frame, where).gap(4);
    return tile.on_press(std::move(open)).sound(SoundId::tap);
}

void tile_name(Box& tile, Words const& name, bool owned)
{
    tile.text(name, NAME).ink(owned ? Paint{Ink::light} : EMPTY_NAME).centred();
}

Box& star_row(Box& box, int stars, int places, float side, Where where)
{
    Box& row = box.row({}, where).gap(0);
    // With stars = 2 and places = 3, two full stars are followed by an empty one; stars beyond
    // places aren't drawn.
    for (int star = 0; star < places; ++star)
        row.picture({star < stars ? "icon_star" : "icon_star_empty"}, side)
            .art_tint(star < stars ? Colour{} : grey(1, 0.5f)); // dark ones on parchment would count as won
    return row;
}

Colour tier_colour(int tier)
{
    return rgb(rarity_def(artifact_rarity(tier)).color);
}

Paint tier_ink(Game const& game, int tier)
{
    return rarity_ink(game, artifact_rarity(tier));
}
