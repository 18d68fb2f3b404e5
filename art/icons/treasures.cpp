// What grows: heaps of pearls as the shop sells them, and cups for harder and harder deeds.
#include "icons/pictures.h"

namespace art::icons {

namespace {

// Each point is the middle of a pearl, and later points cover earlier ones. The shine is offset
// and sized by the radius, so pearls of every size seem lit from the upper left.
void pearls(Pen& p, std::vector<Point> const& at, double radius)
{
    for (Point const q : at) {
        p.disc(q.x, q.y, radius).paint(0xd8f6fc, 1, .8);
        p.shine(q.x - radius * .34, q.y - radius * .38, radius * .26, radius * .2);
    }
}

// The near half of a shell around x = 0, with y as the height of its rim. s scales the outline and
// the ribs' places, but the ribs stay 2 wide.
void shell(Pen& p, double y, double s, uint32_t colour = 0x4fa8b8)
{
    p.soft({{-29 * s, y, true}, {-24 * s, y + 18 * s}, {0, y + 27 * s}, {24 * s, y + 18 * s}, {29 * s, y, true},
               {14 * s, y + 4 * s}, {0, y + 6 * s}, {-14 * s, y + 4 * s}})
        .paint(colour);
    for (double x : {-15., 0., 15.}) {
        // The ribs draw together downward: with s = 1.1 the right one runs from x = 16.5 to 9.9.
        p.path({{x * s, y + 9 * s}, {x * .6 * s, y + 24 * s}});
        p.stroke(0x2a6f80, 2);
    }
}

// s stretches only the widths, so a fuller purse grows broader while its mouth and bottom keep
// their heights. Pearls that should peep out must be drawn before it.
void purse(Pen& p, uint32_t leather, double s)
{
    p.soft({{-13 * s, -6, true}, {-25 * s, 14}, {-17 * s, 28}, {17 * s, 28}, {25 * s, 14}, {13 * s, -6, true}})
        .paint(leather, .2);
    p.box(-15 * s, -8, 30 * s, 6, 2).paint(0xe8b64a, .4);
}

// The metal colours only the bowl, the edge colours handles and stem, and the foot is the same for
// every cup.
void cup(Pen& p, uint32_t metal, uint32_t edge, bool grand)
{
    if (grand) { // laurel around it
        for (double side : {-1., 1.})
            for (int i = 0; i < 5; i++) {
                // Five leaves a side climb in a bow: the first lies about 22 from the middle at y
                // = 17, the third nearly 30 out, the last 17 out at y = -27. Multiplying by side
                // mirrors both place and tilt.
                double const a = .5 + i * .42, x = side * std::sin(a + .35) * 30, y = 12 - std::cos(a) * -6 - i * 9.;
                p.oval(x, y, 3.4, 7.4, side * (30 - i * 16)).paint(0x6ab04a, .2, .7);
            }
    }
    p.cord({{-16, -19}, {-27, -18}, {-23, -2}, {-10, 2}}, edge, 3.6);
    p.cord({{16, -19}, {27, -18}, {23, -2}, {10, 2}}, edge, 3.6);
    p.limb({0, 2}, {0, 18}, 4.5, 4.5).paint(edge);
    // Comes after handles and stem, because it hides where they join; the foot then covers the
    // lower end of the stem.
    p.soft({{-19, -27, true}, {19, -27, true}, {16, -4}, {0, 9}, {-16, -4}}).paint(metal, .8);
    p.box(-15, 17, 30, 11, 2).paint(0x9a5a34);
    if (grand)
        p.star(0, -13, 9).paint(0xfff4c8, .3, .8);
}

} // namespace

std::vector<NamedDrawing> const& treasures()
{
    // Built once, at the first call; the reference handed out stays good until the program ends.
    static const std::vector<NamedDrawing> all = {
        {"icon_pearls_1",
            [](Pen& p) {
                pearls(p, {{-8, -13}, {9, -12}}, 9);
                purse(p, 0x9a5a8a, .95);
            }},
        {"icon_pearls_2",
            [](Pen& p) {
                pearls(p, {{-9, -22}, {9, -22}, {-17, -12}, {17, -12}, {0, -13}}, 9);
                purse(p, 0x4a6ab0, 1.12);
                // These two come after the purse and so lie in front of it.
                pearls(p, {{-22, 24}, {23, 24}}, 6.4);
            }},
        {"icon_pearls_3",
            [](Pen& p) {
                p.soft({{-27, -8, true}, {-25, -28}, {0, -34}, {25, -28}, {27, -8, true}}).paint(0x8a5230);
                // Between lid and front: the lowest pearls reach down to y = -1.4, and the front,
                // which begins at -5, cuts them off as if they lay inside.
                pearls(p, {{-9, -20}, {9, -20}, {-18, -10}, {18, -10}, {0, -11}}, 8.6);
                p.box(-28, -5, 56, 30, 3).paint(0xa8653a);
                p.box(-21, -5, 7, 30, 1).paint(0xe8b64a, .4, .7);
                p.box(14, -5, 7, 30, 1).paint(0xe8b64a, .4, .7);
                p.box(-6, -7, 12, 14, 2).paint(0xf7d070, .5);
                p.disc(0, 0, 2.4).flat(0x2a1826);
            }},
        {"icon_pearls_4",
            [](Pen& p) {
                // From back to front: the far shell and its ribs, small pearls, the large one,
                // then the near shell over them.
                p.soft({{-30, -2, true}, {-32, -20}, {-20, -33}, {0, -37}, {20, -33}, {32, -20}, {30, -2, true}})
                    .paint(0xe88aa8, .3);
                for (double x : {-17., 0., 17.}) {
                    p.path({{x * .6, -6}, {x * 1.1, -31}});
                    p.stroke(0xa84a70, 2);
                }
                pearls(p, {{-23, -2}, {23, -2}, {-15, -7}, {15, -7}}, 7.4);
                pearls(p, {{0, -11}}, 15);
                shell(p, 0, 1.1);
                pearls(p, {{-29, 24}, {30, 23}, {-20, 28}}, 5.6);
                p.star(17, -27, 7, .34, 4).flat(0xffffff);
            }},
        {"icon_wishes",
            [](Pen& p) {
                p.cord({{-27, -27}, {-12, -15}, {-2, -6}}, 0x8ad8f4, 4.4);
                p.cord({{-11, -31}, {0, -19}, {7, -11}}, 0xbcecff, 4.4);
                p.cord({{-31, -11}, {-19, -3}, {-8, 1}}, 0xbcecff, 4.4);
                // The star covers the trails drawn before it, and the pearl must follow the star
                // or vanish beneath it.
                p.star(9, 7, 22, .5).paint(0xf9c846, .7);
                p.disc(9, 8, 7.4).paint(0xd8f6fc, 1, .8);
            }},
        {"icon_trophy_1", [](Pen& p) { cup(p, 0xd08a54, 0xa8643a, false); }},
        {"icon_trophy_2", [](Pen& p) { cup(p, 0xdfe6f0, 0x98a6bc, false); }},
        {"icon_trophy_4", [](Pen& p) { cup(p, 0xf7bf3a, 0xe0a030, true); }},
    };
    return all;
}

} // namespace art::icons
