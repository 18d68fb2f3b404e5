// What still fades from the screen when a game is left.
#include "screens/navigation.h"
#include "tests/screens/played_together.h"
#include "tests/screens/test_program.h"

TEST(Chat, its_window_may_fade_after_the_game_is_left)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    world.pass(0.5);
    zoe.game().go.open(FIGHT_PAGE);
    zoe.game().chat->open();
    world.pass(0.5);
    ASSERT_TRUE(zoe.stage.find("chat_field"));
    for (int i = 0; i < 2; ++i) { // closes the window, then leaves
        zoe.stage.type(Key::back);
        zoe.frame(1.0f / 60);
    }
    ASSERT_TRUE(zoe.player.load_game(1)); // and looks in again for a moment
    zoe.program.open_game();
    zoe.frame(1.0f / 60);
    zoe.program.open_title();
    for (int i = 0; i < 30; ++i)
        zoe.frame(1.0f / 60);
    EXPECT_FALSE(zoe.program.game());
}

TEST(Program, keeps_a_game_while_what_fades_of_it_still_moves)
{
    TestProgram program;
    program.tap("Nouvelle partie");
    auto part = std::make_shared<int>();
    std::weak_ptr<int> const game = part;
    program.program.game()->game().set_language = [part = std::move(part)](LanguageId) {};
    program.program.game()->game().leave();
    for (float const seconds : {0.02f, 0.02f, 0.02f, 0.05f, 0.25f}) { // the title's first pictures may take long
        program.program.frame(seconds);
        EXPECT_FALSE(game.expired());
        program.stage.step(seconds);
    }
    program.pass(0.5);
    EXPECT_TRUE(game.expired());
}
