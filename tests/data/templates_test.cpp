// Texts are written by hand and filled elsewhere: each must take exactly what it is given.
#include "data/artifacts.h"
#include "data/deck.h"
#include "data/divine.h"
#include "data/familiars.h"
#include "data/perks.h"
#include "data/quests.h"
#include "data/trial_cards.h"
#include "data/upgrades.h"

#include <gtest/gtest.h>

namespace {

// The placeholders of a text in their order: "sd" for "%s ... %d %%".
std::string takes(Text text)
{
    std::string found;
    std::string_view const french = text.french();
    // Steps over two characters, so the second sign of "%%" is not taken for the start of a new
    // placeholder. A start past the end is allowed and ends the search.
    for (std::size_t i = french.find('%'); i != french.npos; i = french.find('%', i + 2)) {
        // A sign at the very end has no letter after it; it is read like a doubled one and adds
        // nothing.
        char const kind = i + 1 < french.size() ? french[i + 1] : '%';
        if (kind == 's' || kind == 'd')
            found += kind;
        else if (kind != '%')
            found += '?'; // "50 % de": in a text that is filled, the sign is doubled
    }
    return found;
}

std::string familiar_takes(FamiliarKind kind)
{
    using enum FamiliarKind;
    // The letters stand in the order in which the values are filled in: "sd" wants a ready text
    // first and a whole number second. A new kind with more than one value needs a case of its
    // own.
    switch (kind) {
    case rush:
    case mana:
    case shield:
    case breath: return "sss";
    case revive: return "ss";
    case key:
    case treasure: return "sd";
    case nuts: return "sdd";
    default: return "s";
    }
}

std::string boon_takes(BoonId id)
{
    // Artifacts and trial cards share these ids, so a boon found in both must take the same values
    // in both descriptions.
    switch (id) {
    case BoonId::vitality:
    case BoonId::purifier: return "s";
    case BoonId::phoenix: return "sd";
    case BoonId::keys: return "";
    default: return "d";
    }
}

std::string divine_takes(DivineId id)
{
    using enum DivineId;
    switch (id) {
    // Here the number comes before the text; turning them round in the sentence would hand a text
    // to %d.
    case head_start: return "ds";
    case gambit:
    case fifth_slot:
    case second_wind: return "";
    case eternal: return "sss";
    default: return "s";
    }
}

} // namespace

TEST(Templates, familiars)
{
    for (Familiar const& familiar : familiars())
        EXPECT_EQ(takes(familiar.desc), familiar_takes(familiar.kind)) << to_text(familiar.id);
}

TEST(Templates, artifacts_and_trial_cards)
{
    for (Artifact const& artifact : artifacts())
        EXPECT_EQ(takes(artifact.desc), boon_takes(artifact.id)) << to_text(artifact.id);
    for (TrialCard const& card : trial_cards())
        EXPECT_EQ(takes(card.desc), boon_takes(card.id)) << to_text(card.id);
    // The description of keys takes nothing, as its number stands in star_desc, which the loops
    // above do not read.
    EXPECT_EQ(takes(find_artifact(BoonId::keys)->star_desc), "d");
}

TEST(Templates, divine_tree)
{
    for (Divine const& node : divine_tree())
        EXPECT_EQ(takes(node.desc), divine_takes(node.id)) << to_text(node.id);
}

TEST(Templates, quests_and_events)
{
    // Covers daily quests and weekly contracts alike: every id needs a row, and its goal goes in
    // as a ready text.
    for (QuestId id : all_ids<QuestId>())
        EXPECT_EQ(takes(find_quest(id)->text), "s") << to_text(id);
    for (FightEventRow const& event : fight_events())
        EXPECT_EQ(takes(event.toast), event.id == FightEvent::miasma ? "" : "s") << to_text(event.id);
}

TEST(Templates, cards_of_the_run)
{
    for (DeckCard const& card : deck_cards())
        EXPECT_EQ(takes(card.desc), card.value > 0 ? "d" : "") << to_text(card.id);
    for (Talisman const& talisman : talismans())
        EXPECT_EQ(takes(talisman.desc), "d") << to_text(talisman.id);
}

TEST(Templates, upgrades_and_synergies)
{
    for (Upgrade<HealerUpgradeId> const& upgrade : healer_upgrades())
        EXPECT_EQ(takes(upgrade.desc), "s") << to_text(upgrade.id);
    for (SynergyDef const& synergy : synergies())
        EXPECT_EQ(takes(synergy.desc), "s") << to_text(synergy.id);
}
