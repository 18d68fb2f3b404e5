/*
 * Turns the best wave of a run into shards, resets the run and prepares the next one, with pay for
 * the waves it skips. In ascend() the order matters: what the old run decides is read before the
 * reset, and the class, the kept party and the head start are put in after it. A class chosen
 * beforehand waits in the data that outlasts the run.
 */
#include "player/game_state.h"

#include "data/waves.h"

namespace {

constexpr int MOST_SKIPPED_WAVES = 10000;

double sum_of_waves(int first, int last, double (*worth)(int wave))
{
    // Also bounds the loop for huge ranges. If last is below first, as for a run that starts at
    // wave 1, the sum is 0.
    last = std::min(last, first + MOST_SKIPPED_WAVES); // far beyond it gold has stopped growing
    double sum = 0;
    for (int wave = first; wave <= last; ++wave)
        sum += worth(wave);
    return sum;
}

} // namespace

void Ascension::settle(Fields const* loaded)
{
    if (loaded && !loaded->has("ascended_waves")) // older saves did not count them
        edit().ascended_waves = ascension_waves_estimate(data().ascensions);
    if (!find_class(data().next_healer_class))
        edit().next_healer_class = ClassId::none;
}

int Ascension::ascension_min_wave() const
{
    // The later of two limits holds, so a head start does not count as progress of the run.
    return std::max(ascension_wave(data().ascensions), state_.waves->run_start_wave + ASCENSION_RUN_PROGRESS);
}

int Ascension::shards_on_ascension() const
{
    int const wave = state_.waves->best_wave_run;
    if (wave < ascension_min_wave())
        return 0;
    int const gain = ascension_base_shards(wave);
    // The bonus is rounded up: a gain of 10 with an artifact value of 0.25 gives 10 + 3 = 13.
    return gain + static_cast<int>(std::ceil(gain * state_.well.artifact_value(BoonId::souls)));
}

int Ascension::ascend()
{
    int const gain = shards_on_ascension();
    if (gain <= 0 || state_.waves.side_run_active())
        return 0;

    Batch const batch{state_.announcer};
    state_.purse.grant_shards(gain);
    // Raised before the class is tested below, so that a class opened by this very ascension can
    // be taken at once.
    ++edit().ascensions;
    edit().ascended_waves += state_.waves->best_wave_run;
    state_.lessons.meet_class(state_.healer->healer_class);

    // The choice is used up here and holds for one ascension. If it is none or still locked, the
    // healer keeps her class.
    ClassId const chosen = std::exchange(edit().next_healer_class, ClassId::none);
    ClassId const healer_class = healer_class_unlocked(chosen) ? chosen : state_.healer->healer_class;
    // A copy, since the reset would change the party before keep_contracted() could read it.
    Party::Data const party_before = *state_.party;
    state_.reset_run();
    state_.healer.become(healer_class, 1);
    state_.party.keep_contracted(party_before);
    // Read after the reset, so it is the start of the new run: with a start at wave 5, waves 1 to
    // 4 are paid.
    pay_skipped_waves(1, state_.waves->run_start_wave, true);

    for (Change change : {Change::gold, Change::upgrades, Change::party})
        state_.announcer.tell(change);
    state_.save_soon();
    return gain;
}

void Ascension::pay_skipped_waves(int from, int to, bool healer_learns)
{
    Batch const batch{state_.announcer};
    double const xp = sum_of_waves(from, to - 1, xp_per_wave);
    state_.purse.add_gold(sum_of_waves(from, to - 1, skipped_wave_gold));
    if (healer_learns)
        state_.healer.add_xp(xp);
    // The heroes get their share even when the healer learns nothing.
    state_.heroes.grant_party_xp(xp * HERO_XP_SHARE);
}

bool Ascension::healer_class_unlocked(ClassId id, bool upcoming) const
{
    HealerClass const* const healer_class = find_class(id);
    // With 2 ascensions, a class that needs 3 is locked now but open as an upcoming one.
    return healer_class && data().ascensions + (upcoming ? 1 : 0) >= healer_class->ascensions;
}

ClassId Ascension::upcoming_healer_class() const
{
    ClassId const chosen = data().next_healer_class;
    return healer_class_unlocked(chosen, true) ? chosen : state_.healer->healer_class;
}

bool Ascension::set_next_healer_class(ClassId id)
{
    if (!healer_class_unlocked(id, true))
        return false;
    // Her present class is stored as none, which means no change.
    edit().next_healer_class = id == state_.healer->healer_class ? ClassId::none : id;
    state_.announcer.tell(Change::meta);
    return true;
}

int Ascension::gift_ascensions(int amount)
{
    // The count cannot fall below 0: with 2 ascensions, a gift of -5 applies -2.
    int const applied = std::max(-data().ascensions, amount);
    if (applied == 0)
        return 0;
    edit().ascensions += applied;
    // Fewer ascensions may lock the class that was chosen for the next run, so that choice is
    // dropped.
    if (!healer_class_unlocked(data().next_healer_class, true))
        edit().next_healer_class = ClassId::none;
    state_.announcer.tell(Change::shards);
    state_.announcer.tell(Change::meta);
    return applied;
}
