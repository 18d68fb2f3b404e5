#include "battle/floaters.h"

#include "look/inks.h"

namespace {

constexpr float LIFE = 1.3f;
constexpr std::ptrdiff_t MOST_OVER_ONE = 3;

} // namespace

int Floaters::count_over(Actor const& figure) const
{
    return static_cast<int>(std::count_if(
        floaters_.begin(), floaters_.end(), [&](Floater const& floater) { return floater.over == figure.id; }));
}

Floaters::Id Floaters::spawn(Actor const* over, std::string words, Colour colour, float size)
{
    if (!over)
        return 0;
    if (count_over(*over) >= MOST_OVER_ONE)
        floaters_.erase(std::find_if(
            floaters_.begin(), floaters_.end(), [&](Floater const& floater) { return floater.over == over->id; }));
    floaters_.push_back({++last_, over->id, std::move(words), colour, size, 0});
    return last_;
}

bool Floaters::change(Id id, std::string words)
{
    for (Floater& floater : floaters_)
        if (floater.id == id) {
            floater.words = std::move(words);
            return true;
        }
    return false;
}

void Floaters::tick(float seconds, Find const& find)
{
    for (Floater& floater : floaters_)
        floater.age += seconds;
    std::erase_if(floaters_, [&](Floater const& floater) { return floater.age >= LIFE || !find(floater.over); });
}

void Floaters::draw(Canvas& canvas, Find const& find) const
{
    for (std::size_t i = 0; i < floaters_.size(); ++i) {
        Floater const& floater = floaters_[i];
        Actor const* const over = find(floater.over);
        if (!over)
            continue;
        auto const newer = std::count_if(
            floaters_.begin() + static_cast<std::ptrdiff_t>(i) + 1, floaters_.end(),
            [&](Floater const& other) { return other.over == floater.over; });
        float const rise = 46 * floater.age + 24 * static_cast<float>(newer);
        float const visible = std::clamp((LIFE - floater.age) / 0.25f, 0.0f, 1.0f);
        canvas.words(
            around(over->head() - Point{0, 10 + rise}, 240, floater.size * 1.3f), floater.words,
            {Face::bold, floater.size, Ink::light, false, 3, Ink::dark}, floater.colour.faded(visible));
    }
}
