/*
 * Sizes and builds cards whose parts stand at shares of a picture. card_for() comes first and
 * finds a shape with room for a text, painted_card() lays frame, icon and title into that shape
 * and returns the part left for words, and fitted_text() writes into such a part. Picture and
 * title are placed by the painted size, without the length added for words, so they stay at the
 * head of a longer card.
 */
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
};
// clang-format off
constexpr CardLook LOOKS[] = {
    {{"card_common", "trial"}, Ink::bronze_card, {0.4951f, 0.199f},  0.2461f, {0.394f, 0.009f},   0.465f, 0.915f},
    {{"card_rare", "trial"},   Ink::blue_card,   {0.4979f, 0.2211f}, 0.2344f, {0.41f, 0.0145f},   0.486f, 0.935f},
    {{"card_epic", "trial"},   Ink::gold_card,   {0.4951f, 0.2326f}, 0.2188f, {0.4085f, 0.0155f}, 0.48f,  0.915f},
};
// Its room is 0.915 - 0.495 = 0.42 of the height, less than on any of the LOOKS. card_for()
// measures with it without knowing the tier, so what fits here fits them all.
constexpr CardLook UNPAINTED{{}, {}, {0.5f, 0.225f}, 0.2f, {0.43f, 0}, 0.495f, 0.915f}; // the least room for words
constexpr Art LOW_ART[] = {{"low_common", "trial"}, {"low_rare", "trial"}, {"low_epic", "trial"}};
constexpr CardLook LOW{{}, {}, {0.5f, 0.168f}, 0.125f, {0.3463f, 0.0107f, 0.84f}, 0.4414f, 0.9314f};
// clang-format on
constexpr float WORDS = 0.84f; // of the width

class CardFront : public With<CardFront> {
public:
    void show(Art const& art) { art_ = art; }

protected:
    void draw(Canvas& canvas) override
    {
        constexpr float HEAD = 0.5f;
        constexpr float FOOT = 0.16f;
        canvas.lengthened(art_, HEAD, FOOT, rect());
    }

private:
    Art art_{};
};

// An estimate from the length of the text in one line: 500 over a width of 210 makes 3 lines.
// Where words break is not considered; FittedText makes up for that with smaller letters.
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
    // Tries ever wider lines, one unit at a time, as far as the label can squeeze them back into
    // the width. The wider the line, the less its letters may be narrowed beforehand, so that both
    // together never go below NARROWEST.
    for (float longer = width; longer * Fonts::NARROWEST <= width; ++longer) {
        std::vector<Fonts::Line> const lines = fonts.lines(words, style, longer, Fonts::NARROWEST * longer / width);
        if (lines.size() > static_cast<std::size_t>(most) || cuts_word(lines))
            continue;
        std::string text;
        for (Fonts::Line const& line : lines)
            append_part(text, line.text, "\n");
        // The breaks found here are the only ones wanted; with ordinary spaces the label could
        // break the lines anew.
        replace_all(text, " ", NO_BREAK_SPACE);
        return text;
    }
    // No width did, so the words go out unchanged and the label breaks them itself.
    return words;
}

// Its letters are measured once: that takes longer than to draw them.
class FittedText : public With<FittedText, Label> {
public:
    void fit(std::string const& words, TextStyle const& style, float least, Rect const& room)
    {
        // What find_size() found holds for these three; its result is kept until one of them
        // changes.
        if (words != asked_ || room != room_ || least != least_)
            find_size(words, style, least, room);
        TextStyle fitting = style;
        fitting.size = size_;
        say(text_, fitting);
        centred().lines(most_);
    }

protected:
    // The words as they were asked for, without the line breaks and special spaces put into text_.
    std::string_view shown_words() const override { return asked_; }

private:
    void find_size(std::string const& words, TextStyle style, float least, Rect const& room)
    {
        constexpr float SLIM = 0.82f; // letters of a long word, before all become smaller
        Fonts const& fonts = stage().fonts();
        style.size = std::max(style.size, least);
        std::vector<Fonts::Line> lines = fonts.lines(words, style, room.width, SLIM);
        // Reads lines and size by reference, so the loop below sees the new height after each
        // step.
        auto const height = [&] { return static_cast<float>(lines.size()) * Fonts::line_height(style.size); };
        // Stops at the least size even if the words are still too high or torn; in_few_lines()
        // then tries to make do with the lines there are.
        while (style.size > least && (height() > room.height || cuts_word(lines))) {
            --style.size;
            lines = fonts.lines(words, style, room.width, SLIM);
        }
        float const step = Fonts::line_height(style.size);
        asked_ = words;
        room_ = room;
        least_ = least;
        size_ = style.size;
        // The last line needs only its letters, not the gap below. With a height of 70, letters of
        // 20 and a step of 25 that gives 75 / 25 = 3 lines, where 70 / 25 would allow just 2.
        most_ = static_cast<int>((room.height + step - style.size) / step);
        text_ = in_few_lines(fonts, words, style, room.width, most_);
    }

    std::string asked_;
    Rect room_{};
    float least_ = 0;
    std::string text_;
    float size_ = 0;
    int most_ = 0;
};

} // namespace

Size card_size(Game const& game, float width, bool low)
{
    // The first tier's picture gives the proportions for all tiers, so cards of one width match.
    // Without its size the height is 1.5 times the width.
    Size const art = game.stage.pictures().size(low ? LOW_ART[0] : LOOKS[0].art);
    return {width, std::round(width * (art.width > 0 ? art.height / art.width : 1.5f))};
}

CardShape card_for(Game const& game, float width, LongText const& text, bool low)
{
    CardLook const& look = low ? LOW : UNPAINTED;
    Size size = card_size(game, width, low);
    float const room = (look.end - look.top) * size.height;
    // Cards only grow. At a width of 300 without pictures the height is 450 and the room 189, so a
    // text 230 high adds 41.
    size.height += std::max(0.0f, std::ceil(height_of(text, WORDS * width) - room));
    return {size, low};
}

Rect painted_card(Box& card, Game const& game, PaintedCard const& face, CardShape const& shape)
{
    // Tiers outside 0 to 2 take the nearest one, as the tables have three entries.
    auto const tier = static_cast<std::size_t>(std::clamp(face.tier, 0, 2));
    Art const art = shape.low ? LOW_ART[tier] : LOOKS[tier].art;
    bool const has_art = static_cast<bool>(game.stage.pictures().find(art, game.stage.theme()));
    if (has_art)
        card.add<CardFront>().cover().show(art);
    else
        card.column({.fill = Ink::card_body, .line = LOOKS[tier].rim, .line_width = 4, .radius = 14}).cover();
    CardLook const& look = shape.low ? LOW : has_art ? LOOKS[tier] : UNPAINTED;

    Size const painted = card_size(game, shape.size.width, shape.low);
    // About 13 % wider than the socket, whose edge it thereby covers.
    float const icon = painted.width * look.radius * 2 / 0.92f * 1.04f;
    Point const socket{painted.width * look.socket.x, painted.height * look.socket.y};
    card.picture(face.icon, icon).at([socket, icon](Size, Rect const& room) {
        return around(Point{room.x, room.y} + socket, icon, icon);
    });
    RibbonTitle& title = card.add<RibbonTitle>();
    title.show(face.title, look.ribbon, face.title_size);
    title.at([painted](Size, Rect const& room) { return Rect{room.x, room.y, painted.width, painted.height}; });
    float const longer = shape.size.height - painted.height;
    // Counted from the card's own corner; fitted_text() adds where the card stands. All the added
    // length goes to the words: at a width of 300 they get 252, with 24 on either side.
    return {
        (1 - WORDS) / 2 * painted.width, look.top * painted.height, WORDS * painted.width,
        (look.end - look.top) * painted.height + longer};
}

void fitted_text(
    Box& card, std::string const& words, TextStyle const& style, float least, Rect const& part, Where where)
{
    FittedText& text = card.add<FittedText>(where);
    // The stage's own least size for letters wins over a smaller one that the caller allows.
    text.fit(words, style, std::max(least, least_letters(card.stage())), part);
    text.at([part](Size, Rect const& room) {
        return around(Point{room.x, room.y} + part.middle(), part.width, part.height);
    });
}
