// A written line, or several.
#pragma once

#include "stage/box.h"

// The words it writes into belong to somebody who outlives it. Pages read them there: they run after each key.
class Field : public With<Field> {
public:
    Field& show(std::string& words, Words const& hint, TextStyle const& style, int most); // in characters
    Field& lines(int count);                                                              // one, if nothing is said
    Field& on_enter(Action action);
    void insert(std::string_view text); // instead of what is selected

protected:
    Widths content_widths() const override { return {120, 240}; }
    float content_height(float) const override;
    void draw(Canvas& canvas) override;
    void reset() override;
    bool touchable() const override { return true; }
    void touched(Finger const& finger) override { caret_ = anchor_ = place_at(finger.at); }
    bool wants(Finger const& finger) const override;
    void drag(Finger const& finger) override { caret_ = place_at(finger.at); }
    void drop(Finger const&) override {}
    bool takes_text() const override { return true; }
    void type(std::string_view text) override { insert(text); }
    bool type(Key key, Held held) override;
    std::string_view shown_words() const override { return *words_; }

private:
    struct Written { // the lines as they stand now
        std::vector<Fonts::Line> lines;
        Rect paper;
        Point slip; // how far they moved to keep the caret in sight
    };
    Written written() const;
    Point point_of(Written const& written, std::size_t place) const; // top of the caret there
    std::size_t place_at(Point point) const;
    std::size_t beside(Key key) const;
    void erase(std::size_t from, std::size_t to);
    void stay_within(); // the words: somebody else may have changed them, or sent them
    void draw_selection(Canvas& canvas, Written const& written) const;

    std::size_t first() const { return std::min(caret_, anchor_); }
    std::size_t last() const { return std::max(caret_, anchor_); }

    std::string* words_ = nullptr;
    std::size_t caret_ = 0;
    std::size_t anchor_ = 0; // the other end of what is selected
    bool was_blank_ = false; // when it was last shown
    Words hint_;
    TextStyle style_{};
    int most_ = 0;
    int lines_ = 1;
    Action enter_;
};
