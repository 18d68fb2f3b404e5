/*
 * Edits a string that belongs to the caller. `show` keeps a pointer to it and has to come first;
 * the caret and the anchor of the selection are byte offsets into it. Keys and text change it
 * through `insert` and `erase`, which leave both at one place. For pointing and drawing, `written`
 * lays the lines out afresh, and `point_of` and `place_at` translate between offsets and the
 * screen.
 */
#include "stage/field.h"

#include "base/pictographs.h"
#include "base/utf8.h"
#include "stage/stage.h"

namespace {

constexpr Colour SELECTED{0.4f, 0.6f, 0.95f, 0.45f};
constexpr Edges PAPER{14, 12, 14, 12};

std::size_t begin_of(Fonts::Line const& line, std::string_view all)
{
    // Works only for a line whose text is a view into `all`, not a copy.
    return static_cast<std::size_t>(line.text.data() - all.data());
}

} // namespace

Field& Field::show(std::string& words, Words const& hint, TextStyle const& style, int most)
{
    bool const comes_back = was_blank_ && caret_ == 0; // nobody has written here: somebody else fills it
    if (words_ != &words || is_new() || comes_back)
        caret_ = anchor_ = words.size();
    words_ = &words;
    was_blank_ = words.empty();
    // The owner may have shortened the string since the last time.
    stay_within();
    hint_ = hint;
    style_ = style;
    style_.wraps = lines_ > 1;
    most_ = most;
    return *this;
}

Field& Field::lines(int count)
{
    lines_ = count;
    style_.wraps = count > 1;
    return *this;
}

Field& Field::on_enter(Action action)
{
    enter_ = std::move(action);
    return *this;
}

void Field::reset()
{
    // `show` takes the wrapping from here, so `lines` must be called again after each reset.
    lines_ = 1;
    enter_ = {};
}

float Field::content_height(float) const
{
    // Follows the wished lines, not the text: what is longer slips inside.
    return static_cast<float>(lines_) * Fonts::line_height(style_.size) + PAPER.down();
}

// --- Writing ---

void Field::stay_within()
{
    caret_ = std::min(caret_, words_->size());
    anchor_ = std::min(anchor_, words_->size());
}

void Field::insert(std::string_view text)
{
    stay_within();
    erase(first(), last());
    // Counted in characters and after the selection is gone: of at most 10, with 8 there and 3
    // selected, 5 may come.
    int room = most_ - count_characters(*words_);
    for (std::size_t at = 0; at < text.size() && room > 0;) {
        std::size_t const from = at;
        char32_t const code = next_character(text, at);
        bool const breaks = code == '\n' && lines_ > 1;
        bool const unseen = is_pictograph(code) && !stage().fonts().picture(code); // no font has them
        // What is dropped takes no room. Tabs go as well, and line breaks where there is a single
        // line.
        if ((code < ' ' && !breaks) || code == REPLACEMENT_CHARACTER || unseen)
            continue;
        words_->insert(caret_, text.substr(from, at - from));
        caret_ += at - from;
        --room;
    }
    anchor_ = caret_;
}

void Field::erase(std::size_t from, std::size_t to)
{
    // Needs `from` no greater than `to`, or the length would wrap around.
    words_->erase(from, to - from);
    caret_ = anchor_ = from;
}

std::size_t Field::beside(Key key) const
{
    std::size_t after = caret_;
    if (after < words_->size())
        next_character(*words_, after);
    float const line = Fonts::line_height(style_.size);
    switch (key) {
    case Key::left: return character_before(*words_, caret_);
    case Key::right: return after;
    // The caret's point is the top of its line, so half a line up is the middle of the line above,
    // and one and a half down the middle of the one below.
    case Key::up: return place_at(point_of(written(), caret_) + Point{0, -line / 2});
    case Key::down: return place_at(point_of(written(), caret_) + Point{0, line * 1.5f});
    case Key::home: return 0;
    default: return words_->size();
    }
}

bool Field::type(Key key, Held held)
{
    stay_within();
    bool const some = first() != last();
    switch (key) {
    case Key::left:
    case Key::right:
    case Key::up:
    case Key::down:
    case Key::home:
    case Key::end:
        caret_ = beside(key);
        anchor_ = held.shift ? anchor_ : caret_;
        return true;
    // Without a selection `last()` is the caret, so this takes the character before it.
    case Key::backspace: erase(some ? first() : beside(Key::left), last()); return true;
    case Key::erase: erase(first(), some ? last() : beside(Key::right)); return true;
    case Key::select_all:
        anchor_ = 0;
        caret_ = words_->size();
        return true;
    case Key::cut:
    case Key::copy:
        // Cut keeps the words when copying is refused, or they would be lost.
        if (some && stage().device().copy(words_->substr(first(), last() - first())) && key == Key::cut)
            erase(first(), last());
        return true;
    case Key::paste: insert(stage().device().copied()); return true;
    case Key::enter:
        // A copy is called, so that the action may replace or reset `enter_` while it runs.
        if (enter_)
            Action{enter_}();
        else if (lines_ > 1)
            insert("\n");
        return true;
    case Key::escape:
    case Key::back: return false;
    default: return true; // a letter that arrives as text
    }
}

bool Field::wants(Finger const& finger) const
{
    // Short or steep drags are left alone: 8 across and 5 down is taken, 5 across is not.
    return std::abs(finger.way().x) > std::max(6.0f, std::abs(finger.way().y));
}

// --- Where things stand ---

Field::Written Field::written() const
{
    // `slip` starts at zero, so `point_of` tells where the caret would stand unmoved; whatever it
    // exceeds the paper by, to the right or below, becomes the slip.
    Written now{stage().fonts().lines(*words_, style_, rect().inside(PAPER).width), rect().inside(PAPER), {}};
    Point const caret = point_of(now, caret_);
    float const step = Fonts::line_height(style_.size);
    now.slip = {std::max(0.0f, caret.x - now.paper.right()), std::max(0.0f, caret.y + step - now.paper.bottom())};
    return now;
}

Point Field::point_of(Written const& now, std::size_t place) const
{
    std::size_t line = 0;
    while (line + 1 < now.lines.size() && begin_of(now.lines[line + 1], *words_) <= place)
        ++line;
    std::size_t const begin = begin_of(now.lines[line], *words_);
    float const x = stage().fonts().width(std::string_view{*words_}.substr(begin, place - begin), style_);
    float const y = Fonts::line_height(style_.size) * static_cast<float>(line);
    return Point{now.paper.x + x, now.paper.y + y} - now.slip;
}

std::size_t Field::place_at(Point point) const
{
    Written const now = written();
    Point const at = point + now.slip - Point{now.paper.x, now.paper.y};
    // Above the first or below the last line, the nearest one is taken.
    float const down =
        std::clamp(at.y / Fonts::line_height(style_.size), 0.0f, static_cast<float>(now.lines.size()) - 1);
    std::string_view const line = now.lines[static_cast<std::size_t>(down)].text;
    float x = 0;
    for (std::size_t next = 0; next < line.size();) {
        std::size_t const here = next;
        float const step = stage().fonts().advance(style_.face, next_character(line, next)) * style_.size;
        // The left half of a letter means before it, the right half behind: with widths of 10, x =
        // 14 gives place 1 and x = 16 place 2.
        if (at.x < x + step / 2)
            return begin_of({line, 0}, *words_) + here;
        x += step;
    }
    return begin_of({line, 0}, *words_) + line.size();
}

// --- Drawing ---

void Field::draw_selection(Canvas& canvas, Written const& now) const
{
    float const high = Fonts::line_height(style_.size);
    for (Fonts::Line const& line : now.lines) {
        std::size_t const begin = begin_of(line, *words_);
        std::size_t const from = std::max(first(), begin);
        std::size_t const to = std::min(last(), begin + line.text.size());
        if (from >= to)
            continue;
        Point const left = point_of(now, from);
        float const wide = canvas.fonts.width(std::string_view{*words_}.substr(from, to - from), style_);
        canvas.fill({left.x, left.y, wide, high}, SELECTED, 3);
    }
}

void Field::draw(Canvas& canvas)
{
    bool const writes = stage().focus() == this;
    canvas.fill(rect(), canvas.theme().paper, 10);
    canvas.outline(rect(), canvas.theme().filled.faded(writes ? 1.0f : 0.4f), 2, 10);

    auto const kept = canvas.keep();
    // Slipped lines reach beyond the paper and would run over the frame.
    canvas.clip(rect().inside({4, 4, 4, 4}));
    Written const now = written();
    Colour const ink = canvas.ink(style_.ink);
    if (writes)
        draw_selection(canvas, now);
    bool const blank = words_->empty();
    // Moves the hint aside, so that the caret at the start does not cover it.
    float const beside_caret = blank ? 4 : 0;
    std::vector<Fonts::Line> const hint = canvas.fonts.lines(hint_.str(), style_, now.paper.width - beside_caret);
    Point at = Point{now.paper.x + beside_caret, now.paper.y + Fonts::ascent(style_.size)} - now.slip;
    for (Fonts::Line const& line : blank ? hint : now.lines) {
        canvas.text(line.text, at, style_, ink.faded(blank ? 0.62f : 1));
        at.y += Fonts::line_height(style_.size);
    }
    if (writes) {
        Point const caret = point_of(now, caret_);
        canvas.fill(
            {caret.x, caret.y + 2, 2, Fonts::line_height(style_.size) - 4}, ink.faded(1 - 0.7f * stage().beat(0.6f)));
    }
}
