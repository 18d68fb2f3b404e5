// The end of a run and the beginning of the next: what it pays in soul shards, and which healer classes it opens.
#pragma once

#include "player/topic.h"

struct AscensionGame {
    static constexpr Life LIFE = Life::game;
    int ascensions = 0;
    int ascended_waves = 0; // best waves of the finished runs together
    ClassId next_healer_class{};

    void fields(Fields& f)
    {
        f("ascensions", ascensions, at_least(0));
        f("ascended_waves", ascended_waves, at_least(0));
        f("next_healer_class", next_healer_class);
    }
};

class Ascension : public Topic<AscensionGame> {
public:
    using Topic::Topic;
    void settle(Fields const* loaded) override;

    int ascension_min_wave() const;  // that the next one needs
    int shards_on_ascension() const; // 0: not yet
    bool can_ascend() const { return shards_on_ascension() > 0; }
    int ascend(); // shards gained; 0: refused

    bool healer_class_unlocked(ClassId id, bool upcoming = false) const; // upcoming: after the next ascension
    ClassId upcoming_healer_class() const;                               // of the next life
    bool set_next_healer_class(ClassId id);
    int gift_ascensions(int amount); // by a letter; what was applied

    // Waves that nobody fought, from the first up to the one before the last: a head start, or a letter's gift.
    void pay_skipped_waves(int from, int to, bool healer_learns);
};
