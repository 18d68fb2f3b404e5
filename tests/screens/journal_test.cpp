// What the journal pays and tells.
#include "player/calendar.h"
#include "tests/screens/test_game.h"
#include "words/numbers.h"

namespace {

// The week comes from the game's own clock, so that the contracts of the save belong to the week
// being played and not to a past one.
std::string week(TestGame const& game)
{
    return std::to_string(current_week_number(game.clock));
}

// Two contracts can be taken, the third was; all quests of the day, too.
std::string quests_save(std::string const& this_week)
{
    // The 300 waves are enough for w_waves, while w_bombs stays unfinished until the test counts
    // its bombs. The week is joined in as a bare number, without quotes.
    return R"({"stats": {"waves_cleared": 300, "loot": 9}, "daily": {"date": "2026-01-01", "quests": [
        {"id": "loot", "claimed": true}, {"id": "crits", "claimed": true}, {"id": "taps", "claimed": true}]},
        "contracts": {"week": )" +
        this_week + R"(, "list": [{"id": "w_waves"}, {"id": "w_fusions", "claimed": true}, {"id": "w_bombs"}]}})";
}

} // namespace

TEST(Journal, one_press_takes_all_that_the_quests_pay)
{
    // The game has to exist before its save can be written, since the save names the week that the
    // game's clock shows.
    TestGame game;
    game.state.load(Json::parse(quests_save(week(game))));
    game.game().go.open(QUESTS_PAGE);
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Récupérer · +2 éclats"));

    game.state.stats.add(StatId::bombs_defused, 20); // the last contract, and with it the bonus
    game.pass(0.3f);
    // The purse is read just before the touch, so that only what this one press pays is compared.
    // Three rewards make up the 7 shards: the two open contracts and the bonus.
    int const before = game.state.purse->shards;
    game.tap("Tout récupérer · 3 récompenses (+7 éclats)");
    EXPECT_EQ(game.state.purse->shards, before + 7);
    EXPECT_TRUE(game.stage.shows("Quêtes : +7 éclats."));
    EXPECT_TRUE(game.stage.shows("Prime de la semaine reçue. Revenez lundi pour de nouveaux contrats."));
    EXPECT_FALSE(game.state.quests.has_claimable_contract());
}

TEST(Journal, a_family_tells_more_with_each_tier_and_counts_as_read)
{
    // With 300 goblins beaten and only tier 1 seen, a newer tier waits to be read. The 300 stay
    // short of the 2500 that tier 3 asks for, so the sheet names tier 3 as the next one. Three
    // slimes give no bonus yet.
    TestGame game{
        {720, 1280}, R"({"bestiary_kills": {"goblins": 300, "slimes": 3}, "bestiary_seen": {"goblins": 1}})"};
    game.game().go.open(BESTIARY_PAGE);
    game.pass(0.3f);
    ASSERT_TRUE(game.state.bestiary.has_new_bestiary_entry());
    // Opening the family's sheet is what marks it as read; no button has to be pressed for it.
    game.tap("Gobelins");
    EXPECT_FALSE(game.state.bestiary.has_new_bestiary_entry());
    EXPECT_TRUE(game.stage.shows(fill("Contre eux : dégâts +%d %%", {6}) + fill(" · dégâts subis -%d %%", {4})));
    EXPECT_TRUE(game.stage.shows("Membres"));
    EXPECT_TRUE(game.stage.shows(fill(
        "Palier 3 (%s) : son point faible et +%d %% de dégâts.", {fill("%s vaincu%s", {grouped(2500), "s"}), 10})));
    // Going back closes the sheet alone: the page below it must still be the bestiary.
    game.stage.back();
    game.pass(0.3f);
    EXPECT_FALSE(game.stage.shows("Membres"));
    EXPECT_EQ(game.game().go.page().name.french(), "Bestiaire");

    game.tap("Slimes");
    EXPECT_TRUE(game.stage.shows("Aucun bonus pour l'instant."));
    game.game().go.open(QUESTS_PAGE); // an open sheet does not wait for the player
    game.pass(0.3f);
    game.game().go.open(BESTIARY_PAGE);
    game.pass(0.3f);
    EXPECT_FALSE(game.stage.shows("Aucun bonus pour l'instant."));
}

TEST(Journal, achievements_pay_once_and_lend_their_names)
{
    // The 500 waves complete two achievements, while the 150 kills leave the hunter's unfinished.
    // That gives the list one of each kind to put in order.
    TestGame game{{720, 1280}, R"({"stats": {"waves_cleared": 500, "kills": 150}})"};
    game.game().go.open(ACHIEVEMENTS_PAGE);
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Aucun titre porté"));
    EXPECT_FALSE(game.stage.shows("Changer"));
    // What can be taken stands before what is half done
    EXPECT_LT(game.stage.at("Grand voyageur").y, game.stage.root().find("Chasseur")->rect().y);

    // One press takes both. What is taken leaves the open list, and its title can be worn from
    // then on, which is why the button to change titles can be pressed now and was not there
    // before.
    game.tap("Tout récupérer · 2 succès (+4 éclats)");
    EXPECT_EQ(game.state.purse->shards, 4);
    EXPECT_TRUE(game.stage.shows("Succès : +4 éclats · +4 points de saison."));
    EXPECT_FALSE(game.stage.shows("Grand voyageur"));

    game.tap("Changer");
    game.tap("Grand voyageur");
    EXPECT_EQ(game.state.achievements->player_title, AchievementId::waves_500);
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Titre : Grand voyageur"));
    EXPECT_FALSE(game.stage.shows("Choisir un titre"));
    // A touch lands where the widget lies, so the line has to be scrolled into view and the page
    // given time to settle first.
    game.stage.widget("Voir les 2 succès obtenus").reveal(); // below eighty others
    game.pass(0.2f);
    game.tap("Voir les 2 succès obtenus");
    EXPECT_TRUE(game.stage.shows("Randonneur"));
}

TEST(Journal, the_season_folds_what_has_nothing_left_to_give)
{
    // Each case holds the inside of a saved season and the three lines expected for it. The later
    // tiers fall from 24 to 22 as the tiers reached rise from 1 to 3.
    struct Case {
        char const* season;
        char const* shown; // empty: the page has no such line
        char const* claim;
        char const* further;
    };
    // With 5 points one tier is reached and its free reward waits. With 9 points three are
    // reached: tiers 1 and 2 are taken, so one is left. In the last case the free lane owes tier 3
    // and the paid lane tiers 2 and 3, which makes three rewards, and tier 2 cannot fold yet.
    for (Case const& each : {
             Case{R"("points": 5)", "", "Tout récupérer · 1 récompense", "Voir les 24 paliers suivants"},
             Case{
                 R"("points": 9, "free": [1, 2])", "Paliers 1 à 2 : récompenses reçues",
                 "Tout récupérer · 1 récompense", "Voir les 22 paliers suivants"},
             Case{
                 R"("points": 9, "free": [1, 2], "paid": [1], "premium": true)", "Palier 1 : récompenses reçues",
                 "Tout récupérer · 3 récompenses", "Voir les 22 paliers suivants"},
         }) {
        SCOPED_TRACE(each.season);
        TestGame game;
        std::string const month = Season::current_season_id(game.clock);
        // The pieces close the id's quote, add the case's fields and shut both braces: {"season":
        // {"id": "...", "points": 5}}.
        game.state.load(Json::parse(R"({"season": {"id": ")" + month + "\", " + each.season + "}}"));
        game.game().go.open(SEASON_PAGE);
        game.pass(0.3f);
        // An empty text is skipped, so the first case asks only for the button and the folded
        // tiers.
        for (char const* const words : {each.shown, each.claim, each.further})
            EXPECT_TRUE(!*words || game.stage.shows(words)) << words;
    }
}

TEST(Journal, the_season_pass_opens_the_premium_lane)
{
    TestGame game;
    // The clock is set first and the season refreshed after it, so that the points go to the
    // season of that moment.
    game.clock.anchor(1'790'000'000);
    game.state.season.refresh_season();
    game.state.season.add_season_points(3);
    game.game().go.open(SEASON_PAGE);
    game.pass(0.3f);
    // The 3 points reach one tier. The pass adds that tier's paid reward to the free one, hence
    // two rewards, and the price disappears because it is paid.
    game.tap("4,99 €");
    EXPECT_TRUE(game.state.season.season_premium());
    EXPECT_TRUE(game.stage.shows("Tout récupérer · 2 récompenses"));
    EXPECT_FALSE(game.stage.shows("4,99 €"));
}
