// The board of challenges: the dungeon and the weekly challenge, played by touches.
#include "base/date.h"
#include "screens/board/run_recap.h"
#include "screens/board/side_runs.h"
#include "screens/board/trial_rewards.h"
#include "tests/screens/test_game.h"

namespace {

// 20724 whole days, which is 7 * 2961 - 3, so a week begins at this second and the one before
// still belongs to the last week.
constexpr double MONDAY = 1'790'553'600; // 2026-09-28, 00:00 UTC

// Strong enough that the heroes win a dungeon floor while time merely passes, with nobody healing.
// Wave 30 and 500 gold are what the tests expect to find again after a side run.
constexpr std::string_view STRONG =
    R"({"wave": 30, "best_wave_run": 30, "best_wave_ever": 30, "healer_level": 30, "gold": 500,
"hero_levels": {"warrior": {"level": 60, "xp": 0}, "archer": {"level": 60, "xp": 0}},
"hero_upgrades": {"warrior:hp": 60, "warrior:dmg": 60, "archer:hp": 60, "archer:dmg": 60, "healer:hp": 60}})";

void play_until_a_floor_falls(TestGame& game)
{
    // Gives up after 2000 steps of 0.1 seconds, 200 seconds of play. The ASSERT below leaves only
    // this helper, so the test that called it still runs on.
    for (int step = 0; step < 2000 && game.state.dungeon->dungeon.cleared == 0; ++step)
        game.pass(0.1f);
    ASSERT_EQ(game.state.dungeon->dungeon.cleared, 1);
}

void clear_wave(TestGame& game, int wave)
{
    // Reports the wave to the state without a fight, then lets time pass for the screen to answer.
    game.state.waves.register_wave_cleared(wave, 100, 10);
    game.pass(0.3f);
}

} // namespace

TEST(Board, a_dungeon_costs_one_key_and_pays_each_floor_once)
{
    TestGame game{{720, 1280}, STRONG};
    Dungeon const& dungeon = game.state.dungeon;
    game.tap("Défis");
    game.tap("Entrer dans le donjon");
    EXPECT_EQ(game.game().go.page(), FIGHT_PAGE);
    // Entering alone costs nothing; the key goes with the first floor that falls.
    EXPECT_EQ(dungeon.dungeon_keys_left(), 3);
    play_until_a_floor_falls(game);
    EXPECT_EQ(dungeon.dungeon_keys_left(), 2);

    game.tap("Défis");
    EXPECT_TRUE(game.stage.shows("Reprendre (étage 2/5)"));
    double const gold = game.state.purse->gold;
    game.tap("Quitter le donjon");
    game.tap("Oui");
    EXPECT_FALSE(dungeon.dungeon_active());
    // Floor 1 was paid when it fell, so leaving neither adds gold nor takes any back.
    EXPECT_EQ(game.state.purse->gold, gold);
    EXPECT_EQ(dungeon.dungeon_keys_left(), 2);
    EXPECT_TRUE(game.stage.shows("Donjon terminé : 1 étage vaincu sur 5, récompenses gardées."));
    EXPECT_TRUE(game.stage.shows("1 / 5"));
    game.stage.tap("Continuer"); // it came under a finger that meant a hero
    game.stage.back();           // stays until it was read
    EXPECT_TRUE(game.stage.shows("Donjon terminé"));
    game.tap("Continuer");
    EXPECT_FALSE(game.stage.shows("Donjon terminé"));
    EXPECT_EQ(game.fight.current_wave, 30);
}

TEST(Board, a_floor_takes_what_was_told_of_it_along)
{
    TestGame game{{720, 1280}, STRONG};
    enter_dungeon(game.game());
    play_until_a_floor_falls(game);
    // The state counts the floor before the fight has moved on, so this waits until floor 2 is
    // really being fought and its rule was told.
    while (game.fight.current_wave < 2)
        game.pass(0.1f);
    Zone const& zone = game.state.waves.fight_zone(2);
    // Put together from the zone itself, so the test holds whichever zone floor 2 gets.
    std::string const rule = colon(fill("%s · %s", {zone.name, zone.rule_name}), zone.rule_desc.str());
    EXPECT_TRUE(game.game().toasts.waits(rule));
    ask_to_leave_dungeon(game.game());
    game.pass(0.3f);
    game.tap("Oui");
    EXPECT_FALSE(game.game().toasts.waits(rule));
}

TEST(Board, a_dungeon_left_at_once_keeps_its_key)
{
    TestGame game{{720, 1280}, STRONG};
    bool left = false;
    game.game().leave = [&left] { left = true; };
    game.player.profile.set_player_name("Ondine");
    enter_dungeon(game.game());
    game.game().go.open(SETTINGS_PAGE);
    game.pass(0.3f);
    game.tap("Retour au menu");
    // Inside a dungeon the way to the menu first asks about the dungeon and only ends that. The
    // game itself is left by the second touch, once the recap is closed.
    EXPECT_TRUE(game.stage.shows("Quitter le donjon ? Aucun étage n'est vaincu : votre clé est conservée."));
    game.tap("Oui");
    EXPECT_TRUE(game.stage.shows("Donjon terminé sans victoire : votre clé est conservée."));
    EXPECT_EQ(game.state.dungeon.dungeon_keys_left(), 3);
    EXPECT_TRUE(game.player.profile.scores.pending_scores().empty());
    EXPECT_FALSE(left);
    game.tap("Continuer");
    game.tap("Retour au menu");
    EXPECT_TRUE(left);
}

// Three changes of run are tried: out of a dungeon, into an attempt, and out of an attempt because
// all heroes fell. After each, the last announcement of the run before must be gone.
TEST(Board, what_a_run_announced_is_not_told_after_it_was_left)
{
    TestGame game{{720, 1280}, R"({"best_wave_ever": 60})"};
    enter_dungeon(game.game());
    game.pass(0.5f);
    ASSERT_TRUE(game.stage.shows("Étage 1"));
    ask_to_leave_dungeon(game.game());
    game.pass(0.3f);
    game.tap("Oui");
    game.tap("Continuer");
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("Étage 1"));
    game.fight.wave_cleared(1, 100, 100);
    game.pass(0.5f);
    ASSERT_TRUE(game.stage.shows("Vague 1 terminée"));
    start_trial(game.game(), ClassId::priest);
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("Vague 1 terminée"));
    game.fight.wave_enraged();
    for (HeroUnit& hero : game.fight.heroes.now())
        game.fight.hurt(hero, {.amount = 1e18});
    game.pass(0.5f);
    game.tap("Continuer");
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("Enrage !"));
}

TEST(Board, the_dungeon_opens_at_wave_25)
{
    // The last wave that keeps it shut and the first that opens it. The best wave ever decides,
    // and the record holds nothing else.
    for (int const wave : {24, 25}) {
        TestGame game{{720, 1280}, R"({"best_wave_ever": )" + std::to_string(wave) + "}"};
        game.tap("Défis");
        EXPECT_EQ(game.stage.shows("Ouvre à la vague 25"), wave < 25);
        EXPECT_EQ(game.stage.shows("Entrer dans le donjon"), wave >= 25);
    }
}

TEST(Board, an_attempt_keeps_a_card_and_waits_while_the_main_game_goes_on)
{
    TestGame game{{720, 1280}, STRONG};
    GameState& state = game.state;
    game.game().go.open(TRIAL_PAGE);
    game.pass(0.3f);
    game.tap("Lancer l'épreuve");
    game.tap("Prêtresse");
    ASSERT_TRUE(state.trial.trial_running());
    EXPECT_EQ(state.waves->wave, 1);
    // There is no ascending out of an attempt, so the page refuses to open.
    EXPECT_FALSE(game.game().go.open(ASCENSION_PAGE));

    clear_wave(game, 5);
    ASSERT_TRUE(game.stage.shows("Vague 5 franchie !"));
    game.stage.back();
    game.pass(0.3f);
    EXPECT_TRUE(game.game().toasts.waits("Gardez d'abord une carte."));
    // The cards are dealt, so the test reads which one came first and looks for its words instead
    // of fixed ones.
    BoonId const card = state.trial_cards->trial_offer.front();
    std::string const name{find_trial_card(card)->name.str()};
    game.tap(name);
    std::string const effect = state.trial_cards.trial_card_text(*find_trial_card(card), 1);
    EXPECT_GT(game.stage.widget(effect).rect().width, 600) << "a long one is cut on its card";
    game.tap("Garder : " + name);
    EXPECT_EQ(state.trial_cards.trial_copies(card), 1);
    EXPECT_FALSE(game.stage.shows("Vague 5 franchie !"));

    clear_wave(game, 10);
    float const chip = game.stage.at(name + " · niv. 1/4").x;
    EXPECT_NEAR(chip, game.stage.at("keep_card").x, 1) << "what is held stands beside the middle";
    game.game().toasts.hint("Un sort de l'épreuve");
    pause_trial(game.game()); // with an offer on the table
    game.pass(0.3f);
    // Wave 10 was cleared, so it waits at wave 11. The hint given during the attempt is dropped,
    // while the message about the pause stays.
    EXPECT_TRUE(game.game().toasts.waits(
        "Épreuve en pause à la vague 11 : reprenez-la dans Défis d'ici la fin de la semaine."));
    EXPECT_FALSE(game.game().toasts.waits("Un sort de l'épreuve"));
    EXPECT_EQ(state.waves->wave, 30);
    EXPECT_EQ(state.purse->gold, 500);
    EXPECT_FALSE(game.stage.shows("Vague 10 franchie !"));
    game.tap("Défis"); // opens where something waits
    game.tap("Reprendre (vague 11)");
    EXPECT_EQ(state.waves->wave, 11);
    // Resuming brings back both the card that was kept and the offer that was still open when she
    // paused.
    EXPECT_EQ(state.trial_cards.trial_copies(card), 1);
    EXPECT_TRUE(game.stage.shows("Vague 10 franchie !"));
}

TEST(Board, however_many_cards_are_held_a_low_screen_has_room_to_keep_one)
{
    constexpr Size PHONE{1558, 720};
    constexpr Size LAPTOP{1844, 844};
    struct Case {
        Size screen;
        Page const& page; // those to read are drawn larger
        float covered = 0;
    };
    for (Case const& one : {Case{PHONE, FIGHT_PAGE}, Case{PHONE, SETTINGS_PAGE, 50}, Case{LAPTOP, FIGHT_PAGE}}) {
        TestGame game{one.screen, STRONG};
        game.stage.resize(one.screen, {0, 0, 0, one.covered}, 1);
        start_trial(game.game(), ClassId::priest);
        TrialCards& cards = game.state.trial_cards;
        // Waves 5 to 195 make 39 offers. Taking the card with the fewest copies each time spreads
        // them over as many different cards as possible, so the display of held cards grows as
        // large as it can before wave 200 deals the last offer.
        for (int wave = 5; wave < 200; wave += 5) {
            game.state.waves.register_wave_cleared(wave, 100, 10);
            std::vector<BoonId> const offer = cards->trial_offer;
            cards.take_trial_card(*std::min_element(offer.begin(), offer.end(), [&cards](BoonId a, BoonId b) {
                return cards.trial_copies(a) < cards.trial_copies(b);
            }));
        }
        game.game().go.open(one.page);
        clear_wave(game, 200);
        game.stage.tap(find_trial_card(cards->trial_offer.front())->name.str());
        game.pass(0.3f);
        Rect const button = game.stage.widget("keep_card").rect();
        EXPECT_LE(button.bottom(), game.stage.room().bottom());
        game.stage.tap("keep_card");
        // An empty offer proves that the touch reached the button, not just that it lies within
        // the room.
        EXPECT_TRUE(cards->trial_offer.empty());
    }
}

TEST(Board, an_attempt_of_an_unknown_class_still_shows)
{
    TestGame game{
        {720, 1280},
        R"({"challenge": {"week": "W2900"}, "trial_paused": {"week": "W2900", "wave": 7, "healer_class": "juggler"}})"};
    ASSERT_TRUE(game.state.trial.trial_waits());
    game.game().go.open(TRIAL_PAGE);
    game.pass(0.3f);
    // A class that the game does not know is read as priest, while the wave of the waiting attempt
    // is kept.
    EXPECT_EQ(waiting_attempt(game.game()).healer_class, ClassId::priest);
    EXPECT_TRUE(game.stage.root().find("Reprendre (vague 7)"));
}

TEST(Board, an_attempt_brings_nothing_back_but_its_record)
{
    TestGame game{{720, 1280}, STRONG};
    start_trial(game.game(), ClassId::priest);
    clear_wave(game, 3);
    game.game().go.open(TRIAL_PAGE);
    game.pass(0.3f);
    game.tap("Terminer l'épreuve");
    game.tap("Oui");
    EXPECT_TRUE(game.stage.shows("Épreuve terminée"));
    EXPECT_TRUE(game.stage.shows("Vagues franchies"));
    EXPECT_FALSE(game.stage.shows("Or"));
    // The attempt's own gold is not carried over, so the recap has no line for it and the purse
    // still holds 500.
    EXPECT_EQ(game.state.purse->gold, 500);
    game.tap("Continuer");
    EXPECT_TRUE(game.stage.shows("Record de la semaine : vague 3"));
}

TEST(Board, an_attempt_ends_with_its_week)
{
    TestGame game{{720, 1280}, STRONG};
    // The last day of the week. The attempt must first survive a stretch of time here, so that its
    // end below can only come from the new week.
    game.clock.anchor(MONDAY + 6 * DAY_SECONDS);
    game.pass(1.2f);
    start_trial(game.game(), ClassId::priest);
    game.pass(1.2f);
    EXPECT_TRUE(game.state.trial.trial_running());
    // One second into the next week. The state by itself only reports that the week is over; with
    // the screens running, the attempt is ended and its recap shown.
    game.clock.anchor(MONDAY + 7 * DAY_SECONDS + 1);
    game.pass(1.2f);
    EXPECT_FALSE(game.state.trial.trial_running());
    EXPECT_TRUE(game.stage.shows("Semaine close"));
}

TEST(Board, a_recap_tells_only_what_happened)
{
    EXPECT_TRUE(recap_lines({}).empty());

    SideRunResult fall;
    fall.tally.sums[TallyKey::deaths] = 2;
    EXPECT_EQ(recap_lines(fall).size(), 3u); // healing and rescues stand beside the falls, even at nothing

    SideRunResult dungeon;
    dungeon.tally.floors = 2;
    dungeon.tally.grades = {Grade::A, Grade::S};
    dungeon.tally.sums[TallyKey::sold_gold] = 1500;
    std::vector<RecapLine> const lines = recap_lines(dungeon);
    // One line each for floors, grades and sold gold. Nobody fell, so the lines about falls,
    // healing and rescues are left out.
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_EQ(lines[0].value, "2 / 5");
    EXPECT_EQ(lines[1].value, "");
    EXPECT_EQ(lines[2].value, "+1,5K or");
}

TEST(Board, taking_part_is_paid_from_the_first_wave_on)
{
    EXPECT_EQ(trial_standing(0, true).tier, -1);
    // No wave gives no tier at all, shown by -1, while a single wave is enough for tier 4. The
    // flag changes the words for the same wave.
    EXPECT_EQ(trial_standing(1, true).tier, 4);
    EXPECT_NE(trial_standing(1, true).text, trial_standing(1, false).text);
}
