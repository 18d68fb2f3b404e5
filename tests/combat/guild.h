// A healer of every class in one fight, and a player who orders anything at all.
#pragma once

#include "combat/inner.h"
#include "tests/player/test_player.h"

#include <gtest/gtest.h>

struct Guild {
    explicit Guild(std::uint64_t seed = 1)
    {
        // Each class gets a state of its own; the first one is also the state the fight is built
        // on.
        for (ClassRules const* rules : CLASS_RULES) {
            GameState& state = *states.emplace_back(std::make_unique<GameState>(TEST_CLOCK));
            become(state, {.healer_class = rules->id, .level = 41}); // as many talents as she has points for
            // The seed also picks the path, so three seeds in a row cover three paths of each
            // class.
            EXPECT_TRUE(state.path.choose_specialization(state.healer.healer_class_def().paths[seed % 3].id));
            for (TalentId talent : all_ids<TalentId>())
                state.talents.learn_talent(talent);
        }
        fight = std::make_unique<Combat>(*states[0], seed);
        for (std::size_t i = 1; i < states.size(); ++i)
            fight->add_healer(*states[i]);
    }

    // Declared before the fight, so the states are destroyed after it.
    std::vector<std::unique_ptr<GameState>> states;
    std::unique_ptr<Combat> fight;
};

inline void any_order(Combat& fight, Random& whim)
{
    auto const spell = static_cast<SpellId>(whim.pick(ID_COUNT<SpellId>));
    // Targets run from -2 to 9 and healers from -1 to the last seat, so that orders with invalid
    // indexes are tried, too.
    int const target = whim.pick(12) - 2;
    int const healer = whim.pick(static_cast<int>(fight.healers.size()) + 1) - 1;
    if (whim.chance(0.2))
        fight.tap_hero(target, healer);
    else
        fight.cast(spell, target, whim.chance(0.3), healer);
}

// A failed ASSERT leaves only this function; the calling test goes on.
inline void expect_sound(Combat const& fight)
{
    for (HeroUnit const& hero : fight.heroes) {
        ASSERT_GE(hero.hp, 0);
        // The small slack allows for rounding in the sums.
        ASSERT_LE(hero.hp, hero.max_hp * 1.0001);
        ASSERT_EQ(hero.alive, hero.hp > 0);
        ASSERT_GE(hero.shield.amount, 0);
    }
    for (Seat const& seat : fight.healers)
        ASSERT_GE(seat.mana, 0);
}
