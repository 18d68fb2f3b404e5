/*
 * Picks the sentence by age and fills in whole units, rounded down: 7199 seconds are told as 1
 * hour.
 */
#include "words/ago.h"

#include "base/date.h"

#include <algorithm>

std::string ago_text(AgoTexts const& texts, double then, double now)
{
    constexpr double MINUTE = 60;
    constexpr double HOUR = 60 * MINUTE;
    if (then <= 0)
        return {};
    double const age = std::max(0.0, now - then); // ahead, by a wrong clock: now
    auto const told = [age](Text text, double unit) {
        // At least 1, so that an age of 20 seconds does not fill in 0.
        return fill(text, {std::max(1, static_cast<int>(age / unit))});
    };
    if (age < MINUTE)
        return told(texts.now, MINUTE);
    if (age < HOUR)
        return told(texts.minutes, MINUTE);
    if (age < DAY_SECONDS)
        return told(texts.hours, HOUR);
    return told(age < 2 * DAY_SECONDS && !texts.yesterday.empty() ? texts.yesterday : texts.days, DAY_SECONDS);
}
