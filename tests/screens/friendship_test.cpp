/*
 * Runs two whole games side by side in one world, so that what one player does reaches the other
 * through the website they share. Actions of one are followed by time for the world, in which
 * requests go out and the other game hears of them; only then is the other screen checked. One
 * story follows a friendship from the chat to gifts and boards, the other breaks the website and
 * then the friendship itself.
 */
#include "screens/chat/chat_panel.h"
#include "screens/navigation.h"
#include "tests/screens/played_together.h"

namespace {

TEST(Friendship, begins_in_the_chat_and_compares_boards)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali", {1440, 900});
    world.pass(4);
    world.tap(zoe, "chat_feed");
    world.tap(zoe, "chat_field");
    zoe.stage.type("Un raid ? :gg:");
    world.tap(zoe, "chat_send");

    world.tap(ali, "chat_feed");
    world.tap(ali, "Zoé"); // over what she said
    world.tap(ali, "add_friend");
    EXPECT_TRUE(ali.shows("Demande envoyée : en attente de sa réponse."));
    world.tap(ali, "Fermer");

    zoe.game().go.open(FRIENDS_PAGE);
    world.pass(1);
    world.tap(zoe, "Accepter");
    world.tap(zoe, "Offrir");
    EXPECT_TRUE(zoe.shows("Tous offerts"));

    ali.game().go.open(FRIENDS_PAGE);
    world.pass(1);
    // Noted before the gift is opened, so that the check below counts only what the gift brings.
    int const shards = ali.player.state.purse->shards;
    world.tap(ali, "open_gifts");
    EXPECT_TRUE(
        ali.shows("Zoé vous a offert un cadeau. Chaque cadeau vaut 1 éclat. Vous pouvez en recevoir 5 par jour."));
    world.tap(ali, "Récupérer");
    world.pass(1);
    EXPECT_EQ(ali.player.state.purse->shards, shards + FRIEND_GIFT_SHARDS);
    EXPECT_TRUE(ali.shows("Récupéré"));

    // Both sides are checked, since each game keeps a list of its own and the board must hold the
    // player as well as the friend.
    for (PlayedGame* game : {&zoe, &ali}) {
        game->game().go.open(PROGRESS_PAGE);
        world.pass(1);
        world.tap(*game, "Amis");
        for (char const* there : {"Zoé", "Ali", "2 joueurs"})
            EXPECT_TRUE(game->shows(there)) << there;
    }
}

TEST(Friendship, does_not_end_where_the_website_is_out_of_order)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    world.befriend(zoe, ali);
    zoe.game().go.open(FRIENDS_PAGE);
    world.pass(1);
    // From here on the website answers with an error, until 0 gives it back its normal replies.
    world.site_says = 503;
    world.tap(zoe, "Offrir");
    EXPECT_TRUE(zoe.shows("Le site n'a pas répondu : réessayez dans un instant."));
    world.site_says = 0;
    // Ali ends the friendship, and Zoé's game then still tries to give. The refusal has to reach
    // her as words. Each player is addressed by a token made from the player's id, not by name.
    ali.online.friends.part({.token = speaker_token(zoe.player.profile->player_id, "raid")});
    world.pass(4);
    zoe.online.friends.give({.token = speaker_token(ali.player.profile->player_id, "raid")});
    world.pass(0.5);
    EXPECT_TRUE(zoe.shows("Ce joueur n'est plus disponible."));
}

} // namespace
