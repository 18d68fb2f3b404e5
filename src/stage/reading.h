// News that are read one after the other, in a place that others need, too. Their time passes only while they show,
// and whoever comes next waits until they have faded.
#pragma once

class Reading {
public:
    static constexpr float FADES = 0.35f; // seconds

    // In each run of the page: do they show now? `left`: the seconds for which they still have to
    bool goes_on(double now, float& left, bool has_place)
    {
        bool const showed = shows_;
        if (showed)
            left -= static_cast<float>(now - last_);
        shows_ = has_place && left > 0 && (showed || !takes_place(now));
        if (showed || shows_)
            last_ = now;
        if (!shows_ && left < GLIMPSE)
            left = 0; // as good as read: it does not come back for that
        return shows_;
    }
    void end() { shows_ = false; }
    bool shows() const { return shows_; }
    bool takes_place(double now) const { return now < last_ + FADES; } // also while they fade

private:
    static constexpr float GLIMPSE = 0.5f;

    bool shows_ = false;
    double last_ = -FADES; // when they did, by the stage's clock
};
