/*
 * Finds the sentence that describes a spell by its kind, first in the table of the healer's class
 * and then in the priest's, and has it filled with the present numbers.
 */
#include "screens/altar/spell_texts.h"

#include "screens/altar/sentences.h"

namespace {

// A class without a case here gets the priest's table.
std::span<Sentence const> sentences_of(ClassId id)
{
    switch (id) {
    case ClassId::druid: return sentences::druid();
    case ClassId::bard: return sentences::bard();
    case ClassId::monk: return sentences::monk();
    case ClassId::shaman: return sentences::shaman();
    case ClassId::cartomancer: return sentences::cartomancer();
    case ClassId::hemomancer: return sentences::hemomancer();
    case ClassId::templar: return sentences::templar();
    case ClassId::chronomancer: return sentences::chronomancer();
    case ClassId::weaver: return sentences::weaver();
    case ClassId::alchemist: return sentences::alchemist();
    case ClassId::necromancer: return sentences::necromancer();
    case ClassId::enchantress: return sentences::enchantress();
    case ClassId::illusionist: return sentences::illusionist();
    case ClassId::scribe: return sentences::scribe();
    case ClassId::dragon: return sentences::dragon();
    default: return sentences::priest();
    }
}

} // namespace

std::string spell_text(GameState const& state, Spell const& spell, double draw_seconds)
{
    // The class comes first so that its own wording wins over the priest's for the same kind.
    // SpellNow is made from these three values, and its other fields compute themselves from them.
    // The row found must have its function set, since it is called without a test.
    for (ClassId const id : {state.healer->healer_class, ClassId::priest}) // the priest's stand in many books
        for (Sentence const& sentence : sentences_of(id))
            if (sentence.kind == spell.kind)
                return sentence.say({state, spell, draw_seconds});
    // A kind in neither table gives an empty text, not an error.
    return {};
}
