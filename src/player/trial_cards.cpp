#include "player/game_state.h"

void TrialCardsAttempt::fields(Fields&) {}

double TrialCards::trial_value(BoonId) const
{
    return {};
}

double TrialCards::trial_card_value(TrialCard const&, int, double)
{
    return {};
}

double TrialCards::trial_purifier_seconds() const
{
    return {};
}

double TrialCards::trial_phoenix_delay() const
{
    return {};
}

std::string TrialCards::trial_card_text(TrialCard const&, int, double)
{
    return {};
}

std::string TrialCards::trial_card_text_now(TrialCard const&, int) const
{
    return {};
}

int TrialCards::trial_card_percent_now(TrialCard const&, int) const
{
    return {};
}

bool TrialCards::trial_card_applies(TrialCard const&) const
{
    return {};
}

bool TrialCards::roll_trial_offer()
{
    return {};
}

bool TrialCards::take_trial_card(BoonId)
{
    return {};
}

bool TrialCards::wave_event_applies(WaveEvent const&) const
{
    return {};
}

std::vector<WaveEvent const*> TrialCards::wave_events() const
{
    return {};
}

std::string TrialCards::wave_event_desc(WaveEvent const&) const
{
    return {};
}
