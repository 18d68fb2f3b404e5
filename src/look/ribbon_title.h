// The name of a card, along the ribbon that its picture has. It lies over the whole card.
#pragma once

#include "look/inks.h"
#include "stage/widget.h"

// Where the ribbon runs, as shares of the card's height: its middle, and how far it bends down 28 % beside it.
struct Ribbon {
    float middle = 0.4f;
    float sag = 0;
    float span = 0.76f; // of the card's width; longer names shrink
};

class RibbonTitle : public With<RibbonTitle> {
public:
    void show(Words const& words, Ribbon const& ribbon, float size = 17);

protected:
    void draw(Canvas& canvas) override;
    std::string_view shown_words() const override { return words_; }

private:
    std::string words_;
    Ribbon ribbon_;
    float size_ = 17;
};
