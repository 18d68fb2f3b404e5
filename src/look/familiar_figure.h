// Familiars as players see them: painted frame by frame or, where such a picture is missing, a small figure on four
// legs in their colour.
#pragma once

#include "data/ids.h"
#include "stage/widget.h"

inline constexpr Size FAMILIAR_BODY{80, 64}; // it stands on the lower edge

enum class FamiliarPose : std::uint8_t { idle, walk, sleep, play, act, count };

struct FamiliarMoment {
    FamiliarPose pose{};
    float clock = 0; // seconds since it began that
    bool looks_left = false;
    bool sad = false;
};

void draw_familiar(Canvas& canvas, FamiliarId id, FamiliarMoment const& moment); // from 0, 0 on

// One that sits there, for pages.
class FamiliarPortrait : public With<FamiliarPortrait> {
public:
    void show(FamiliarId id, float zoom = 1);

protected:
    Widths content_widths() const override { return {FAMILIAR_BODY.width * zoom_, FAMILIAR_BODY.width * zoom_}; }
    float content_height(float) const override { return FAMILIAR_BODY.height * zoom_; }
    void tick(float seconds) override { clock_ += seconds; }
    void draw(Canvas& canvas) override;

private:
    FamiliarId id_{};
    float zoom_ = 1;
    float clock_ = 0;
};
