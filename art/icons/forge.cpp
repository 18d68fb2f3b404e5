// Weapons of every rank above the first. Each rank has a metal of its own; every few ranks the shape grows richer, so
// that the last ones are told from the first without any colour.
#include "icons/pictures.h"

#include <array>
#include <string>

namespace art::icons {

namespace {

// The colours of one rank. METALS holds them in order of rank, counted from 1, so rank 1 takes
// METALS[0].
struct Metal {
    uint32_t blade, line, trim, gem, grip;
};

// clang-format off
constexpr std::array METALS{
    Metal{0xd5e4f4, 0x7a9cc0, 0x5aa0d0, 0x8ad0ff, 0x2e5a86}, // steel
    Metal{0xd8ccf4, 0x8a62c8, 0x9b6fd6, 0xc8a0ff, 0x4a2e7a}, // runes
    Metal{0xfff0c4, 0xc8963a, 0xf0b63c, 0xff7a4a, 0x7a3a20}, // the ancients
    Metal{0xffb4a8, 0xc03a44, 0xe8a83c, 0xff4a5a, 0x5a1a26}, // myths
    Metal{0xb8f8ff, 0x2fa0b0, 0xf4d680, 0x3ae8ff, 0x1c5c6a}, // gods
    Metal{0xa8b8ff, 0x4a5ad0, 0xf4e0a0, 0xfff0a0, 0x20286c}, // stars
    Metal{0xffffff, 0xa8a0cc, 0xe8c878, 0xffe890, 0x5c5484}, // eternity
    Metal{0xffb8ec, 0xc24aa0, 0xffd060, 0xff6ae0, 0x5a1a50}, // the origins
};
// clang-format on

constexpr int GEMS = 2; // from these ranks on
// Where shapes exclude each other, the code asks for the highest rank first. These numbers
// therefore have to keep rising: at rank 6 a guard gets its wings and no longer its horns.
constexpr int HORNS = 3;
constexpr int BARBS = 4;
constexpr int WINGS = 6;
// METALS has eight rows, so only the last rank reaches this; a ninth row would get the stars too.
constexpr int STARS = 8;

// The shine is placed and sized by the radius, so it fits a gem of any size: with r = 5 it lies
// 1.5 to the side and 1.75 up, and measures 1.5 by 1.2.
void gem(Pen& p, double x, double y, double r, Metal const& m)
{
    p.disc(x, y, r).paint(m.gem, 1, .8);
    p.shine(x - r * .3, y - r * .35, r * .3, r * .24);
}

// stars that float around the last rank
void sparks(Pen& p, int rank, double y)
{
    if (rank < STARS)
        return;
    for (auto [x, up, r] : {std::array{-19., -17., 8.}, {19., -26., 6.4}, {20., -3., 5.}})
        p.star(x, y + up, r, .36, 4).paint(0xfff0a8, .4, .6);
}

// Three shapes, one for each span of ranks: plain for 1 and 2, horned for 3 to 5, winged from 6
// on. Both halves are written out, so a change at x needs the same at -x.
void guard(Pen& p, int rank, Metal const& m)
{
    if (rank >= WINGS) {
        p.soft({{-23, -9, true}, {-15, 2}, {0, 6}, {15, 2}, {23, -9, true}, {20, 9}, {9, 14}, {0, 16}, {-9, 14},
                   {-20, 9}})
            .paint(m.trim, .5);
        p.soft({{-19, -1, true}, {-11, 7}, {-16, 8}}).flat(m.line, .5);
        p.soft({{19, -1, true}, {11, 7}, {16, 8}}).flat(m.line, .5);
    } else if (rank >= HORNS) {
        p.soft({{-18, -1, true}, {-11, 6}, {0, 7}, {11, 6}, {18, -1, true}, {15, 12}, {0, 15}, {-15, 12}})
            .paint(m.trim, .4);
    } else {
        p.soft({{-15, 5}, {0, 8}, {15, 5}, {15.5, 11}, {0, 14.5}, {-15.5, 11}}).paint(m.trim);
    }
}

// Shared by sword and dagger, so both blades have to end near y = 5 to 8, where the guard covers
// their foot. The grip comes first and the gem last, as each later part lies over the earlier
// ones.
void hilt(Pen& p, int rank, Metal const& m)
{
    p.limb({0, 12}, {0, 24}, 3.4, 3.4).paint(m.grip);
    guard(p, rank, m);
    p.disc(0, 27.5, rank >= BARBS ? 5.4 : 4.6).paint(m.trim, .4);
    if (rank >= GEMS)
        gem(p, 0, 10.5, rank >= WINGS ? 5 : 3.8, m);
}

// Three small diamonds in a row, each 6 high, so a step below 6 would make them overlap. The
// sword's -3 and 8.5 put them at y = -3, -11.5 and -20, all on its middle line, which runs from 5
// to -23.
void runes(Pen& p, Metal const& m, double from, double step)
{
    for (int i = 0; i < 3; i++) {
        double const y = from - i * step;
        p.poly({{0, y - 3}, {2.4, y}, {0, y + 3}, {-2.4, y}}).flat(m.line);
    }
}

void sword(Pen& p, int rank, Metal const& m)
{
    p.at(1, -1, 1.02, 45, [&] {
        // Half the width of the blade: 6.35 at rank 1 and 8.8 at rank 8. The outlines are built
        // from it, so they broaden together.
        double const w = 6 + rank * .35;
        if (rank >= WINGS)
            p.soft({{-w * .8, 8, true}, {-w * .62, -6}, {-w * 1.3, -21}, {0, -39, true}, {w * 1.3, -21}, {w * .62, -6},
                       {w * .8, 8, true}})
                .paint(m.blade, .9);
        else if (rank >= BARBS)
            p.poly({{-w, 8}, {-w, -3}, {-w - 5, -10}, {-w, -11}, {-w, -23}, {0, -36}, {w, -23}, {w, -11}, {w + 5, -10},
                       {w, -3}, {w, 8}})
                .paint(m.blade, .9);
        else
            p.poly({{-w, 8}, {-w, -22}, {0, -33}, {w, -22}, {w, 8}}).paint(m.blade, .9);
        p.path({{0, 5}, {0, -23}});
        p.stroke(m.line, 1.8);
        if (rank >= GEMS)
            runes(p, m, -3, 8.5);
        // Comes after the blade, so that the guard hides the blade's lower edge.
        hilt(p, rank, m);
        sparks(p, rank, 0);
    });
}

void dagger(Pen& p, int rank, Metal const& m)
{
    p.at(0, 0, 1, 45, [&] {
        if (rank >= BARBS)
            p.soft({{-6, 5, true}, {-10, -5}, {-4, -13}, {-9, -21}, {1, -37, true}, {5, -25}, {10, -15}, {5, -6},
                       {7, 5, true}})
                .paint(m.blade, .9);
        else
            p.soft({{-7, 5, true}, {-8, -12}, {0, -31, true}, {8, -12}, {7, 5, true}}).paint(m.blade, .9);
        if (rank >= GEMS)
            runes(p, m, -3, 7);
        hilt(p, rank, m);
        sparks(p, rank, 0);
    });
}

void axe(Pen& p, int rank, Metal const& m)
{
    p.at(0, 0, 1, 35, [&] {
        p.limb({0, -29}, {0, 31}, 3.8, 3.8).paint(m.grip);
        if (rank >= WINGS)
            p.poly({{-5, -26}, {0, -41}, {5, -26}}).paint(m.trim, .6);
        // A function, because from rank 3 on the same head is drawn a second time, mirrored. Ranks
        // 1 and 2 get a small spike on that side instead. The blade's shape changes at rank 4, for
        // both heads at once.
        auto const head = [&] {
            if (rank >= BARBS)
                p.soft({{3, -22, true}, {12, -21}, {21, -35, true}, {29, -13}, {22, 10, true}, {12, -5}, {3, -4, true}})
                    .paint(m.blade, .9);
            else
                p.soft({{3, -20, true}, {12, -22}, {24, -31, true}, {29, -12}, {24, 8, true}, {12, -2}, {3, -4, true}})
                    .paint(m.blade, .9);
            p.path({{19, -25}, {24, -13}, {19, 2}});
            p.stroke(m.line, 1.8);
        };
        head();
        if (rank >= HORNS)
            p.mirrored(head);
        else
            p.poly({{-3, -19}, {-3, -6}, {-15, -12}}).paint(m.line);
        // This band spans x from -6 to 6 and so covers the inner edges of the heads, which begin
        // at 3. It has to come after them.
        p.box(-6, -22, 12, 20, 3).paint(m.trim, .5);
        if (rank >= GEMS)
            gem(p, 0, -12, 4.2, m);
        p.disc(0, 30, 4.4).paint(m.trim, .4);
        if (rank >= STARS)
            for (double x : {-16., 16.})
                p.star(x, 17, 7, .36, 4).paint(0xfff0a8, .4, .6);
    });
}

void bow(Pen& p, int rank, Metal const& m)
{
    p.at(-2, 0, 1, 0, [&] {
        // The string is drawn twice, first wide and dark, then narrow and bright, which leaves a
        // dark rim. In the other order the dark stroke would hide the bright one. From rank 3 on
        // the string takes the colour of the gem.
        for (auto [colour, width] : {std::pair{0x2a1826u, 4.6}, std::pair{rank >= HORNS ? m.gem : 0xf4ead4u, 2.2}}) {
            p.path({{-20, -27}, {-20, 27}});
            p.stroke(colour, width);
        }
        p.limb({-25, 0}, {22, 0}, 2.2, 2.2).paint(m.trim);
        p.poly({{33, 0}, {18, -8}, {22, 0}, {18, 8}}).paint(m.blade, .8);
        // Draws the ornaments of one half of the bow; up is -1 or 1 and turns the sign of each y.
        // Ranks 4 and 5 get one blade on each half, ranks from 6 on get two.
        auto const half = [&](double up) {
            if (rank >= BARBS) // blades along the back
                p.soft({{-4, up * 25, true}, {12, up * 32, true}, {9, up * 17, true}}).paint(m.trim, .5);
            if (rank >= WINGS)
                p.soft({{5, up * 18, true}, {24, up * 22, true}, {13, up * 8, true}}).paint(m.trim, .5);
        };
        half(-1);
        half(1);
        // Its ends, at y = -28 and 28, reach just past those of the string and cover them, so the
        // bow follows the string.
        p.cord({{-20, -28}, {2, -23}, {13, 0}, {2, 23}, {-20, 28}}, m.blade, 6.4);
        p.cord({{12, -7}, {13, 0}, {12, 7}}, m.grip, 7.4);
        if (rank >= GEMS)
            for (double y : {-27., 27.})
                gem(p, -19, y, 4.4, m);
        if (rank >= STARS)
            for (double y : {-13., 13.})
                p.star(-4, y, 7, .36, 4).paint(0xfff0a8, .4, .6);
    });
}

void staff(Pen& p, int rank, Metal const& m)
{
    p.at(0, 0, 1, 38, [&] {
        p.limb({0, -8}, {0, 32}, 3.6, 3).paint(m.grip);
        // What holds the gem: one hook up to rank 2, two short arms from 3 to 5, and from 6 on two
        // long arms with a wing on each.
        if (rank >= WINGS) {
            p.cord({{-2, -4}, {-19, -10}, {-16, -31}, {-7, -37}}, m.trim, 4.8);
            p.cord({{2, -4}, {19, -10}, {16, -31}, {7, -37}}, m.trim, 4.8);
            for (double side : {-1., 1.})
                p.soft({{side * 17, -22, true}, {side * 29, -33, true}, {side * 20, -11, true}}).paint(m.trim, .5);
        } else if (rank >= HORNS) {
            p.cord({{-2, -5}, {-15, -11}, {-13, -30}}, m.trim, 4.6);
            p.cord({{2, -5}, {15, -11}, {13, -30}}, m.trim, 4.6);
        } else {
            p.cord({{-3, -6}, {-15, -14}, {-11, -29}, {2, -31}}, m.trim, 4.6);
        }
        // Both shapes sit in about the same place, y = -20 and -19, so the shine below fits either
        // of them.
        if (rank >= BARBS)
            p.poly({{0, -35}, {9, -20}, {0, -5}, {-9, -20}}).paint(m.gem, 1);
        else
            p.disc(0, -19, 9.4).paint(m.gem, 1);
        p.shine(-3, -23, 2.4, 2);
        p.box(-6, -6, 12, 6, 2).paint(m.trim, .4);
        if (rank >= GEMS)
            p.box(-4.6, 13, 9.2, 5, 2).paint(m.trim, .4);
        if (rank >= STARS)
            for (double x : {-15., 15.})
                p.star(x, 10, 7, .36, 4).paint(0xfff0a8, .4, .6);
    });
}

} // namespace

// Gives the drawings of each weapon at each rank. The list is made at the first call and kept
// until the program ends, so callers may hold on to the reference.
std::vector<NamedDrawing> const& forged_weapons()
{
    static const std::vector<NamedDrawing> all = [] {
        struct Kind {
            char const* name;
            // Each weapon's function has to keep this signature to stand in the table below.
            void (*draw)(Pen&, int, Metal const&);
        };
        std::vector<NamedDrawing> list;
        // Five kinds times eight metals make forty entries, from "gear/sword_1" to
        // "gear/dagger_8". Each drawing runs long after these loops have ended, so it keeps its
        // own copies of kind and rank. Only the first entry names its type, and the others are
        // read as the same.
        for (Kind const kind : {Kind{"sword", sword}, {"axe", axe}, {"bow", bow}, {"staff", staff}, {"dagger", dagger}})
            for (int rank = 1; rank <= static_cast<int>(METALS.size()); rank++)
                list.push_back({std::string("gear/") + kind.name + "_" + std::to_string(rank),
                    [kind, rank](Pen& p) { kind.draw(p, rank, METALS[rank - 1]); }});
        return list;
    }();
    return all;
}

} // namespace art::icons
