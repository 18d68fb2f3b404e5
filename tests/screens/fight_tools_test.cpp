// What lies over the arena: the familiar on its floor, the statistics, the speed of the fight.
#include "battle/arena.h"
#include "battle/familiar_walker.h"
#include "screens/board/side_runs.h"
#include "screens/dialogs.h"
#include "screens/meter_sheet.h"
#include "screens/rack/weapon_sheet.h"
#include "screens/toasts.h"
#include "tests/combat/test_fight.h"
#include "tests/screens/test_game.h"
#include "words/numbers.h"
#include "words/typesetting.h"

namespace {

// The fox is both owned and chosen, so the arena has its widget from the start. The card in the
// touch test shows this level 2.
constexpr char const* WITH_A_FOX = R"({"familiars": {"fox": 2}, "familiar_along": "fox"})";

// A cast to a reference throws when the widget has another type, so a test stops here instead of
// going on with a null pointer.
FamiliarWalker& familiar(TestGame& game)
{
    return dynamic_cast<FamiliarWalker&>(game.stage.widget("familiar"));
}

// Loses the fight the given number of times. The blow of 1e12 is meant to exceed any hero's life,
// and the short advance after it lets the fight act on the deaths before the next start.
void fall(TestGame& game, int times)
{
    for (; times > 0; --times) {
        game.fight.start();
        for (HeroUnit& hero : game.fight.standing())
            game.fight.hurt(hero, {.amount = 1e12});
        game.fight.advance(0.05);
    }
}

// The others must outlive the game.
void gather(TestGame& game, std::size_t healers, std::vector<std::unique_ptr<GameState>>& others)
{
    // The seats already taken count too, so asking for 4 with one healer seated adds three others.
    while (game.fight.healers.size() < healers) {
        // Each added healer plays from a state of his own. It is held by pointer, so its address
        // stays the same when the vector grows.
        GameState& other = *others.emplace_back(std::make_unique<GameState>(RaidLoadout{}));
        game.fight.seat_at(game.fight.add_healer(other)).id = std::to_string(others.size());
    }
    // Seats are added first and the party is rebuilt once for them all; the pass then lets the
    // screen lay itself out before a test measures it.
    game.fight.rebuild_party();
    game.pass(0.5f);
}

} // namespace

TEST(Familiar, mourns_a_hero_until_he_stands_again_or_has_left)
{
    using Mood = FamiliarWalker::Mood;
    // Mourning can end in two ways: a new fight starts without the fallen hero lying there, or he
    // is alive again.
    for (bool const leaves : {false, true}) {
        TestGame game{{720, 1280}, WITH_A_FOX};
        // The flag and the signal are set by hand, because this death does not come from a blow.
        // Nine seconds later the familiar must still be sad, so the mood depends on the hero and
        // not on a short timer.
        game.fight.heroes[0].alive = false;
        game.fight.hero_died(0);
        game.stage.pass(9);
        EXPECT_EQ(familiar(game).mood(), Mood::sad);
        if (leaves)
            game.fight.start();
        else
            game.fight.heroes[0].alive = true;
        game.stage.pass(0.1f);
        EXPECT_EQ(familiar(game).mood(), Mood::play);
    }
}

TEST(Familiar, is_touched_instead_of_the_hero_behind_it)
{
    TestGame game{{720, 1280}, WITH_A_FOX};
    int taps = 0;
    auto const count = game.fight.hero_tapped.connect([&taps](int, double) { ++taps; });
    // The press is never released: held for 0.6 seconds it opens the familiar's card. The hero
    // behind must not receive it as a tap, which the counter checks.
    game.stage.press(familiar(game).rect().middle());
    game.stage.pass(0.6f);
    EXPECT_TRUE(game.stage.shows("Familier · niveau 2 / 5"));
    EXPECT_TRUE(game.state.lessons.lesson_done("spell_info"));
    EXPECT_EQ(taps, 0);
}

TEST(Familiar, walks_beside_what_lies_on_the_floor)
{
    TestFight fight{{}};
    TestStage stage{{}, {720, 600}, &night()};
    Sprites sprites{stage.pictures()};
    PartyFrames const frames{*fight, sprites};
    FamiliarWalker pet{*fight, frames};
    stage.show([&](Box& screen) {
        Box& arena = screen.column();
        arena.put(pet).show(FamiliarId::fox, {});
        // The button blocks the floor from x 150 to 450 across an arena 720 wide, leaving room to
        // stand on both sides.
        arena.button("chat", PLAIN_BUTTON, [] {}).at([](Size, Rect const&) { return Rect{150, 300, 300, 300}; });
    });
    bool walked = false;
    for (int i = 0; i < 600; ++i) {
        bool const walks = pet.mood() == FamiliarWalker::Mood::walk;
        walked |= walks;
        bool const clear = pet.rect().right() <= 150 || pet.rect().x >= 450;
        // The familiar may cross the blocked stretch while walking but must not stand in it. Where
        // it stands before its first walk does not count, hence the test on walked. Mood and place
        // are read before the stage moves on, so both belong to the same moment.
        ASSERT_TRUE(!walked || walks || clear) << pet.rect().x;
        stage.pass(0.2f);
    }
    // Without this the loop would also pass for a familiar that never moved in its 120 seconds.
    EXPECT_TRUE(walked);
}

TEST(ArenaTools, the_way_out_of_a_challenge_covers_no_hero_in_a_low_window)
{
    for (Size const size : {Size{720, 720}, Size{1280, 720}, Size{720, 1280}}) {
        TestGame game{size};
        start_trial(game.game(), ClassId::priest);
        game.pass(0.5f);
        // An empty common part means that the two rectangles do not overlap.
        EXPECT_TRUE(common_part(game.stage.widget("way_out").rect(), game.game().fight_view.party()).empty())
            << size.width << "x" << size.height;
    }
}

TEST(ArenaTools, are_touched_instead_of_the_heroes_behind_them)
{
    TestGame game{{1024, 768}};
    // The open drawer lies over some of the heroes and leaves others free; the test needs one of
    // each.
    game.tap("stats_handle");
    int taps = 0;
    auto const count = game.fight.hero_tapped.connect([&taps](int, double) { ++taps; });
    Arena& arena = dynamic_cast<Arena&>(game.stage.widget("arena"));
    Point covered{};
    Point free{};
    for (int i = 0; i < game.fight.heroes.size(); ++i) {
        Point const at = arena.hero(i)->touch_area().middle();
        // What the canvas finds at the middle of the hero's touch area decides: a direct child of
        // the arena means that nothing lies over him, anything else is a tool in front. The last
        // hero of each kind is the one that gets tapped.
        bool const is_seen = game.stage.canvas().widget_at(at)->parent() == &arena; // his name lies there
        (is_seen ? free : covered) = at;
    }
    game.stage.tap(covered);
    EXPECT_EQ(taps, 0);
    game.stage.tap(free);
    EXPECT_EQ(taps, 1);
}

TEST(Spells, that_were_brought_to_a_duo_stand_in_one_row_on_a_tablet)
{
    TestGame game{{900, 1200}};
    IdSet<SpellId>& brought = game.fight.healers[0].allowed_spells;
    // tops[n] is the height of the spells after n + 1 have been brought. Up to the fifth the row
    // keeps its place, so tops[4] equals tops[0]; the sixth opens a second row and pushes the top
    // upwards, to a smaller y.
    std::vector<float> tops;
    for (Spell const& spell : game.state.spells.spells()) {
        brought.add(spell.id);
        game.pass(0.5f);
        tops.push_back(game.stage.widget("spell").rect().y);
    }
    EXPECT_EQ(tops[4], tops[0]);
    EXPECT_LT(tops[5], tops[0]);
}

TEST(Party, of_a_whole_guild_leaves_the_spells_on_a_computers_screen)
{
    for (Size const size : {Size{1720, 955}, Size{1920, 1080}})
        for (int const healers : {7, 14, MAX_HEALERS}) {
            // Declared before the game and so destroyed after it, as gather requires.
            std::vector<std::unique_ptr<GameState>> others;
            TestGame game{size};
            gather(game, healers, others);
            EXPECT_LE(game.stage.widget("spell").rect().bottom(), size.height) << size.width << ", " << healers;
        }
}

TEST(Party, of_a_raid_leaves_the_arena_its_height_on_a_phone_on_its_side)
{
    std::vector<std::unique_ptr<GameState>> others;
    TestGame game{{1560, 720}};
    float const alone = game.game().fight_view.arena().height;
    gather(game, 4, others);
    // Three more healers may cost the arena less than 10 units of height.
    EXPECT_GT(game.game().fight_view.arena().height, alone - 10);
}

TEST(Party, leaves_the_arena_its_height_when_something_befalls_a_hero) // else the enemies take new places
{
    for (Size const size : {Size{720, 1280}, Size{1000, 1080}, Size{1280, 1024}, Size{1560, 720}, Size{1920, 1080}}) {
        TestGame game{size};
        float const before = game.game().fight_view.arena().height;
        // The poison lasts far longer than the 0.2 seconds that pass, so the height is measured
        // while the ailment is still there. It has to be exactly the same as before.
        game.fight.heroes[0].ailments.poison_time = 9;
        game.stage.pass(0.2f);
        EXPECT_EQ(game.game().fight_view.arena().height, before) << size.width;
    }
}

TEST(Meter, sorts_out_who_did_what)
{
    // The expected figures and sentences are French, down to the decimal comma in 1,5K, and no
    // test game is created here.
    speak(LanguageId::fr);
    TestFight fight{{}};
    TestFolder const folder;
    UserFiles const files{folder.path()};
    Profile profile{files};
    profile.edit().player_name = "Elena";
    Meter& meter = fight->wave_meter;
    Source const heal = source_of(SpellId::heal);
    Source const shield = source_of(SpellId::shield);
    Source const interrupt = source_of(SpellId::interrupt);
    // Ten seconds make the rates easy to follow: 50 damage is 5 per second, 1501 healing is 150,
    // 200 mana is 20.
    meter.seconds = 10;
    meter.healing[heal] = 600;
    meter.overheal[heal] = 200;
    // The shield's healing is absorbed in full, so its row says so and takes the shield's ink. The
    // same 900 also appear among the figures of the damage taken.
    meter.healing[shield] = meter.absorbed[shield] = 900;
    meter.healing[Source::regen] = 1;
    meter.mana[heal] = 100;
    meter.mana[interrupt] = 100; // heals nobody
    meter.damage[UnitId::healer] = 50;
    struct Case {
        MeterTable table;
        std::vector<std::string> figures;
        std::vector<std::string> amounts;
        std::string first; // what its row tells
        Ink ink;
    };
    for (Case const& each : {
             // In the healing table 200 overhealed beside 600 healed make 25 %; counting the 900
             // absorbed as well would give about 12 %. In the mana table 600 healed for 200 spent
             // make 3 per point overall, while the heal alone reaches 6. The interrupt counts in
             // the 200 but gets no row.
             Case{MeterTable::damage, {"50", "5"}, {"50"}, "5 par seconde", Ink::cast},
             Case{MeterTable::taken, {"0", "0", "900"}, {}, "", {}},
             Case{
                 MeterTable::healing,
                 {"1,5K", "150", percent_text(0.25)},
                 {"900", "600", "1"},
                 "90 par seconde · absorbé",
                 Ink::shield_fill},
             Case{
                 MeterTable::mana,
                 {"200", "20", "3"},
                 {"6\u00A0PV/pt"},
                 "6\u00A0PV soignés par point de mana · 600 soignés pour 100 dépensés",
                 Ink::mana},
         }) {
        MeterSheet const sheet = meter_sheet(*fight, profile, each.table, MeterScope::wave);
        std::vector<std::string> figures;
        for (MeterFigure const& figure : sheet.figures)
            figures.push_back(figure.value);
        EXPECT_EQ(figures, each.figures);
        std::vector<std::string> amounts;
        for (MeterRow const& row : sheet.rows)
            amounts.push_back(row.amount);
        EXPECT_EQ(amounts, each.amounts);
        // The table of damage taken has no rows here, so its case leaves the last two fields empty
        // and they are not compared.
        if (!sheet.rows.empty()) {
            EXPECT_EQ(sheet.rows[0].more, each.first);
            EXPECT_EQ(sheet.rows[0].ink, each.ink);
            // Regeneration healed 1 against the shield's 900, about 0.001 of the longest row, so
            // its length must come from a lower bound.
            EXPECT_GE(sheet.rows.back().length, 0.04); // the smallest still shows
        }
    }
    EXPECT_EQ(meter_sheet(*fight, profile, MeterTable::damage, MeterScope::wave).rows[0].name.str(), "Elena");
}

TEST(StatsDrawer, is_pulled_out_and_closed_by_a_touch_elsewhere)
{
    TestGame game;
    game.fight.session_meter.damage[UnitId::healer] = 5000;
    EXPECT_FALSE(game.stage.shows("Infligés"));
    game.tap("stats_handle");
    EXPECT_TRUE(game.stage.shows("Infligés"));
    EXPECT_FALSE(game.stage.shows("remettre la session à zéro"));
    game.tap("Session");
    game.tap("remettre la session à zéro");
    // Less than before rather than zero, since the fight goes on after the reset and may already
    // have added damage.
    EXPECT_LT(game.fight.session_meter.damage[UnitId::healer], 5000);
    game.stage.tap(Point{600, 400});
    game.pass(0.4f);
    EXPECT_FALSE(game.stage.shows("Infligés"));
    game.tap("stats_handle");
    EXPECT_TRUE(game.stage.shows("remettre la session à zéro")); // the choice stays
    // Going back must close the drawer just as the touch beside it did.
    game.stage.back();
    game.pass(0.4f);
    EXPECT_FALSE(game.stage.shows("Infligés"));
}

TEST(StatsDrawer, is_closed_beside_its_tabs_also_where_words_are_long)
{
    // The translated tab names stand in the same row as Mana, which must stay within reach however
    // wide they get.
    speak(LanguageId::de, {{"Dégâts", "Schaden"}, {"Soins", "Heilung"}, {"Subis", "Erlitten"}});
    TestGame game;
    game.tap("stats_handle");
    EXPECT_TRUE(game.can_touch("Mana"));
    // The language is not part of the test game, so it is put back for the tests that follow.
    speak(LanguageId::fr);
}

TEST(StatsDrawer, counts_no_raid_of_the_server)
{
    TestGame game;
    game.tap("stats_handle");
    // While a mirrored raid runs, both the open drawer and its handle have to go. Afterwards the
    // handle returns, but the drawer stays closed until it is pulled again.
    game.fight.begin_mirror("me", {}, {}, nullptr);
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("Infligés")); // nothing, all the time
    EXPECT_FALSE(game.stage.find("stats_handle"));
    game.fight.end_mirror();
    game.fight.start();
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("Infligés"));
    game.tap("stats_handle");
    EXPECT_TRUE(game.stage.shows("Infligés"));
}

TEST(SpellCard, gives_the_reason_that_the_spells_button_gives)
{
    struct Case {
        char const* what;
        ClassId plays;
        SpellId spell;
        // Runs once the card is already open, so the card has to follow the change and not keep
        // the text it was opened with.
        void (*before)(Combat&);
        char const* button;
        std::string card;
    };
    for (Case const& one : {
             Case{
                 "thin air makes spells dearer", ClassId::priest, SpellId::heal,
                 [](Combat& fight) {
                     fight.thin_air_time = 5;
                     // With 30 mana and 8 missing, the spell costs 38 in thin air.
                     fight.seat_at(0).mana = 30;
                 },
                 "Manque 8 mana", "Il manque 8 mana"},
             Case{"souls", ClassId::necromancer, SpellId::cortege, [](Combat&) {}, "Manque 5 Âmes", "Manque 5 Âmes"},
             Case{
                 "blood that must stay", ClassId::hemomancer, SpellId::heal,
                 [](Combat& fight) {
                     HeroUnit& her = *fight.seat_at(0).unit;
                     // Life and mana are set to the same amount, 20.1 % of her full life, and at
                     // that point the heal is refused.
                     her.hp = fight.seat_at(0).mana = 0.201 * her.max_hp;
                 },
                 "Trop peu de sang", "Trop peu de sang"},
             Case{
                 "a chord is free during the solo", ClassId::bard, SpellId::chord,
                 [](Combat& fight) {
                     fight.seat_at(0).bard.solo_time = 5;
                     // Without any mana the chord can still be played: the button must show a cost
                     // of 0 and no lack.
                     fight.seat_at(0).mana = 0;
                 },
                 "0 mana", with_groups_kept("Rang 0 · sans coût · instantané · recharge 5 s")},
         }) {
        SCOPED_TRACE(one.what);
        TestGame game;
        game.state.healer.become(one.plays, 20);
        game.fight.start();
        game.pass(0.3f);
        Point const spell = game.stage.at(game.state.spells.spell_def(one.spell)->name.str());
        // Holding the spell for 0.7 seconds opens its card, which stays open after the release.
        game.stage.press(spell);
        game.stage.pass(0.7f);
        game.stage.release(spell);
        one.before(game.fight);
        game.stage.pass(0.2f);
        EXPECT_TRUE(game.stage.shows(one.button));
        // The widget is looked up only if it is shown; the order of the two conditions matters.
        EXPECT_TRUE(game.stage.shows("explained") && game.stage.widget("explained").find(one.card));
    }
}

TEST(Boosts, the_season_pass_opens_the_third_speed)
{
    for (bool const premium : {false, true}) {
        TestGame game{{720, 1280}, R"({"speed_pick": 1})"};
        if (premium) {
            game.clock.anchor(1.8e9);
            game.state.season.activate_season_premium();
        }
        std::vector<int> speeds;
        // Starting from speed 1, three taps show the whole cycle: 2, 3, 1 with the pass, and 2, 1,
        // 2 without it.
        for (int i = 0; i < 3; ++i) {
            game.tap("speed");
            speeds.push_back(static_cast<int>(game.state.settings.combat_speed()));
        }
        EXPECT_EQ(speeds, premium ? (std::vector{2, 3, 1}) : (std::vector{2, 1, 2}));
    }
}

TEST(AwayReport, is_doubled_once_by_an_advertisement)
{
    TestGame game;
    double const before = game.state.purse->gold;
    // The gold is credited at once; the report with its offer opens only after the signal below.
    game.state.time_away.apply_offline_seconds(7 * 3600);
    double const credited = game.state.purse->gold;
    ASSERT_GT(credited, before);
    game.state.events.time_away_settled(true);
    game.pass(0.3f);
    game.tap("Doubler avec une pub");
    EXPECT_FALSE(game.stage.shows("Pendant votre absence"));
    // Doubling pays the gain a second time, not the whole purse: from 100 to 400 it must end at
    // 700, which is 2 * 400 - 100. The 1 taken off allows for rounding.
    EXPECT_LT(game.state.purse->gold, 2 * credited - before - 1); // it lasts a moment
    game.pass(2);
    EXPECT_GE(game.state.purse->gold, 2 * credited - before - 1);
}

TEST(AwayReport, pays_the_game_that_earned_it_and_no_attempt)
{
    TestGame game;
    double const before = game.state.purse->gold;
    auto const return_after = [&game](double seconds) {
        game.state.time_away.apply_offline_seconds(seconds);
        game.state.events.time_away_settled(true);
        game.pass(0.3f);
    };
    return_after(7 * 3600);
    double const earned = game.state.purse->gold - before;
    game.tap("Doubler avec une pub");
    // The trial begins while the advertisement still runs, so the reward falls due in the middle
    // of it. During a trial the purse and healer read here are those of the attempt, and they must
    // stay small.
    start_trial(game.game(), ClassId::priest); // while it still runs
    game.pass(2);
    EXPECT_LT(game.state.purse->gold, earned / 10);
    EXPECT_LT(game.state.healer->healer_level, 5);
    pause_trial(game.game());
    // Back in the player's own game the gain has arrived twice; more is allowed, as fights may pay
    // too.
    EXPECT_GE(game.state.purse->gold, before + 2 * earned - 1);

    // An open dialog holds the next report back. When it makes way the trial is running again, so
    // the report must go on waiting until the trial is paused.
    game.game().dialogs.tell("Épreuve", "");
    game.pass(0.3f);
    return_after(3600);
    resume_trial(game.game()); // as what lies open may do
    game.game().dialogs.make_way();
    game.pass(0.3f);
    EXPECT_FALSE(game.stage.shows("Pendant votre absence"));
    pause_trial(game.game());
    game.pass(0.3f);
    EXPECT_TRUE(game.stage.shows("Pendant votre absence"));
}

TEST(SecondWind, is_explained_after_three_falls_since_it_was_switched)
{
    TestGame game{{720, 1280}, R"({"wave": 12, "best_wave_run": 12, "divine": {"second_wind": 1}})"};
    auto const explained = [&game] {
        return game.game().toasts.waits(
            "Bloqué à la vague 12 ? Touchez le cœur de la piste des vagues : sans Second souffle, une défaite fait "
            "reculer d'une vague et l'or revient.");
    };
    fall(game, 2);
    // Switching twice leaves Second Wind as it was but starts the count again. The four falls so
    // far are then only two since the switch, and the next one is the third.
    game.tap("wind");
    game.tap("wind");
    fall(game, 2);
    EXPECT_FALSE(explained());
    fall(game, 1);
    EXPECT_TRUE(explained());
}

TEST(SecondWind, rests_at_a_wall_while_nobody_is_there)
{
    TestGame game{{720, 1280}, R"({"wave": 12, "best_wave_run": 12, "divine": {"second_wind": 1}})"};
    // Second Wind keeps the wave through six falls, as long as the player may still be there.
    fall(game, 6);
    EXPECT_EQ(game.state.waves->wave, 12) << "somebody may be there";
    // Just over ten minutes without a touch. From then on a fall costs one wave, 12 to 11 to 10,
    // while the journal mentions the pause a single time.
    game.stage.step(601);
    fall(game, 1);
    EXPECT_EQ(game.state.waves->wave, 11);
    fall(game, 1);
    EXPECT_EQ(game.state.waves->wave, 10) << "the journal has said it once";
    auto const& lines = game.game().journal.lines();
    EXPECT_EQ(
        std::count_if(
            lines.begin(), lines.end(),
            [](auto const& line) { return line.words.str().find("Second souffle en pause") != std::string::npos; }),
        1);
    // A touch shows that somebody is back, and the next fall costs no wave again.
    game.stage.tap({360, 300});
    fall(game, 1);
    EXPECT_EQ(game.state.waves->wave, 10);
}

TEST(Journal, says_in_a_raid_what_happened_there)
{
    TestGame game;
    game.fight.raid.running = true;
    game.fight.message({"Le Colosse vacille."});
    // Fifty equal failures must end up as one line, or the message before them would not be next
    // to last.
    for (int i = 0; i < 50; ++i) // a key pressed on and on
        game.fight.cast_failed({"Sort en recharge."}, game.fight.healers[0]);
    auto const& lines = game.game().journal.lines();
    // Asserted because size() - 2 is unsigned and would wrap round with fewer than two lines.
    ASSERT_GE(lines.size(), 2u);
    EXPECT_EQ(lines.back().words.str(), "Sort en recharge.");
    EXPECT_EQ(lines[lines.size() - 2].words.str(), "Le Colosse vacille.");
    EXPECT_EQ(lines.back().tag.str(), "Raid");
}

TEST(Journal, still_tells_of_the_fight_while_a_curse_wanders)
{
    TestGame game;
    game.fight.message({"Le Colosse vacille."});
    int spread = 0;
    Connection const counts = game.fight.curse_spread.connect([&spread](int, int) { ++spread; });
    for (int i = 0; i < 60; ++i) {
        // Clearing the curse everywhere gives the next round a fresh one on the first hero. Its
        // spread is due after 0.01 seconds, well within the advance of 0.1, so it can jump in each
        // round.
        for (HeroUnit& hero : game.fight.heroes)
            hero.ailments.curse_time = 0;
        game.fight.afflict(game.fight.heroes[0], Threat::curse, 12);
        game.fight.heroes[0].ailments.curse_spread = 0.01;
        game.fight.advance(0.1);
    }
    // Makes sure that the curse really wandered, otherwise the journal would not have been put to
    // the test.
    EXPECT_GT(spread, 40);
    // The same words are told again because the wave is a new one; the count of 2 below stands for
    // one line in each wave.
    ++game.fight.current_wave;
    game.fight.message({"Le Colosse vacille."});
    auto const& lines = game.game().journal.lines();
    EXPECT_EQ(
        std::count_if(
            lines.begin(), lines.end(), [](auto const& line) { return line.words.str() == "Le Colosse vacille."; }),
        2)
        << "each wave tells its own";
}

TEST(CastBars, say_once_how_a_cast_ended_and_only_in_its_own_fight)
{
    TestGame game;
    game.stage.pass(5); // what begins with a wave has been told
    game.game().toasts.clear();
    game.stage.pass(0.5f);
    EnemyName const name = game.fight.enemies[0].name();
    std::string const line = typeset(fill("%s est interrompu !", {enemy_name(name)}));
    // Sent on its own, the message appears as a line. Together with the end of the cast, as in the
    // lambda below, the cast bar says it and the line must go.
    game.fight.message(Line{line});
    game.stage.pass(0.2f);
    EXPECT_TRUE(game.stage.shows(line));
    auto const interrupt = [&] {
        game.fight.message(Line{line});
        game.fight.enemy_cast_interrupted(name);
        game.stage.pass(0.2f);
        EXPECT_TRUE(game.stage.shows("Interrompu !"));
        EXPECT_FALSE(game.stage.shows(line));
    };
    interrupt();
    game.stage.pass(3);
    EXPECT_FALSE(game.stage.shows("Interrompu !") || game.stage.shows(line));
    // A cast that took hold is told by the bar alone. One that did not leaves the bar silent, so
    // the message has to stay.
    for (bool const took_hold : {true, false}) {
        game.fight.message(Line{line});
        game.fight.enemy_cast_resolved(name, "Salve", took_hold);
        game.stage.pass(0.2f);
        EXPECT_EQ(game.stage.shows("Salve frappe le groupe"), took_hold);
        EXPECT_EQ(game.stage.shows(line), !took_hold);
    }
    interrupt();
    // The new fight starts right after an interruption, while its notice would still be up, and
    // must take it away.
    game.fight.start();
    game.stage.pass(0.3f);
    EXPECT_FALSE(game.stage.shows("Interrompu !"));
}

TEST(CastBars, name_the_healer_as_the_player_does)
{
    TestGame game;
    game.player.profile.edit().player_name = "Elena";
    Seat& healer = game.fight.healers[0];
    healer.unit->hp = 1;
    ASSERT_TRUE(game.fight.cast(SpellId::heal, healer.unit->index));
    game.stage.pass(0.2f);
    // Read after the stage has moved, because the bar shows the time left and that shrinks with
    // each step.
    std::string const left = seconds_text(healer.casting.left);
    EXPECT_TRUE(game.stage.shows(typeset("Soin majeur › Elena · " + left))) << left;
}

TEST(CastBars, leave_free_what_else_is_told_on_the_arenas_edge)
{
    for (Size const size : {Size{720, 1280}, Size{1440, 900}}) {
        TestGame game{size};
        // The fallen hero, the long fight and the player's own cast bring all three widgets to the
        // arena's edge at once, so each pair can be checked for overlap.
        game.fight.heroes[0].alive = false;
        game.fight.wave_fight_time = 160;
        ASSERT_TRUE(game.fight.cast(SpellId::heal, 1));
        game.stage.pass(0.5f);
        Rect const bar = game.stage.widget("own_cast").rect();
        Rect const fallen = game.stage.widget("fallen").rect();
        Rect const clock = game.stage.widget("enrage_clock").rect();
        EXPECT_GT(bar.width, size.width > 720 ? 300 : 200);
        EXPECT_TRUE(common_part(bar, fallen).empty()) << bar.right() << " beside " << fallen.x;
        EXPECT_TRUE(common_part(bar, clock).empty()) << bar.right() << " beside " << clock.x;
        EXPECT_TRUE(common_part(clock, fallen).empty()) << clock.right() << " beside " << fallen.x;
        EXPECT_GT(clock.y, game.game().fight_view.arena().bottom() - Ground::PLATE_ROOM / 2)
            << "under the enemies' health";
    }
}

TEST(Toasts, make_room_for_an_enemys_cast_and_do_not_hop_back)
{
    for (Size const size : {Size{720, 1280}, Size{1560, 720}, Size{1920, 1080}}) {
        TestGame game{size};
        game.game().toasts.clear();
        game.game().toasts.say("Une épée", 9);
        // The calls depend on their order: the toast starts at the top, moves down when a cast
        // begins and must stay down when it ends. Its 9 seconds outlast the three half seconds
        // measured.
        auto const top = [&game](bool casting) {
            game.fight.enemies[0].casting = casting;
            game.stage.pass(0.5f);
            return game.stage.widget("toast").rect().y;
        };
        float const alone = top(false);
        float const below = top(true);
        EXPECT_GT(below, alone) << size.width;
        EXPECT_EQ(top(false), below) << size.width;
    }
}

TEST(Toasts, keep_their_buttons_in_place_until_their_time_is_over)
{
    for (Size const size : {Size{720, 1280}, Size{1920, 1080}}) {
        TestGame game{size};
        Toasts& toasts = game.game().toasts;
        toasts.clear();
        toasts.card([](Box& card) { card.button("Équiper", GREEN_PILL, [] {}); }, 9);
        game.stage.pass(0.5f);
        Point const button = game.stage.at("Équiper");
        bool& casting = game.fight.enemies[0].casting;
        // The disturbances build on one another: the cast goes on through the call and the banner
        // and ends last. The common function type is needed since each lambda has a type of its
        // own.
        for (std::function<void()> const& disturb : std::initializer_list<std::function<void()>>{
                 [&] { casting = true; },
                 [&] { toasts.call("Miasme sur tout le groupe"); },
                 [&] { game.game().fight_view.banner().announce("Vague 4 vaincue", "", Ink::gold); },
                 [&] { casting = false; },
             }) {
            disturb();
            game.stage.pass(0.5f);
            ASSERT_TRUE(game.stage.shows("Équiper")) << size.width;
            EXPECT_EQ(game.stage.at("Équiper").y, button.y) << size.width;
        }
        // Turning the screen is the one case here that may move the toast, which then goes back to
        // 8 below the arena's top.
        game.stage.resize({1558, 720}, {}, 1); // a phone is turned
        game.stage.pass(0.5f);
        EXPECT_EQ(game.stage.widget("toast").rect().y, game.game().fight_view.arena().y + 8) << size.width;
    }
}

TEST(Banners, wait_while_something_would_cover_them)
{
    TestGame game{{720, 1280}, R"({"inventory": [{"uid": 1, "type": "sword"}]})"};
    game.game().go.open(GEAR_PAGE);
    open_weapon(game.game(), 1);
    game.pass(0.4f);
    // The banner is announced while the weapon's sheet covers the arena. It must not be used up
    // unseen, but appear once the sheet is closed.
    game.game().fight_view.banner().announce("Phase 2", "Et maintenant ?", Ink::boss);
    game.stage.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("Phase 2"));
    game.stage.back();
    game.stage.pass(1);
    EXPECT_TRUE(game.stage.shows("Phase 2"));
}
