/*
 * Paints one bar of health in layers, with the outcome of the next move pulsing over it. show()
 * keeps the figures and sends the glide towards the new share; draw() reads both, so the health
 * fill slides to its new length while shield, loss and gain jump there at once.
 */
#include "screens/deck/health.h"

#include "look/inks.h"
#include "stage/stage.h"

void DeckHealth::show(Health const& health)
{
    health_ = health;
    // At least 1, because show() and draw() both divide by it.
    health_.most = std::max(1.0, health.most);
    auto const share = static_cast<float>(std::clamp(health.now / health_.most, 0.0, 1.0));
    if (is_new())
        now_.set(share);
    else
        now_.send(share, 0.35f);
}

void DeckHealth::draw(Canvas& canvas)
{
    auto const part = [this](double from, double to) {
        auto const a = static_cast<float>(std::clamp(from / health_.most, 0.0, 1.0));
        auto const b = static_cast<float>(std::clamp(to / health_.most, 0.0, 1.0));
        return Rect{rect().x + rect().width * a, rect().y, rect().width * std::max(0.0f, b - a), rect().height};
    };
    float const breath = mix(1, 0.45f, stage().beat(0.55f)); // what is only announced
    double const most = health_.most;
    double const now = std::clamp(health_.now, 0.0, most);
    canvas.fill(rect(), grey(0, 0.55f), 4);
    canvas.fill(part(0, now_.value() * most), canvas.ink(Ink::heal_fill), 4);

    // A shield that would reach beyond the end begins earlier.
    double const shield = std::min(health_.shield, most);
    // With 80 of 100 health and a shield of 30 it begins at min(80, 70) = 70 and ends at 100.
    double const from = std::min(now, most - shield);
    canvas.fill(part(from, from + shield), canvas.ink(Ink::shield_fill).faded(0.85f), 4);
    if (health_.gained >= 1)
        canvas.fill(
            part(now - health_.lost, now - health_.lost + health_.gained), Colour{0.78f, 1, 0.82f, 0.62f * breath},
            4);
    if (double const after = std::min(health_.shield_after, most); after - shield >= 1) {
        // Only the growth is drawn, from the end of the shield to come minus that growth: health
        // 50 of 100, shield 10, later 30, gives 60 to 80.
        double const begin = std::min(now, most - after) + shield;
        canvas.fill(part(begin, begin + after - shield), Colour{0.62f, 0.86f, 1, 0.55f * breath}, 4);
    }
    if (health_.lost >= 1)
        canvas.fill(part(now - health_.lost, now), Colour{1, 0.42f, 0.36f, 0.75f * breath}, 4);
    canvas.outline(rect(), grey(0, 0.6f), 1.5f, 4);
}
