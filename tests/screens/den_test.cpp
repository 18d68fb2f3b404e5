// Familiars: adopted and raised for pearls, one of them comes along.
#include "tests/screens/test_game.h"

// The 601 pearls pay for exactly this path: 250 for the turtle leaves 351, its level 2 for 100
// leaves 251, and 250 for the magpie leaves 1.
TEST(Den, a_familiar_is_adopted_raised_and_taken_along)
{
    TestGame game{{720, 1280}, R"({"artifacts_unlocked": true, "pearls": 601})"};
    Familiars const& familiars = game.state.familiars;
    game.game().go.open(DEN_PAGE);
    game.pass(0.3f);
    game.tap("Tortue");
    game.tap("Adopter · 250 perles");
    EXPECT_EQ(game.state.well->pearls, 351);
    EXPECT_TRUE(game.stage.shows("Avec vous : Tortue")); // the first one comes along by itself
    game.tap("Niveau 2 · 100 perles");
    EXPECT_EQ(familiars.familiar_level(FamiliarId::turtle), 2);
    game.tap("Fermer");

    game.tap("Pie");
    // A familiar that is not owned yet cannot be taken along, so the button must be missing until
    // the adoption.
    EXPECT_FALSE(game.stage.shows("L'emmener avec vous"));
    game.tap("Adopter · 250 perles");
    EXPECT_EQ(game.state.well->pearls, 1);
    EXPECT_TRUE(game.stage.shows("Encore 99 perles."));
    // With 1 pearl against a price of 100, this tap must change nothing: the magpie stays at level
    // 1.
    game.tap("Niveau 2 · 100 perles");
    EXPECT_EQ(familiars.familiar_level(FamiliarId::magpie), 1);
    // The turtle already has the place, so the second familiar needs this tap to come along.
    game.tap("L'emmener avec vous");
    EXPECT_EQ(familiars->familiar_along, FamiliarId::magpie);
    EXPECT_TRUE(game.stage.shows("Pie vous accompagne en ce moment."));
}

TEST(Den, a_card_tells_what_the_next_level_brings)
{
    struct Case {
        FamiliarId id;
        int level;
        char const* name;
        char const* text;
    };
    // Two effects, a single effect and the last level, which has no next one to compare with.
    for (Case const& each : {
             Case{
                 FamiliarId::turtle, 1, "Tortue",
                 "Au niveau 2, 9\u00A0% de chances au lieu de 8\u00A0%. Bouclier de 7\u00A0% des PV au lieu de "
                 "6\u00A0%."},
             Case{FamiliarId::firefly, 4, "Luciole", "Au niveau 5, 15\u00A0% de chances au lieu de 14\u00A0%."},
             Case{FamiliarId::turtle, 5, "Tortue", "Niveau maximum atteint."},
         }) {
        SCOPED_TRACE(each.text);
        // Writing the level into the saved state spares the case from buying it first.
        TestGame game{
            {720, 1280},
            R"({"artifacts_unlocked": true, "familiars": {")" + std::string{to_text(each.id)} +
                "\": " + std::to_string(each.level) + "}}"};
        game.game().go.open(DEN_PAGE);
        game.pass(0.3f);
        game.tap(each.name);
        EXPECT_TRUE(game.stage.shows(each.text));
    }
}
