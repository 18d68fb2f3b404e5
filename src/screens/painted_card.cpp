#include "screens/painted_card.h"

#include "look/marks.h"
#include "look/ribbon_title.h"
#include "screens/game.h"
#include "stage/label.h"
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
    float top = 0; // of its words
    float end = 1;
    float side = 0.1f; // beside them
};
// clang-format off
constexpr CardLook LOOKS[] = {
    {{"card_common", "trial"}, Ink::bronze_card, {0.4951f, 0.199f},  0.2461f, {0.394f, 0.009f},   0.465f, 0.915f},
    {{"card_rare", "trial"},   Ink::blue_card,   {0.4979f, 0.2211f}, 0.2344f, {0.41f, 0.0145f},   0.486f, 0.935f},
    {{"card_epic", "trial"},   Ink::gold_card,   {0.4951f, 0.2326f}, 0.2188f, {0.4085f, 0.0155f}, 0.48f,  0.915f},
};
constexpr CardLook UNPAINTED{{}, {}, {0.5f, 0.225f}, 0.2f, {0.43f, 0}, 0.495f, 0.915f};
// clang-format on

// Of a wordy card only the width is given: its head and its foot are shares of that, and between them it is as high
// as it has to be.
constexpr Art WORDY[] = {{"wordy_common", "trial"}, {"wordy_rare", "trial"}, {"wordy_epic", "trial"}};
constexpr float WORDY_CUT = 120; // half of the picture's width
constexpr float WORDY_HEAD = 0.515f;
constexpr float WORDY_FOOT = 0.08f;
constexpr float WORDY_SIDE = 0.08f;

CardLook wordy_look(std::size_t tier, Size size)
{
    float const flat = size.width / size.height;
    return {
        .art = WORDY[tier],
        .socket = {0.5f, 0.196f * flat},
        .radius = 0.125f,
        .ribbon = {0.404f * flat, 0.0125f * flat, 0.84f},
        .top = WORDY_HEAD * flat,
        .end = 1 - WORDY_FOOT * flat,
        .side = WORDY_SIDE};
}

float height_of(LongText const& text, float width)
{
    return std::ceil(text.length / width) * Fonts::line_height(text.letters);
}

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

// Its letters are measured once: that takes longer than to draw them.
class FittedText : public With<FittedText, Label> {
public:
    void fit(std::string const& words, TextStyle const& style, float least, Size room)
    {
        if (words != asked_ || room.width != room_.width || room.height != room_.height || least != least_)
            find_size(words, style, least, room);
        TextStyle fitting = style;
        fitting.size = size_;
        say(text_, fitting);
        centred().lines(most_);
    }

protected:
    std::string_view shown_words() const override { return asked_; }

private:
    void find_size(std::string const& words, TextStyle style, float least, Size room)
    {
        Fonts const& fonts = stage().fonts();
        style.size = std::max(style.size, least);
        std::vector<Fonts::Line> lines = fonts.lines(words, style, room.width);
        auto const height = [&] { return static_cast<float>(lines.size()) * Fonts::line_height(style.size); };
        while (style.size > least && (height() > room.height || cuts_word(lines))) {
            --style.size;
            lines = fonts.lines(words, style, room.width);
        }
        float const step = Fonts::line_height(style.size);
        asked_ = words;
        room_ = room;
        least_ = least;
        size_ = style.size;
        most_ = static_cast<int>((room.height + step - style.size) / step);
        text_ = in_few_lines(fonts, words, style, room.width, most_);
    }

    std::string asked_;
    Size room_{};
    float least_ = 0;
    std::string text_;
    float size_ = 0;
    int most_ = 0;
};

} // namespace

Size card_size(Game const& game, float width)
{
    Size const art = game.stage.pictures().size(LOOKS[0].art);
    return {width, std::round(width * (art.width > 0 ? art.height / art.width : 1.5f))};
}

bool has_room(Size painted, LongText const& text)
{
    CardLook const& fullest = LOOKS[2]; // it leaves the least room
    return height_of(text, painted.width * (1 - 2 * fullest.side)) <= painted.height * (fullest.end - fullest.top);
}

CardShape wordy_card(float width, LongText const& text)
{
    float const words = height_of(text, width * (1 - 2 * WORDY_SIDE));
    return {{width, std::round(width * (WORDY_HEAD + WORDY_FOOT) + words)}, true};
}

Rect painted_card(Box& card, Game const& game, PaintedCard const& face, CardShape const& shape)
{
    auto const tier = static_cast<std::size_t>(std::clamp(face.tier, 0, 2));
    Size const size = shape.size;
    CardLook look = shape.wordy ? wordy_look(tier, size) : LOOKS[tier];
    bool const has_art = static_cast<bool>(game.stage.pictures().find(look.art, game.stage.theme()));
    if (!has_art)
        card.column({.fill = Ink::card_body, .line = LOOKS[tier].rim, .line_width = 4, .radius = 14}).cover();
    else if (shape.wordy)
        card.column({.art = look.art, .cut = WORDY_CUT}).cover();
    else
        card.add<Backdrop>().cover().show(look.art);
    if (!has_art && !shape.wordy)
        look = UNPAINTED;

    float const icon = size.width * look.radius * 2 / 0.92f * 1.04f;
    Point const socket{size.width * look.socket.x, size.height * look.socket.y};
    card.picture(face.icon, icon).at([socket, icon](Size, Rect const& room) {
        return around(Point{room.x, room.y} + socket, icon, icon);
    });
    card.add<RibbonTitle>().show(face.title, look.ribbon, face.title_size);
    return {
        look.side * size.width, look.top * size.height, (1 - 2 * look.side) * size.width,
        (look.end - look.top) * size.height};
}

void fitted_text(
    Box& card, std::string const& words, TextStyle const& style, float least, Rect const& part, Where where)
{
    FittedText& text = card.add<FittedText>(where);
    text.fit(words, style, std::max(least, least_letters(card.stage())), {part.width, part.height});
    text.at([part](Size, Rect const& room) {
        return around(Point{room.x, room.y} + part.middle(), part.width, part.height);
    });
}
