// Somebody in a fight of the card run: he stands, strikes and is struck.
#pragma once

#include "look/figures.h"
#include "look/sprites.h"
#include "stage/widget.h"

enum class DeckReaction : std::uint8_t { none, hurt, heal, shield, attack };

struct Reacting { // a new count: again
    DeckReaction how{};
    unsigned count = 0;
};

class DeckFigure : public With<DeckFigure> {
public:
    struct Look {
        Figure figure{};
        float size = 1;
        bool looks_left = false;
        bool fallen = false;
        float height = 0; // of its place; 0: as high as it is painted
    };
    void show(Sprites& sprites, Look const& look, Reacting const& reacting);

protected:
    Widths content_widths() const override { return {60, 112}; }
    float content_height(float) const override { return look_.height; }
    float least_height(float) const override { return look_.height / 3; } // on a low stage it is smaller
    void tick(float seconds) override;
    void draw(Canvas& canvas) override;

private:
    void take(Pose pose);
    void react(DeckReaction how);

    Look look_;
    Sheet const* sheet_ = nullptr;
    Pose pose_ = Pose::idle;
    float age_ = 0;
    unsigned reacted_ = 0;
    Glide leap_; // towards where it looks
    Glide flash_;
    Colour light_{};
};
