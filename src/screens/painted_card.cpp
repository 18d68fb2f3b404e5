#include "screens/painted_card.h"

#include "look/marks.h"
#include "look/ribbon_title.h"
#include "screens/game.h"
#include "stage/legible.h"
#include "words/lists.h"

#include <algorithm>
#include <functional>

namespace {

// Where things stand on a painted card, as shares of its width and height.
struct CardLook {
    Art art{};
    Paint rim{};
    Point socket{};   // the middle of its picture
    float radius = 0; // of the socket, as a share of the width
    Ribbon ribbon{};
    CardText text{};
};
// clang-format off
constexpr CardLook LOOKS[] = {
    {{"card_common", "trial"}, Ink::bronze_card, {0.4951f, 0.199f},  0.2461f, {0.394f, 0.009f},   {0.465f, 0.915f}},
    {{"card_rare", "trial"},   Ink::blue_card,   {0.4979f, 0.2211f}, 0.2344f, {0.41f, 0.0145f},   {0.486f, 0.935f}},
    {{"card_epic", "trial"},   Ink::gold_card,   {0.4951f, 0.2326f}, 0.2188f, {0.4085f, 0.0155f}, {0.48f,  0.915f}},
};
constexpr CardLook UNPAINTED{{}, {}, {0.5f, 0.225f}, 0.2f, {0.43f, 0}, {0.495f, 0.915f}};
// clang-format on

bool cuts_word(std::vector<Fonts::Line> const& lines)
{
    return std::any_of(lines.begin(), lines.end(), std::mem_fn(&Fonts::Line::torn));
}

// In lines that are too long, where more of them would not fit: a label writes each in narrower letters.
std::string in_few_lines(Fonts const& fonts, std::string const& words, TextStyle const& style, float width, int most)
{
    for (float longer = width; longer * Fonts::NARROWEST <= width; ++longer) {
        std::vector<Fonts::Line> const lines = fonts.lines(words, style, longer);
        if (lines.size() > static_cast<std::size_t>(most) || cuts_word(lines))
            continue;
        std::string text;
        for (Fonts::Line const& line : lines)
            append_part(text, line.text, "\n");
        replace_all(text, " ", NO_BREAK_SPACE);
        return text;
    }
    return words;
}

} // namespace

Size card_size(Game const& game, float width)
{
    Size const art = game.stage.pictures().size(LOOKS[0].art);
    return {width, std::round(width * (art.width > 0 ? art.height / art.width : 1.5f))};
}

CardText painted_card(Box& card, Game const& game, PaintedCard const& face, Size size)
{
    CardLook const& painted = LOOKS[static_cast<std::size_t>(std::clamp(face.tier, 0, 2))];
    bool const has_art = static_cast<bool>(game.stage.pictures().find(painted.art, game.stage.theme()));
    CardLook const& look = has_art ? painted : UNPAINTED;
    if (has_art)
        card.add<Backdrop>().cover().show(look.art);
    else
        card.column({.fill = Ink::card_body, .line = painted.rim, .line_width = 4, .radius = 14}).cover();

    float const icon = size.width * look.radius * 2 / 0.92f * 1.04f;
    Point const socket{size.width * look.socket.x, size.height * look.socket.y};
    card.picture(face.icon, icon).at([socket, icon](Size, Rect const& room) {
        return around(Point{room.x, room.y} + socket, icon, icon);
    });
    card.add<RibbonTitle>().show(face.title, look.ribbon, face.title_size);
    return look.text;
}

void fitted_text(
    Box& card, std::string const& words, TextStyle style, float least, Size size, Rect const& shares, Where where)
{
    Rect const part{
        shares.x * size.width, shares.y * size.height, shares.width * size.width, shares.height * size.height};
    Fonts const& fonts = card.stage().fonts();
    least = std::max(least, least_letters(card.stage()));
    style.size = std::max(style.size, least);
    std::vector<Fonts::Line> lines = fonts.lines(words, style, part.width);
    auto const height = [&] { return static_cast<float>(lines.size()) * Fonts::line_height(style.size); };
    while (style.size > least && (height() > part.height || cuts_word(lines))) {
        --style.size;
        lines = fonts.lines(words, style, part.width);
    }
    float const step = Fonts::line_height(style.size);
    int const most = static_cast<int>((part.height + step - style.size) / step); // who wants the rest touches it
    std::string const text = in_few_lines(fonts, words, style, part.width, most);
    card.text(text, style, where).centred().lines(most).at([part](Size, Rect const& room) {
        return around(Point{room.x, room.y} + part.middle(), part.width, part.height);
    });
}
