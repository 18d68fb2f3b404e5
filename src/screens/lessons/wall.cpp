/*
 * Tallies defeats by wave from three fight signals; reached() holds once one wave has FALLS of
 * them in a fight that counts.
 */
#include "screens/lessons/wall.h"

#include "combat/combat.h"
#include "player/game_state.h"
#include "screens/game.h"

constexpr int FALLS = 3;

Wall::Wall(Game& game)
{
    auto const counts = [&game] { return game.where() == Whereabouts::adventure; };
    counts_ = counts();
    connections_ = {
        game.fight.wave_started.connect([this, &game, counts](int) {
            counts_ = counts();
            int const life = game.state.ascension->ascensions;
            // exchange() stores the new number and returns the old one, so an ascension drops the
            // earlier falls.
            if (life != std::exchange(life_, life))
                falls_.clear();
        }),
        game.fight.party_wiped.connect([this, &game] {
            if (int const wave = game.fight.current_wave; counts_ && !is_boss_wave(wave))
                ++falls_[wave];
        }),
        game.fight.wave_cleared.connect([this](int wave, double, double) {
            // upper_bound() takes in the cleared wave: clearing 12 forgets 12 and below, not 13.
            if (counts_)
                falls_.erase(falls_.begin(), falls_.upper_bound(wave));
        }),
    };
}

bool Wall::reached() const
{
    return counts_ &&
        std::any_of(falls_.begin(), falls_.end(), [](auto const& wave) { return wave.second >= FALLS; });
}
