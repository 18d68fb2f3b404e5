// How a totem stands there: as it was painted, else a carved post.
#include "battle/looks.h"
#include "stage/motion.h"

namespace {

constexpr Paint OUTLINE = rgb(0x1d1410);
constexpr float WANING = 3; // seconds before it ends it blinks

// The crown has no usable default: draw_totem calls it unchecked, so each post must name one.
struct Post {
    Colour wood;
    Colour trim;
    Size size{14, 46};
    void (*crown)(Canvas&, Effect const&, Point middle, Colour trim) = nullptr;
};

void draw_post(Canvas& canvas, Post const& post)
{
    Size const size = post.size;
    // The origin is the middle of the foot and up is negative, so a post of 46 reaches from -46 to
    // 0.
    Rect const body{-size.width / 2, -size.height, size.width, size.height};
    // Negative insets make the rectangle 2 larger on each side; drawn first, it is left showing as
    // a rim around the body.
    canvas.fill(body.inside({-2, -2, -2, -2}), canvas.ink(OUTLINE));
    canvas.fill(body, post.wood);
    for (float const at : {0.3f, 0.62f})
        canvas.fill({body.x, -at * size.height - 2, size.width, 3}, post.trim);
    // The right eye gives up its own width of 3 to mirror the left one: on a post 14 wide they
    // begin at -4.2 and 1.2, and so end at -1.2 and 4.2.
    for (float const eye : {-0.3f * size.width, 0.3f * size.width - 3})
        canvas.fill({eye, -0.84f * size.height, 3, 3}, canvas.ink(OUTLINE));
}

void draw_totem(Canvas& canvas, Effect const& totem, Post const& post)
{
    float const ends = totem.fading();
    // Grows from 0.05 to full height in the first quarter of a second; taking the smaller of this
    // and ends lets it sink again as it fades.
    float const grown = std::min(mix(0.05f, 1, curved(Curve::overshoot, std::min(1.0f, totem.age / 0.25f))), ends);
    // from holds the seconds left, as show_totems writes it. At 3 or less the brightness swings
    // between 0.45 and 1, about every 0.63 seconds.
    float const blink = totem.from <= WANING ? 0.45f + 0.55f * std::abs(std::cos(5 * totem.age)) : 1;
    float const breath = 0.5f + 0.5f * std::sin(2.4f * totem.age);
    auto const kept = canvas.keep();
    canvas.state.tint = canvas.state.tint.faded(blink * ends);
    canvas.move(totem.at);
    // Only the height follows the growth, and it stays at 0.05 or more, so the totem rises from
    // the ground at full width.
    canvas.scale({}, totem.size, totem.size * std::max(0.05f, grown));
    {
        // The inner scope ends the flattening before the body is drawn; only the disc is to lie on
        // the ground as an ellipse.
        auto const flat = canvas.keep();
        canvas.scale({0, -2}, 1, 0.35f);
        soft_disc(canvas, {0, -2}, 30 + 4 * breath, canvas.ink(totem.colour).faded(0.5f + 0.25f * breath));
    }
    if (Piece const painted = canvas.pictures.find(totem.art, canvas.theme())) {
        // A picture of 96 pixels is 48 units high and comes out at 62, the HEIGHT from which
        // totems.cpp reckons the top.
        constexpr float SMALLER = 62.0f / 96 * 2; // two pixels are a unit
        Size const size{painted.size.width * SMALLER, painted.size.height * SMALLER};
        canvas.picture(totem.art, {-size.width / 2, -size.height, size.width, size.height});
        return;
    }
    draw_post(canvas, post);
    post.crown(canvas, totem, {0, -post.size.height - 6}, post.trim);
}

void cloud(Canvas& canvas, Effect const& totem, Point middle, Colour)
{
    canvas.disc(middle + Point{-5, -2}, 6, rgb(0x9aa6b2));
    canvas.disc(middle + Point{4, -4}, 7, rgb(0xb8c2cc));
    for (int i = 0; i < 3; ++i) {
        // Drops fall 18 units a second and start over after 10. With offsets of 0, 5 and 10 the
        // outer two fall together and the middle one half a way apart.
        float const fallen = std::fmod(18 * totem.age + 5 * static_cast<float>(i), 10.0f);
        Point const drop = middle + Point{-6 + 6 * static_cast<float>(i), 6 + fallen};
        canvas.fill({drop.x - 1, drop.y, 2, 3}, canvas.ink(totem.colour));
    }
}

void rune(Canvas& canvas, Effect const&, Point top, Colour trim)
{
    canvas.fill({-11, top.y + 3, 22, 4}, rgb(0x5f8f3a)); // moss
    // top is 6 above the post, so this is half its height: for the stone post of 36, top.y is -42
    // and the middle -18. The two lines cross there. The moss is 22 wide to match that post.
    Point const middle{0, (top.y + 6) / 2};
    for (float const side : {-4.0f, 4.0f}) {
        Point const stroke[] = {middle + Point{side, -5}, middle + Point{-side, 5}};
        canvas.line(stroke, 2, trim);
    }
}

void gust(Canvas& canvas, Effect const& totem, Point middle, Colour trim)
{
    float const from = 3 * totem.age;
    // Two arcs of 2.2 radians, half a turn apart, go round once in about 2.1 seconds.
    canvas.arc(middle, 9, from, from + 2.2f, 2, trim);
    canvas.arc(middle, 12, from + WHOLE_TURN / 2, from + WHOLE_TURN / 2 + 2.2f, 2, trim);
    canvas.disc(middle, 4, {});
}

void flame(Canvas& canvas, Effect const& totem, Point middle, Colour trim)
{
    // The tip moves between 0.85 and 1.15 of its reach, while the base stays where it is.
    float const high = 1 + 0.15f * std::sin(11 * totem.age);
    auto const tongue = [&](float wide, float reach, Colour colour) {
        Point const corners[] = {middle + Point{-wide, 4}, middle + Point{0, -reach * high}, middle + Point{wide, 4}};
        canvas.polygon(corners, {&colour, 1});
    };
    tongue(6, 12, trim);
    tongue(3, 6, rgb(0xfff1a8));
}

} // namespace

void looks::rain_totem(Canvas& canvas, Effect const& effect)
{
    draw_totem(canvas, effect, {.wood = rgb(0x3f7fc4), .trim = rgb(0xcfe8ff), .crown = cloud});
}

void looks::stone_totem(Canvas& canvas, Effect const& effect)
{
    draw_totem(canvas, effect, {.wood = rgb(0x8a8f96), .trim = rgb(0xf0a64a), .size = {22, 36}, .crown = rune});
}

void looks::wind_totem(Canvas& canvas, Effect const& effect)
{
    draw_totem(canvas, effect, {.wood = rgb(0xe9eef2), .trim = rgb(0x9fd8e8), .crown = gust});
}

void looks::fire_totem(Canvas& canvas, Effect const& effect)
{
    draw_totem(canvas, effect, {.wood = rgb(0x9c2f22), .trim = rgb(0xffb347), .crown = flame});
}
