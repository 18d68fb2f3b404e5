/*
 * Checks how paintings are laid over an arena, where their floor lets figures stand, and how
 * figures are spread over it. The path is the one a fight takes: painting_tiles places the
 * pictures, Ground turns a Slot into a point and a scale, and Spots moves that point aside when
 * somebody is already there. Spots remembers whom it has placed, so the order of take calls
 * decides who gets the wanted point. The last test draws a backdrop and counts its quads.
 */
#include "battle/backdrop.h"
#include "battle/slots.h"
#include "battle/spots.h"
#include "tests/base/test_folder.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

constexpr Size PAINTING{720, 480};
constexpr Size WIDE{1152, 480};
constexpr Rect PHONE{8, 130, 704, 736};

// The same arena goes into the tiles and the ground, as the floor is read from where the tiles
// lie.
Ground ground(std::string const& zone, Rect const& arena, Size wide = WIDE)
{
    return {arena, painting_tiles(zone, arena, PAINTING, wide)};
}

} // namespace

TEST(Ground, one_painting_covers_the_arena_and_keeps_its_lower_edge)
{
    struct Case {
        Rect arena;
        Size wide_painting;
        std::size_t tiles;
        char const* key;
        Rect first;
    };
    // In the first row the painting keeps its size and is centred: (360 - 720) / 2 = -180. In the
    // second it grows by 1152 / 720 = 1.6 to a height of 768, and keeping the lower edge at 500
    // puts its top at -268. Eight units more and the wide painting takes over, or, without one, a
    // row of three: the middle copy starts at (1160 - 1152) / 2 = 4 and the first at 4 - 1152 =
    // -1148.
    Case const cases[] = {
        {{0, 0, 360, 480}, WIDE, 1, "meadow", {-180, 0, 720, 480}},      // upright: cut on both sides
        {{10, 20, 1152, 480}, WIDE, 1, "meadow", {10, -268, 1152, 768}}, // 1.6 times as wide: cut above
        {{0, 0, 1160, 480}, WIDE, 1, "meadow_desktop", {0, -3.333f, 1160, 483.333f}},
        {{0, 0, 1160, 480}, {}, 3, "meadow", {-1148, -288, 1152, 768}}, // a row, the first one left of the arena
        {{0, 0, 0, 480}, WIDE, 0, "", {}},
    };
    for (Case const& row : cases) {
        auto const tiles = painting_tiles("meadow", row.arena, PAINTING, row.wide_painting);
        ASSERT_EQ(tiles.size(), row.tiles) << row.arena.width;
        // An arena without width has no tiles, so there is no first one to compare.
        if (tiles.empty())
            continue;
        EXPECT_EQ(tiles[0].key, row.key) << row.arena.width;
        EXPECT_NEAR(tiles[0].rect.x, row.first.x, 0.01f) << row.arena.width;
        EXPECT_NEAR(tiles[0].rect.y, row.first.y, 0.01f) << row.arena.width;
        EXPECT_NEAR(tiles[0].rect.width, row.first.width, 0.01f) << row.arena.width;
        EXPECT_NEAR(tiles[0].rect.height, row.first.height, 0.01f) << row.arena.width;
    }
}

TEST(Ground, every_other_copy_is_mirrored_with_its_floor)
{
    Ground const row = ground("ruins", {0, 0, 2400, 480}, {});
    ASSERT_EQ(row.tiles().size(), 3u);
    EXPECT_TRUE(row.tiles()[0].flip && !row.tiles()[1].flip && row.tiles()[2].flip);
    // The seam is where the first copy meets the middle one. Neighbours mirror each other there,
    // so the floor has to begin at the same height 200 to either side.
    float const seam = row.tiles()[1].rect.x;
    EXPECT_NEAR(row.far_edge(seam - 200), row.far_edge(seam + 200), 0.01f);
    Rect const& stone = row.blocked().front(); // on the left in the painting, on the right in the copy
    EXPECT_NEAR(stone.right(), row.tiles()[0].rect.right(), 0.01f);
}

TEST(Ground, every_painting_has_a_floor_on_which_figures_have_room)
{
    int rows = 0;
    for (std::string const zone : {"raid",      "trial",     "abyss",     "castle", "cave",  "crystal", "desert",
                                   "dungeon_1", "dungeon_2", "dungeon_3", "forest", "forge", "glacier", "heavens",
                                   "jungle",    "meadow",    "ruins",     "swamp",  "void",  "volcano"})
        for (Rect const& arena : {PHONE, Rect{0, 0, 1500, 620}, Rect{0, 0, 704, 300}}) {
            Ground const floor = ground(zone, arena);
            ASSERT_TRUE(floor.tiles()[0].floor) << zone;
            Spots spots{floor};
            // Six figures in turn share one Spots, so the later ones are pushed aside and must
            // still land on the floor.
            for (int i = 0; i < 6; ++i) {
                Slot const slot = back_slot(i);
                Point const feet = spots.take(floor.spot(slot), {arena.x + 60, arena.right() - 60});
                EXPECT_TRUE(floor.on_floor(feet, 24)) << zone << " " << arena.width << " " << i;
            }
            ++rows;
        }
    // 20 paintings in 3 arenas; the count proves that no row was skipped.
    EXPECT_EQ(rows, 60);
}

TEST(Ground, far_figures_are_smaller_and_all_of_them_in_a_low_arena)
{
    Ground const plain{{0, 0, 700, 500}, {}}; // without a painting the floor begins at a share of the height
    EXPECT_FLOAT_EQ(plain.spot({0.5f, 0.32f}).y, 160);
    // The near end is not a plain share of the height: 0.9 * 500 would be 450.
    EXPECT_FLOAT_EQ(plain.spot({0.5f, 0.9f}).y, 456);
    EXPECT_FLOAT_EQ(plain.scale({350, 160}), 0.72f);
    EXPECT_FLOAT_EQ(plain.scale({350, 456}), 1);
    // The fit depends on the height: 0.78 at 300, 1 at 475 and 1.15 at 755.
    EXPECT_FLOAT_EQ((Ground{{0, 0, 700, 300}, {}}.fit()), 0.78f);
    EXPECT_FLOAT_EQ((Ground{{0, 0, 704, 475}, {}}.fit()), 1);
    EXPECT_FLOAT_EQ((Ground{{0, 0, 704, 755}, {}}.fit()), 1.15f); // there is room one behind another
    EXPECT_FLOAT_EQ((Ground{{0, 0, 2000, 500}, {}}.band().x), 400);
    EXPECT_FLOAT_EQ((Ground{{0, 0, 1500, 270}, {}}.band().x), 300); // so they need no less width
}

TEST(Spots, who_comes_later_stands_beside)
{
    Ground const plain{{0, 0, 700, 500}, {}};
    Spots spots{plain};
    Point const wanted{300, 300};
    Lane const lane{60, 400};
    Point const first = spots.take(wanted, lane);
    EXPECT_EQ(first.x, 300);
    EXPECT_EQ(first.y, 300);
    // The second figure goes 84 to the left and 48 further back, not merely sideways.
    Point const second = spots.take(wanted, lane); // aside, so that he is seen
    EXPECT_EQ(second.x, 216);
    EXPECT_EQ(second.y, 252);
    // Fills the lane. When nothing is free, take returns the wanted point itself instead of
    // failing, so a crowd overlaps but stays in the arena.
    for (int i = 0; i < 100; ++i)
        spots.take(wanted, lane);
    Point const crowded = spots.take(wanted, lane); // no room is left at all
    EXPECT_EQ(crowded.x, 300);
    EXPECT_EQ(crowded.y, 300);
}

TEST(Spots, names_stay_readable_in_a_low_arena)
{
    // Measured from the feet. With feet between 650 and 1180, plates reach from 558 to 1248, which
    // is room for four of 160 side by side; the fifth has to stand at another height.
    constexpr Rect LONG_NAME{-92, -7, 160, 47};
    Ground const low{{0, 0, 1250, 200}, {}};
    Spots spots{low};
    std::vector<Rect> plates;
    for (int i = 0; i < 5; ++i) {
        Point const feet = spots.take(low.spot({0.75f, 0.8f}), {650, 1180}, {.plate = LONG_NAME});
        Rect const plate{feet.x + LONG_NAME.x, feet.y + LONG_NAME.y, LONG_NAME.width, LONG_NAME.height};
        for (Rect const& other : plates)
            EXPECT_FALSE(overlap(plate, other)) << i;
        plates.push_back(plate);
    }
}

TEST(Spots, wings_are_not_cut_and_enemies_hide_each_other_before_a_hero)
{
    constexpr Rect NAME{-38, 1, 76, 33};
    // The reach is how far the wings go to one side of the feet; the body is the smaller box that
    // may hide what is behind it. Both are given at full size and shrink with the distance.
    Stander const angel{.reach = 202, .body = {287, 287}, .plate = {-70, 1, 140, 51}, .is_hero = false};
    Stander const imp{.reach = 60, .body = {97, 97}, .plate = {-52, 1, 104, 31}, .is_hero = false};
    for (float const height : {475.0f, 755.0f}) { // of arenas on phones
        Ground const floor{{0, 0, 704, height}, {}};
        Spots spots{floor};
        // The hero is placed first, so that the enemies have a name to keep clear of.
        Point const hero = spots.take(floor.spot({0.54f, 0.42f}), {60, 436}, {.plate = NAME});
        Rect const name{hero.x + NAME.x, hero.y + NAME.y, NAME.width, NAME.height};
        std::vector<Slot> taken;
        for (Stander const& enemy : {angel, imp, imp, imp, imp}) {
            // The first enemy gets the boss's slot, and each later one is chosen with all earlier
            // slots in taken.
            taken.push_back(taken.empty() ? BOSS_SLOT : enemy_slot(true, taken));
            Point const feet = spots.take(floor.spot(taken.back()), {394, 640}, enemy);
            // The scale comes from the final feet, as take may have moved them nearer or further
            // away.
            float const scale = floor.scale(feet);
            Size const body{enemy.body.width * scale, enemy.body.height * scale};
            EXPECT_LE(feet.x + enemy.reach * scale, 704) << height << " " << taken.size();
            // The body is centred on the feet and rises from them. Enemies are not compared with
            // each other, because they may overlap.
            EXPECT_FALSE(overlap({feet.x - body.width / 2, feet.y - body.height, body.width, body.height}, name))
                << height << " " << taken.size();
        }
    }
}

TEST(Slots, the_first_free_one_then_the_one_with_the_fewest)
{
    std::vector<Slot> taken;
    for (int i = 0; i < 6; ++i)
        taken.push_back(enemy_slot(false, taken));
    EXPECT_EQ(enemy_slot(false, taken), taken[0]); // all taken once
    taken.push_back(taken[0]);
    EXPECT_EQ(enemy_slot(false, taken), taken[1]);
    // Frees the fourth slot, which must be offered before any slot is shared. With true as the
    // first argument the same list gives a different slot.
    taken.erase(taken.begin() + 3);
    EXPECT_EQ(enemy_slot(false, taken), (Slot{0.7f, 0.46f}));
    EXPECT_EQ(enemy_slot(true, taken), (Slot{0.94f, 0.76f}));
}

TEST(Backdrop, stays_until_the_next_painting_is_there)
{
    TestFolder const art;
    std::string const folder = art.path() + "/assets/backgrounds";
    std::filesystem::create_directories(folder);
    // Two by two pixels of four bytes each make the 16 bytes.
    ASSERT_TRUE(write_png(folder + "/forest.png", {2, 2, std::vector<std::uint8_t>(16, 255)}));
    Fonts fonts;
    Pictures pictures{art.path()};
    Theme const theme;
    Canvas canvas{fonts, pictures};
    Art shown;
    // All calls share shown, which remembers the last painting, so their order is part of the
    // test. Only the forest has a file: the raid first gets the hills, and after the forest it
    // keeps that painting.
    auto const quads = [&](std::string const& zone, Rect const& arena) {
        canvas.begin({720, 1280}, 1, theme);
        draw_backdrop(canvas, ground(zone, arena), shown);
        canvas.finish();
        return canvas.corners.size() / 4;
    };
    std::size_t const hills = quads("raid", PHONE);
    std::size_t const painting = quads("forest", PHONE);
    EXPECT_GT(hills, painting);
    EXPECT_EQ(quads("raid", PHONE), painting);
    constexpr Rect TURNED{8, 60, 1400, 400};
    EXPECT_EQ(quads("forest", TURNED), painting) << "turned for the first time";
    // A painting kept from the upright arena must be laid out anew, so the outermost corners have
    // to cover the turned one.
    auto const [left, right] = std::minmax_element(
        canvas.corners.begin(), canvas.corners.end(), [](auto const& a, auto const& b) { return a.x < b.x; });
    EXPECT_LE(left->x, TURNED.x);
    EXPECT_GE(right->x, TURNED.right());
}
