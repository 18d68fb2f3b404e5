/*
 * Builds a card with a painted, shaded banner on top and hands back the empty column below it. The
 * look decides which band of the painting shows and whether a prop or a badge is pinned on it.
 */
#include "screens/banner_card.h"

#include "look/styles.h"
#include "stage/widgets.h"

namespace {

constexpr float HEIGHT = 124;
constexpr float PROP = HEIGHT - 10;
constexpr Colour SHADE{0.12f, 0.07f, 0.04f, 0.8f};
constexpr TextStyle TITLE{Face::display, 30, Ink::light, false, 4, Ink::dark};
constexpr TextStyle SUBTITLE{Face::bold, 17, Ink::light, false, 2.5f, Ink::dark};

class Painting : public With<Painting, Box> {
public:
    // Also sets the banner's flow and padding, so it has to be called before the banner is filled.
    void show(Art const& art, Colour tint)
    {
        flow(Flow::column, {.inside = {18, 10, 18, 10}});
        art_ = art;
        tint_ = tint;
    }

protected:
    // The order counts: the shade lies over the painting and under the frame, and its growing
    // darkness lets the light titles stand out.
    void draw(Canvas& canvas) override
    {
        canvas.cover(art_, rect(), tint_);
        canvas.gradient(rect(), SHADE.faded(0), SHADE);
        canvas.outline(rect(), canvas.ink(Ink::frame), 2);
    }

private:
    Art art_{};
    Colour tint_{};
};

} // namespace

Box& banner_card(Box& page, BannerCard const& look, Where where)
{
    Box& card = page.column(STRIP, where).gap(10);
    Painting& banner = card.add<Painting>();
    // The band is given in shares of the painting at full width: `from` 0.25 with `height` 0.5
    // shows its middle half.
    banner.show({look.painting.name, look.painting.folder, {0, look.from, 1, look.height}}, look.tint);
    banner.gap(0).pack(Align::end).height(HEIGHT);
    if (look.prop)
        banner.picture(look.prop, PROP).pin(1, 1, {0, 6});
    if (look.badge)
        look.badge(banner);
    banner.text(look.title, TITLE).shrinks(20);
    banner.text(look.subtitle, SUBTITLE);
    // Returns the inner column, not the card, so what the caller adds falls below the banner.
    return card.column().gap(10);
}

// Meant for BannerCard::badge, which is handed the banner as its box; the pin places the badge at
// the upper right.
void rule_badge(Box& banner, Words const& words)
{
    constexpr Frame BADGE{
        .inside = {14, 4, 14, 6}, .fill = Ink::shard_fill, .line = Ink::light, .line_width = 2, .radius = 14};
    Box& badge = banner.column(BADGE);
    badge.pin(1, 0, BADGE_SHIFT);
    badge.text(words, {Face::bold, 18, Ink::light, false, 2.5f, Ink::dark});
}
