// What each spell does, one sentence for each kind. The classes have theirs in the files of classes/, and take every
// number from where the fight takes it.
#pragma once

#include "player/game_state.h"
#include "words/numbers.h"

// A spell as its healer casts it now.
struct SpellNow {
    GameState const& her;
    Spell const& spell;
    double draw_seconds; // between two cards of a cartomancer
    double power = her.spells.spell_power(spell);
    double duration = her.spells.spell_duration(spell);
    double blow = her.heroes.hero_dps(HeroId::healer) * HERO_ATTACK_INTERVAL; // what her unit strikes for

    double power_of(SpellId id) const // of another spell on her bar
    {
        Spell const* const other = her.spells.spell_def(id);
        return other ? her.spells.spell_power(*other) : 0;
    }
    bool follows(SpecId path) const { return her.path->specialization == path; }
};
using Now = SpellNow const&;

struct Sentence {
    SpellKind kind{};
    std::string (*say)(Now) = nullptr;
};

namespace sentences {

std::span<Sentence const> priest(); // and of the kinds that stand in the books of many classes
std::span<Sentence const> druid();
std::span<Sentence const> bard();
std::span<Sentence const> monk();
std::span<Sentence const> shaman();
std::span<Sentence const> cartomancer();
std::span<Sentence const> hemomancer();
std::span<Sentence const> templar();
std::span<Sentence const> chronomancer();
std::span<Sentence const> weaver();
std::span<Sentence const> alchemist();
std::span<Sentence const> necromancer();
std::span<Sentence const> enchantress();
std::span<Sentence const> illusionist();
std::span<Sentence const> scribe();
std::span<Sentence const> dragon();

} // namespace sentences
