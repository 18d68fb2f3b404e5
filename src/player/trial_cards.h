// The cards that an attempt at the weekly challenge collects: an offer after every fifth wave, up to four copies.
#pragma once

#include "data/trial_cards.h"
#include "data/waves.h"
#include "player/topic.h"

struct TrialCardsAttempt {
    static constexpr Life LIFE = Life::attempt;
    PerId<BoonId, int> trial_cards;  // copies held
    std::vector<BoonId> trial_offer; // waits for a choice; the fight stands still

    void fields(Fields& f);
};

class TrialCards : public Topic<TrialCardsAttempt> {
public:
    using Topic::Topic;

    int trial_copies(BoonId id) const { return data().trial_cards[id]; }
    bool trial_has(BoonId id) const { return trial_copies(id) > 0; }
    double trial_value(BoonId id) const; // 0: not held. The fight asks for it through well.boon()

    double trial_purifier_seconds() const; // 0: none
    double trial_phoenix_delay() const;    // seconds, also of the artifact

    std::string trial_card_text(TrialCard const& card, int level = 1) const;
    int trial_card_percent(TrialCard const& card, int level) const; // -1: its text shows none, or more than that
    bool trial_card_applies(TrialCard const& card) const;           // no mana cards for a blood healer

    bool roll_trial_offer(); // false: nothing is left to offer
    bool take_trial_card(BoonId id);

    // The changed waves that the fight may draw, in the healer's words.
    bool wave_event_applies(WaveEvent const& event) const;
    std::string wave_event_desc(WaveEvent const& event) const;

private:
    double trial_depth() const; // of the attempt: values may grow with it
};
