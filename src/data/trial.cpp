/*
 * Turns a week number into its rule, and a rank among so many players into a tier and then into
 * shards. The tier is itself the index into the payouts, so both must stay in the same order, best
 * first.
 */
#include "data/trial.h"

namespace {

using enum ChallengeRule;

// clang-format off
constexpr std::array CHALLENGE_RULES{
    ChallengeRuleRow{no_net,      "Épreuve pure", "Aucune règle de plus que celles des zones.", "aucune règle en plus"},
    ChallengeRuleRow{scarce_mana, "Mana rare",    "La régénération de mana est réduite de 40 %.",
                     "régénération de mana -40 %"},
    ChallengeRuleRow{horde,       "Horde",        "Les ennemis ont 40 % de PV en plus.",        "ennemis +40 % de PV"},
    ChallengeRuleRow{fury,        "Fureur",       "Les ennemis frappent 30 % plus fort.",       "ennemis +30 % de dégâts"},
};
// clang-format on
static_assert(rows_match_ids(CHALLENGE_RULES));

constexpr int PODIUM = 3;

} // namespace

std::span<ChallengeRuleRow const> challenge_rules()
{
    return CHALLENGE_RULES;
}

ChallengeRuleRow const& challenge_rule_of_week(int week)
{
    // A negative week counts as 0, and the remainder keeps the index in range: week 6 of 4 rules
    // gives index 2, the horde.
    return CHALLENGE_RULES[static_cast<std::size_t>(std::max(0, week)) % CHALLENGE_RULES.size()];
}

int trial_rank_tier(int rank, int players)
{
    constexpr int LAST = TRIAL_RANK_SHARDS.size() - 1;
    constexpr double HAIR = 1e-9; // a tenth of 70 falls above 7 by less
    // Who is not on the board shares the last tier, so the reward is still 1.
    if (rank < 1)
        return LAST;
    if (rank <= PODIUM)
        return rank - 1;
    // Reached from rank 4 on: of 41 players a tenth is 4.1, rounded up to 5, so ranks 4 and 5 get
    // tier 3. Of 20 it is 2, which the podium already covers.
    for (std::size_t i = 0; i < TRIAL_RANK_SHARES.size(); ++i)
        if (rank <= std::ceil(players * TRIAL_RANK_SHARES[i] - HAIR))
            return PODIUM + static_cast<int>(i);
    return LAST;
}

int trial_rank_reward(int rank, int players)
{
    return TRIAL_RANK_SHARDS[static_cast<std::size_t>(trial_rank_tier(rank, players))];
}
