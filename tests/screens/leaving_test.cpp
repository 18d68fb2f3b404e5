// What still fades from the screen when a game is left.
#include "screens/navigation.h"
#include "tests/screens/played_together.h"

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
