/*
 * Plays raids and duos as a whole: one or two games, the website and the raid server run in one
 * loop, touches or direct calls drive them, and the screens and the state behind them are checked.
 * meet_for_duo brings two friends into one room, sound_horn opens a guild's raid, and lose_raid
 * starts that raid and then cuts the player off. world.pass steps everybody, while frame steps a
 * single game and leaves the server standing still. The waits give requests time to be answered,
 * so a shorter one can break the steps after it.
 */
#include "screens/board/run_recap.h"
#include "screens/board/side_runs.h"
#include "screens/chat/chat_panel.h"
#include "screens/chat/emotes.h"
#include "screens/mail/post.h"
#include "screens/navigation.h"
#include "screens/raid/raids.h"
#include "screens/toasts.h"
#include "tests/screens/played_together.h"

namespace {

void meet_for_duo(PlayedWorld& world, PlayedGame& zoe, PlayedGame& ali)
{
    // The two must be friends first, since Zoé picks Ali from her friends. She hosts: each of them
    // chooses spells before entering the room, and it is left with both inside and nothing
    // started, as the challenge is Zoé's to start.
    world.befriend(zoe, ali);
    zoe.game().go.open(DUO_PAGE);
    world.pass(0.3);
    for (char const* words : {"pick_friend", "invite", "bring_spells"})
        world.tap(zoe, words);
    EXPECT_TRUE(zoe.shows("En attente d'Ali… L'invitation vient de s'afficher dans sa partie."));
    // Makes Ali's game ask the website now, so that half a second is enough for the invitation to
    // arrive.
    ali.online.friends.refresh();
    world.pass(0.5);
    for (char const* words : {"accept", "bring_spells"})
        world.tap(ali, words);
    EXPECT_TRUE(ali.shows("Zoé lance le défi quand vous êtes prêts."));
}

void start_again(PlayedGame& game) // as a page that is loaded anew
{
    // The title ends the old game, so a Game reference taken before this call is dead after it.
    // The tutor has to be silenced again because the new game starts with its own.
    game.program.open_title();
    ASSERT_TRUE(game.player.load_game(1));
    game.program.open_game();
    game.game().tutor.teaches = false;
}

TEST(Raids, two_friends_play_the_duo_by_a_few_touches)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    // Ali plays on a wide screen and Zoé on a tall one, so the same touches must work in both
    // layouts.
    PlayedGame& ali = world.join("Ali", {1440, 900});
    meet_for_duo(world, zoe, ali);

    // The chat covers the room's line. The start that Ali leaves unanswered brings her back to the
    // room, and each of the two reads her own side of what happened.
    world.tap(ali, "talk");
    EXPECT_FALSE(ali.shows("Zoé lance le défi quand vous êtes prêts."));
    world.tap(zoe, "start_duo");
    world.pass(30); // Ali doesn't answer
    EXPECT_TRUE(ali.shows("Zoé lance le défi quand vous êtes prêts."));
    EXPECT_TRUE(zoe.shows("Votre ami n'était pas prêt : relancez quand vous voulez."));
    EXPECT_TRUE(ali.shows("Vous n'étiez pas prêt : Zoé peut relancer."));

    world.tap(zoe, "start_duo");
    // Spells can still be changed while the countdown runs. Touching "heal" takes it out of the
    // choice, and the fight has to begin with this last choice, not with the one made on entering.
    world.tap(ali, "Changer mes sorts");
    EXPECT_TRUE(ali.shows("Prêt ? 29 s"));
    world.tap(ali, "heal"); // gives it back
    world.tap(ali, "bring_spells");
    world.tap(ali, "ready");
    for (PlayedGame* game : {&zoe, &ali}) {
        EXPECT_EQ(game->game().go.page(), FIGHT_PAGE);
        EXPECT_TRUE(game->game().fight.duo_active());
    }
    EXPECT_FALSE(ali.game().fight.healers[0].allowed_spells.has(SpellId::heal));

    // Neither of them does anything more, so the duo must end by itself; the loop has no limit of
    // its own.
    while (zoe.game().fight.mirrored)
        world.pass(1);
    world.pass(0.5);
    EXPECT_TRUE(zoe.shows("Soins d'Ali"));
    EXPECT_EQ(zoe.game().journal.lines().back().tag.str(), "Duo");
    // Closing the recap leads back to her own fight, which the end of the duo must not have ended.
    world.tap(zoe, "Continuer");
    EXPECT_FALSE(zoe.game().fight.over());
}

TEST(Raids, a_duo_of_nobody_begins_where_friends_are_found)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    zoe.game().go.open(DUO_PAGE);
    world.pass(0.3);
    // With no friend to choose from, the same button leads to the page where friends are made.
    world.tap(zoe, "pick_friend");
    EXPECT_EQ(zoe.game().go.page(), FRIENDS_PAGE);
}

TEST(Raids, a_duo_waits_for_whoever_leaves)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    meet_for_duo(world, zoe, ali);
    ali.game().play->raid_client.say(":gg:");
    world.pass(0.3);
    EXPECT_TRUE(zoe.shows("Ali · " + with_emotes(":gg:")));
    // The room stays open with Ali in it when Zoé leaves. Zoé comes back by herself, chooses
    // spells again and can still start the challenge.
    world.tap(zoe, "Quitter");
    EXPECT_TRUE(ali.shows("Vous attendez Zoé dans la salle du défi.")) << "nobody has invited her";
    world.pass(1);
    for (char const* words : {"join_duo", "bring_spells", "start_duo"})
        world.tap(zoe, words);
    world.tap(ali, "ready");
    // Ali goes right after her "ready", so Zoé may hear of it before she hears of the start. Her
    // duo must begin all the same, with her alone, and Ali's own fight must go on unharmed.
    ali.game().play->raid_client.leave();
    world.pass(0.5);
    EXPECT_TRUE(zoe.shows("Ali a perdu la connexion : vous continuez seul.")) << "before the news of the start";
    EXPECT_TRUE(zoe.game().fight.duo_active());
    EXPECT_FALSE(ali.game().fight.over());

    start_again(ali);
    world.pass(1);
    EXPECT_TRUE(ali.shows("Votre défi avec Zoé est toujours ouvert."));
    EXPECT_FALSE(ali.shows("accept")) << "she has accepted that invitation";
    // A message from her own fight is raised just before she returns. Going back has to take it
    // off the screen, or it would seem to belong to the duo.
    ali.game().fight.wave_enraged();
    world.tap(ali, "go_back");
    EXPECT_TRUE(ali.game().fight.duo_active());
    EXPECT_FALSE(ali.shows("Enrage !")) << "in her own run";
}

TEST(Raids, two_friends_who_wait_for_each_other_find_a_way_together)
{
    auto const invite = [](PlayedGame& host, PlayedGame& guest) {
        host.game().play->invite(
            speaker_token(guest.player.profile->player_id, "raid"), guest.player.profile->player_name);
    };
    // In the first round Zoé has left the room where Ali waits and invites her from a new one. In
    // the second Ali invites Zoé while an invitation from Zoé is already there. Both times the
    // guest's yes must lead to the newer room, "duo-2", and the host's own open call must go.
    for (bool const again : {true, false}) { // else both invite at the same moment
        PlayedWorld world;
        PlayedGame& zoe = world.join("Zoé");
        PlayedGame& ali = world.join("Ali");
        PlayedGame& host = again ? zoe : ali;
        PlayedGame& guest = again ? ali : zoe;
        if (again) {
            meet_for_duo(world, zoe, ali);
            world.tap(zoe, "Quitter");
            world.pass(5); // calls one after the other ring once
        } else {
            world.befriend(zoe, ali);
            invite(zoe, ali);
            world.pass(0.5); // Ali is asked while she asks herself
        }
        invite(host, guest);
        world.pass(1);
        world.tap(guest, "accept");
        EXPECT_EQ(guest.game().play->raid_client.room(), "duo-2");
        EXPECT_TRUE(host.shows("Vous êtes deux : lancez quand vous voulez."));
        EXPECT_FALSE(host.game().raids->invitations.any());
    }
}

TEST(Raids, only_whoever_leaves_a_fight_for_the_menu_is_asked)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    meet_for_duo(world, zoe, ali);
    // In the waiting room nothing would be lost by leaving, so the title comes without a question
    // and program.game() is null. Once the duo has begun, the same call has to ask first.
    leave_for_title(ali.game());
    world.pass(0.5);
    EXPECT_FALSE(ali.program.game()) << "nothing has begun";
    // An ASSERT inside a helper ends only that helper. This wrapper ends the test as well, before
    // it touches a game that was not opened.
    ASSERT_NO_FATAL_FAILURE(start_again(ali));
    world.pass(1);
    world.tap(ali, "go_back");
    world.tap(zoe, "start_duo");
    world.tap(ali, "ready");
    leave_for_title(ali.game());
    world.pass(0.5);
    EXPECT_TRUE(ali.shows("Quitter le défi en duo ? Votre ami continue sans vous."));
}

TEST(Raids, whoever_finds_a_duos_room_empty_calls_her_friend_back)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    world.befriend(zoe, ali);
    zoe.game().go.open(DUO_PAGE);
    world.pass(0.3);
    for (char const* words : {"pick_friend", "invite", "bring_spells"})
        world.tap(zoe, words);
    // Zoé leaves before Ali has accepted, so Ali enters an empty room. The call then goes the
    // other way: Ali becomes the one who waits and Zoé gets the card, instead of both being stuck.
    zoe.game().play->raid_client.leave();
    ali.online.friends.refresh();
    world.pass(1);
    for (char const* words : {"accept", "bring_spells"})
        world.tap(ali, words);
    EXPECT_TRUE(ali.shows("En attente de Zoé… L'invitation vient de s'afficher dans sa partie."));
    world.pass(0.5);
    for (char const* words : {"accept", "bring_spells"})
        world.tap(zoe, words);
    EXPECT_TRUE(zoe.shows("Vous êtes deux : lancez quand vous voulez."));
}

TEST(Raids, a_friends_call_back_does_not_lie_over_the_way_into_her_room)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    meet_for_duo(world, zoe, ali);
    // Zoé returns to the room and thereby calls Ali. In the first round Ali is free and gets the
    // card, but takes her own way back. In the second she has already accepted and is choosing
    // spells, where a card would lie over the button she needs.
    for (bool const at_once : {true, false}) { // else she chooses her spells first
        for (PlayedGame* game : {&zoe, &ali})
            game->game().play->raid_client.leave();
        world.pass(5); // calls one after the other ring once
        if (!at_once)
            ali.game().raids->duo_news.accept(1, "Zoé");
        zoe.game().play->go_back();
        world.pass(1);
        EXPECT_EQ(ali.game().raids->invitations.any(), at_once);
        at_once ? ali.game().play->go_back() : world.tap(ali, "bring_spells");
        world.pass(1);
        EXPECT_TRUE(ali.shows("Zoé lance le défi quand vous êtes prêts."));
        // The same call arrives once more by chat after she has entered. It names the room she is
        // in, so it must not become a card.
        ali.online.chat.duo_invited({.duo = "1", .from = "Zoé"}); // on a slow line, she hears it in the room
        world.pass(0.3);
        EXPECT_FALSE(ali.game().raids->invitations.any());
    }
}

TEST(Raids, a_friend_who_has_come_calls_no_more_from_the_room_before)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    meet_for_duo(world, zoe, ali);
    for (PlayedGame* game : {&zoe, &ali})
        game->game().play->raid_client.leave();
    world.pass(5); // calls one after the other ring once
    // Ali's return to the old room puts a card on Zoé's screen. Zoé opens a new room instead, and
    // when Ali follows her there, that card would lead back to a room that both have left.
    ali.game().play->go_back();
    world.pass(1);
    ASSERT_TRUE(zoe.game().raids->invitations.any());
    zoe.game().play->invite(speaker_token(ali.player.profile->player_id, "raid"), "Ali"); // all the same
    world.pass(1);
    world.tap(ali, "accept");
    EXPECT_TRUE(zoe.shows("Vous êtes deux : lancez quand vous voulez."));
    EXPECT_FALSE(zoe.game().raids->invitations.any());
}

TEST(Raids, friends_who_come_back_at_the_same_moment_are_not_said_to_be_gone)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    meet_for_duo(world, zoe, ali);
    for (PlayedGame* game : {&zoe, &ali})
        game->game().play->raid_client.leave();
    // Both return within the same moment, so each may call the other while neither is in the room
    // yet. That must not end in the message that nobody got the invitation; it may not even wait
    // in the queue of toasts.
    world.pass(1);
    for (PlayedGame* game : {&zoe, &ali})
        game->game().play->go_back();
    world.pass(1);
    EXPECT_TRUE(zoe.shows("Vous êtes deux : lancez quand vous voulez."));
    for (PlayedGame* game : {&zoe, &ali})
        EXPECT_FALSE(game->game().toasts.waits("Personne n'a reçu l'invitation : ils ne sont plus dans le jeu."));
}

TEST(Raids, an_invitation_calls_no_more_once_a_page_has_answered_it)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    world.befriend(zoe, ali);
    zoe.online.duo.invite(speaker_token(ali.player.profile->player_id, "raid"));
    world.pass(0.3);
    ali.online.friends.refresh();
    world.pass(0.5);
    ASSERT_TRUE(ali.shows("Invitation au défi en duo"));
    // The answer is given through duo_news, as a page would do it, and not by the card's own
    // button. The card has to notice, and the choice of spells must be what is left on the screen.
    DuoCall const call = ali.online.duo.state()->invites.front();
    ali.game().raids->duo_news.accept(call.duo, call.name);
    world.pass(0.5);
    EXPECT_FALSE(ali.shows("Invitation au défi en duo"));
    EXPECT_TRUE(ali.stage.find("bring_spells"));
}

TEST(Raids, an_invitation_lies_in_the_middle_while_she_reads_letters)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    world.befriend(zoe, ali);
    ali.game().post.open_mailbox();
    zoe.online.duo.invite(speaker_token(ali.player.profile->player_id, "raid"));
    world.pass(0.3);
    ali.online.friends.refresh();
    world.pass(0.5);
    Widget const* const invitation = ali.stage.find("invitation");
    ASSERT_TRUE(invitation);
    // The mailbox is open, yet the card has to keep to the middle of the free room, within one
    // unit of height.
    EXPECT_NEAR(invitation->rect().middle().y, ali.stage.room().middle().y, 1);
}

TEST(Raids, a_refused_invitation_changes_no_mate)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    meet_for_duo(world, zoe, world.join("Ali"));
    world.tap(zoe, "Quitter");
    // The website knows nobody by this token, so the challenge to Noor comes to nothing. The name
    // of the mate must not change on the mere try, and the way back still has to lead to Ali's
    // room.
    zoe.game().raids->duo_news.challenge({"nobody yet"}, "Noor");
    world.pass(0.3);
    world.tap(zoe, "bring_spells");
    zoe.game().play->go_back();
    world.pass(0.5);
    EXPECT_EQ(zoe.game().play->raid_client.state(), RaidClient::State::waiting);
    EXPECT_EQ(zoe.game().play->mate(), "Ali");
}

TEST(Raids, a_healer_is_chosen_before_her_spells)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    zoe.player.state.load(Json::parse(R"({"ascensions": 9})"));
    zoe.game().raids->pick.open({.ok = "Rejoindre", .then = [] {}});
    world.pass(0.3);
    EXPECT_TRUE(zoe.game().fight.paused) << "nobody can heal meanwhile";
    world.tap(zoe, "druid");
    // Takes one of the six spells out. Going back to the healers and choosing the druid anew fills
    // the choice again, so it shows 6 / 6 and not the 5 from before.
    world.tap(zoe, "shower"); // gives it back
    EXPECT_TRUE(zoe.shows("5 / 6"));
    world.tap(zoe, "Changer de soigneur");
    world.tap(zoe, "druid");
    EXPECT_TRUE(zoe.shows("6 / 6"));
    world.tap(zoe, "bring_spells");
    EXPECT_EQ(zoe.player.profile->raid_class, ClassId::druid);

    // A duo allows five spells, a raid six. Changing from druid to bard must fill the choice to
    // that number, with nothing missing or counted twice because both classes know the same spell.
    for (bool const duo : {true, false}) { // some of her spells are the druid's, too
        zoe.game().raids->pick.open({.ok = "Rejoindre", .duo = duo, .then = [] {}});
        world.pass(0.3);
        world.tap(zoe, "bard");
        EXPECT_TRUE(zoe.shows(duo ? "5 / 5" : "6 / 6"));
        world.tap(zoe, "bring_spells");
    }
}

// Zoé has founded a guild and looks at its raid, which waits for her.
PlayedGame& sound_horn(PlayedWorld& world)
{
    PlayedGame& zoe = world.join("Zoé");
    zoe.online.guild.found("Les Veilleurs");
    // The horn needs the guild, so its founding has to be answered first. The raid is open
    // afterwards, but she has not entered it.
    world.pass(0.2);
    zoe.online.guild.sound_horn();
    zoe.game().go.open(RAID_PAGE);
    world.pass(0.3);
    return zoe;
}

TEST(Raids, nobody_is_in_before_the_server_has_answered)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    zoe.online.guild.enter_raid();
    // Ten frames of her game alone: website answers are still delivered, but the raid server does
    // nothing. She has to stay connecting and may not read that she is in before the server has
    // said so.
    for (int i = 0; i < 10; ++i)
        zoe.frame(1.0f / 30); // and the server stands still
    EXPECT_EQ(zoe.game().play->raid_client.state(), RaidClient::State::connecting);
    EXPECT_FALSE(zoe.shows("Vous êtes dans le raid."));
    world.pass(0.5);
    EXPECT_TRUE(zoe.shows("Vous êtes dans le raid."));
}

TEST(Raids, whoever_talks_in_the_waiting_room_comes_back_to_it)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    for (char const* words : {"enter_raid", "bring_spells", "Discussion"})
        world.tap(zoe, words);
    zoe.stage.back(); // out of the chat
    world.pass(0.3);
    EXPECT_EQ(zoe.game().go.page(), RAID_PAGE);
    // The way through the arena must also lead back to the waiting room's page. From there the
    // first step back closes the page, and the second asks before leaving, because she is still in
    // the raid.
    world.tap(zoe, "icon_combat");
    world.tap(zoe, "Voir le raid");
    EXPECT_EQ(zoe.game().go.page(), RAID_PAGE);
    for (int i = 0; i < 2; ++i) { // out of the page, then out of the empty arena
        zoe.stage.back();
        world.pass(0.5);
    }
    EXPECT_TRUE(zoe.shows("Quitter le raid ? Votre soigneur reste dans le combat, et vous pouvez revenir."));
}

TEST(Raids, the_gift_of_the_day_covers_no_way_into_them)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    // The tutorial has to be over for the gift of the day to come at all, and the game is started
    // anew so that it begins in that state.
    zoe.player.state.lessons.set_tutorial_step(-1);
    start_again(zoe);
    zoe.online.guild.enter_raid();
    zoe.clock.anchor(world.clock.unix_seconds()); // now the gift is due
    for (int i = 0; i < 60; ++i) {
        // The gift lets messages speak first, so they are cleared in every frame. Then being on
        // the way in is what holds it back during these 60 frames, and not a toast.
        zoe.game().toasts.clear();
        zoe.frame(1.0f / 30); // and the server stands still
    }
    EXPECT_EQ(zoe.game().where(), Whereabouts::way_in);
    EXPECT_FALSE(zoe.shows("Cadeau du jour"));
}

TEST(Raids, an_invitation_calls_only_to_a_room_that_is_open)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    PlayedGame& ali = world.join("Ali");
    world.befriend(zoe, ali);
    zoe.game().toasts.clear();
    world.pass(0.5);
    zoe.game().toasts.say("Cadeau offert à Ali.");
    world.tap(zoe, "enter_raid"); // now she chooses her spells for it
    EXPECT_FALSE(zoe.shows("Cadeau offert à Ali."));
    // Raid 1 is called three ways: while she is already choosing spells for it there is no card,
    // and for raid 7, which is not open, there is none either. With the choice closed, the same
    // call for raid 1 must show one.
    for (auto const& [raid, calls] : {std::pair{"1", false}, {"7", false}, {"1", true}}) {
        zoe.online.chat.raid_invited({.raid = raid, .from = "Ali"});
        world.pass(0.3);
        EXPECT_EQ(zoe.game().raids->invitations.any(), calls) << raid;
        zoe.game().raids->pick.close();
    }

    // The second invitation opens a second room, and the card for the first one must not stay
    // behind it. One "Plus tard" therefore has to leave no card at all.
    for (int i = 0; i < 2; ++i) { // whoever invites anew has left the older room
        zoe.game().play->raid_client.leave();
        zoe.online.duo.invite(speaker_token(ali.player.profile->player_id, "raid"));
        world.pass(0.7);
    }
    world.tap(ali, "Plus tard");
    Invitations const& invitations = ali.game().raids->invitations;
    EXPECT_FALSE(invitations.any());
    // A new call for the second room may show again after "Plus tard". An hour later neither the
    // old card nor the same message, delivered once more, may call.
    for (bool const calls : {true, false}) {
        ali.online.chat.duo_invited({.duo = "2", .from = "Zoé"});
        world.pass(0.3);
        EXPECT_EQ(invitations.any(), calls);
        world.clock.advance(3600); // a hidden page keeps the card, and the chat's messages
    }
}

TEST(Raids, whoever_finds_the_room_full_reads_so_and_chooses_no_spells_in_vain)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    for (char const* name : {"Ali", "Noor", "Ida", "Max"}) {
        Gamer& gamer = world.add(name);
        gamer.guild.join(1);
        // World's own pass is called by name to get around the one of PlayedWorld, which would
        // step Zoé's game too. Her page has to stay ignorant of the four who fill the room.
        world.World::pass(0.2);
        gamer.guild.enter_raid();
        world.World::pass(0.3);
    }
    for (char const* words : {"enter_raid", "bring_spells"}) // her page has not heard of them
        world.tap(zoe, words);
    world.pass(5); // until she has read that the website is asked
    EXPECT_TRUE(zoe.shows("Salle complète"));
    zoe.game().toasts.clear();
    // Now her page knows that the room is full, so the touch is answered at once, before she has
    // chosen anything.
    world.tap(zoe, "enter_raid");
    EXPECT_TRUE(zoe.shows("Salle complète"));
    EXPECT_FALSE(zoe.stage.find("bring_spells"));

    world.gamers.back().raid.leave();
    world.World::pass(0.3);
    // The page still holds the room for full after somebody has left. The first touch only makes
    // it ask again, and the second one opens the choice of spells.
    for (int i = 0; i < 2; ++i) // the first touch looks again
        world.tap(zoe, "enter_raid");
    EXPECT_TRUE(zoe.stage.find("bring_spells"));
}

// Zoé fights alone in her guild's raid, until its server is not heard any more.
PlayedGame& lose_raid(PlayedWorld& world)
{
    PlayedGame& zoe = sound_horn(world);
    for (char const* words : {"enter_raid", "bring_spells"})
        world.tap(zoe, words);
    // The fight may start only once she is in the room; the message about the ticket has to be
    // gone by then.
    world.pass(0.5);
    EXPECT_FALSE(zoe.shows("Demande du ticket au site…")) << "she is there";
    world.tap(zoe, "start_raid");
    EXPECT_TRUE(zoe.game().fight.mirrored);
    EXPECT_TRUE(zoe.shows("Le raid commence : 180 s pour abattre le Colosse !"));
    world.pass(5);
    // Only her game gets frames, so to her the server has fallen silent. The client has to give up
    // within 400 frames, about 13 s, and mirrored turns false as her screen returns to her own
    // fight.
    for (int i = 0; i < 400 && zoe.game().fight.mirrored; ++i)
        zoe.frame(1.0f / 30);
    EXPECT_FALSE(zoe.game().fight.mirrored);
    world.pass(0.3);
    return zoe;
}

TEST(Raids, a_lost_connection_leads_back_by_one_touch)
{
    PlayedWorld world;
    PlayedGame& zoe = lose_raid(world);
    // One touch must be enough: her place in the raid and her spells are still known, and the
    // fight on screen is the server's again. From inside it, no trial can be begun beside it.
    world.tap(zoe, "go_back");
    EXPECT_TRUE(zoe.game().fight.mirrored);
    zoe.game().go.open(TRIAL_PAGE);
    world.pass(0.1);
    EXPECT_TRUE(zoe.shows("Vous êtes déjà dans un raid ou un défi : finissez-le d'abord."));
}

TEST(Raids, the_guilds_page_leads_back_without_another_choice_of_spells)
{
    PlayedWorld world;
    PlayedGame& zoe = lose_raid(world);
    zoe.game().go.open(RAID_PAGE);
    world.pass(0.5);
    // The same button that opens the choice of spells for a newcomer leads straight into the fight
    // here, because she has chosen already.
    world.tap(zoe, "enter_raid");
    EXPECT_TRUE(zoe.game().fight.mirrored);
}

TEST(Raids, the_camp_tells_of_the_players_own_wave_meanwhile)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    // Her own run stands at wave 30 while the screen mirrors the raid's fight. The camp must read
    // the wave from her own state, not from the fight that is shown.
    zoe.player.state.waves.reach(30);
    zoe.player.state.waves.stand_at(30);
    for (char const* words : {"enter_raid", "bring_spells", "start_raid"})
        world.tap(zoe, words);
    ASSERT_TRUE(zoe.game().fight.mirrored);
    zoe.game().go.open(CAMP_PAGE);
    world.pass(0.3);
    EXPECT_TRUE(zoe.shows("Vague 30 · Forêt"));
}

TEST(Raids, the_guilds_page_tells_the_end_although_the_website_hears_it_late)
{
    PlayedWorld world;
    PlayedGame& zoe = lose_raid(world);
    zoe.game().go.open(RAID_PAGE);
    world.pass(2);
    // The raid's end is handed to her client by hand while the website still knows nothing of it.
    // Only then does the website learn of the victory, so the page has to ask again by itself to
    // tell it within 3 s.
    zoe.game().play->raid_client.finished({});
    world.pass(0.5);
    world.win_raid();
    world.pass(3);
    EXPECT_TRUE(zoe.shows("Vaincu en 1:40."));
}

TEST(Raids, whoever_comes_too_late_sees_how_it_ended)
{
    PlayedWorld world;
    PlayedGame& zoe = lose_raid(world);
    // 200 s are more than the 180 s of a raid, so it is over by now, but her page has not heard of
    // it. Trying to enter has to bring the result instead of leaving her before a raid that looks
    // open.
    world.pass(200);
    Guild& guild = zoe.online.guild;
    ASSERT_FALSE(guild.state().raid->result) << "it is not asked for that often";
    guild.enter_raid();
    world.pass(0.5);
    EXPECT_TRUE(guild.state().raid->result);
}

TEST(Raids, pay_a_victory_once_however_it_is_heard)
{
    // The order counts: the last two are compared with >= below, as those where the victory is
    // paid through the guild's news and told by a toast. The first three come through the raid
    // client and show the recap.
    enum { at_its_end, in_a_page_that_was_hidden, from_an_older_server, from_her_guild };
    for (auto const how : {at_its_end, in_a_page_that_was_hidden, from_an_older_server, from_her_guild}) {
        PlayedWorld world;
        PlayedGame& zoe = lose_raid(world);
        GameState& state = zoe.player.state;
        state.well.open_well();
        int const before = state.well->pearls;
        world.win_raid();
        // With the day forgotten she cannot tell yet when the victory was, so its pay has to wait
        // for the website without being lost or doubled.
        if (how != at_its_end)
            zoe.clock.forget(); // until the website tells the day
        if (how == from_her_guild)
            world.tap(zoe, "go_back");
        else
            zoe.game().play->raid_client.finished(
                {{.won = true}, how == from_an_older_server ? 0 : world.clock.unix_seconds()});
        world.pass(1);
        EXPECT_EQ(zoe.shows("Perles de lune"), how != from_her_guild) << "in the recap";
        EXPECT_EQ(zoe.shows("Raid : Colosse vaincu ! · +10 perles de lune"), how >= from_an_older_server);
        // The second round comes a day later, after the guild has been asked again. The result is
        // still there to be read, but it may not add another 10 pearls or a second win.
        for (int day = 0; day < 2; ++day) {
            EXPECT_EQ(state.well->pearls, before + 10) << how << day;
            EXPECT_EQ(state.stats[StatId::raids_won], 1) << how << day;
            zoe.clock.anchor(world.clock.unix_seconds() + 86400);
            zoe.online.guild.refresh();
            world.pass(0.5);
        }
    }
}

TEST(Raids, a_page_that_is_loaded_anew_leads_back_into_the_fight)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    for (char const* words : {"enter_raid", "bring_spells", "start_raid"})
        world.tap(zoe, words);
    start_again(zoe);
    // Until the website has answered, the game cannot know whether a raid is waiting. What would
    // lie in the way, like the gift of the day, holds back for that time.
    EXPECT_TRUE(zoe.game().play->awaits_news()) << "so does the gift of the day";
    world.pass(1);
    EXPECT_FALSE(zoe.game().play->awaits_news());
    EXPECT_TRUE(zoe.shows("Le raid de votre guilde est ouvert : rejoignez vos compagnons face au Colosse."));
    world.tap(zoe, "go_back");
    EXPECT_TRUE(zoe.game().fight.mirrored);
}

TEST(Raids, never_take_a_player_out_of_her_trial)
{
    PlayedWorld world;
    PlayedGame& zoe = lose_raid(world);
    // The offer to go back is already on the screen when the trial begins, so hiding it for new
    // trials is not enough: the touch itself has to be refused.
    start_trial(zoe.game(), ClassId::priest);
    world.tap(zoe, "go_back"); // it was offered before
    EXPECT_FALSE(zoe.game().fight.mirrored);
}

TEST(Raids, begin_with_a_free_arena_and_free_hands)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    // Two hours away give her a card that is open when the raid begins, and the pause, the rules
    // and the chat are put over it. All of them have to make way, or she could not heal from the
    // first second.
    zoe.player.state.time_away.apply_offline_seconds(7200);
    zoe.player.state.events.time_away_settled(true);
    world.pass(0.5);
    ASSERT_TRUE(zoe.shows("Pendant votre absence"));
    zoe.game().paused = true;
    zoe.online.guild.enter_raid();
    world.pass(0.5);
    world.tap(zoe, "Règles");
    zoe.game().chat->open();
    zoe.game().play->raid_client.start();
    world.pass(1);
    ASSERT_EQ(zoe.game().where(), Whereabouts::raid);
    for (char const* words : {"Pendant votre absence", "Fermer", "En pause\nTouchez Aventure pour reprendre"})
        EXPECT_FALSE(zoe.shows(words)) << words;
    EXPECT_FALSE(zoe.game().chat->view.open);
    // In a raid the pause must not stop the shared fight, so she can still cast. Her own fight
    // keeps it, and both the pause and the card about her absence are there again after she has
    // left.
    world.tap(zoe, "icon_combat"); // pauses her own fight alone
    EXPECT_TRUE(zoe.game().fight.cast(*zoe.game().fight.healers[0].allowed_spells.begin()));
    zoe.game().play->raid_client.leave();
    world.pass(0.5);
    EXPECT_TRUE(zoe.game().fight.paused);
    EXPECT_TRUE(zoe.shows("Pendant votre absence"));
}

TEST(Raids, close_the_card_run_that_they_call_from)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    zoe.player.state.deck_week.rd_start(ClassId::priest);
    zoe.game().go.open(DECK_PAGE);
    world.pass(0.3);
    world.tap(zoe, "Reprendre le run");
    ASSERT_TRUE(zoe.stage.find("close_deck"));
    // Copied into a string of its own, since it is compared after the music has changed.
    std::string const music{zoe.music.current()};
    zoe.online.guild.enter_raid();
    world.pass(0.5);
    EXPECT_NE(zoe.music.current(), music);
    // The raid must have closed the run's view for good: coming back to the page shows the page
    // itself and not the run lying open over it.
    zoe.game().go.open(DECK_PAGE);
    world.pass(0.5);
    EXPECT_FALSE(zoe.stage.find("close_deck"));
}

TEST(Raids, a_card_run_waits_under_an_accepted_duo)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    ali.player.state.deck_week.rd_start(ClassId::priest);
    ali.game().go.open(DECK_PAGE);
    world.pass(0.3);
    world.tap(ali, "Reprendre le run");
    meet_for_duo(world, zoe, ali);
    // Accepting the duo only covers the card run. When she leaves the waiting room, the run must
    // be open again as she left it.
    world.tap(ali, "Quitter");
    EXPECT_EQ(ali.game().where(), Whereabouts::adventure);
    EXPECT_TRUE(ali.stage.find("close_deck"));

    ali.game().play->go_back();
    world.pass(0.5);
    world.tap(zoe, "start_duo");
    world.tap(ali, "ready");
    // The start takes her to the fight although the run was still open. The run itself stays
    // active in her state, to be resumed later.
    EXPECT_TRUE(ali.game().fight.duo_active());
    EXPECT_EQ(ali.game().go.page(), FIGHT_PAGE);
    EXPECT_TRUE(ali.player.state.deck_week.rd_active());
}

TEST(Raids, whoever_was_called_is_left_in_peace_for_a_while)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    PlayedGame& ali = world.join("Ali");
    zoe.online.guild.found("Les Veilleurs");
    world.pass(0.2);
    ali.online.guild.join(zoe.online.guild.state().guild->code);
    world.pass(0.2);
    zoe.online.guild.sound_horn();
    zoe.game().go.open(RAID_PAGE);
    world.pass(0.3);
    for (char const* words : {"enter_raid", "bring_spells", "call_members", "Ali", "Envoyer l'invitation (1)"})
        world.tap(zoe, words);
    EXPECT_TRUE(ali.shows("Invitation au raid"));
    // Going to another page and back builds the raid's page anew. It still has to remember who was
    // called: Ali is not chosen in advance, and touching her leaves the count at 0.
    zoe.game().go.open(TREASURY_PAGE);
    world.pass(0.3);
    zoe.game().go.open(RAID_PAGE);
    world.pass(0.3);
    world.tap(zoe, "call_members");
    EXPECT_TRUE(zoe.shows("Envoyer l'invitation (0)"));
    world.tap(zoe, "Ali");
    EXPECT_TRUE(zoe.shows("Envoyer l'invitation (0)"));
    ali.online.guild.refresh();
    world.pass(0.3);
    // She joins from her own page without touching the card, which has to go because it is
    // answered by that.
    ali.game().raids->raid_news.join(); // by her guild's page
    world.pass(0.3);
    EXPECT_FALSE(ali.shows("Invitation au raid"));
}

TEST(Raids, what_ends_by_itself_under_a_finger_is_not_answered)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    world.pass(0.3); // the website has told which rooms are open
    Raids& raids = *zoe.game().raids;
    int answers = 0;
    Action const answer = [&answers] { ++answers; };
    // Presses a button, lets its card end while the finger is still down, and releases at the same
    // place. The point is kept, not the widget, which may be gone by the release.
    auto const touch_while = [&](char const* button, Action const& it_ends) {
        world.pass(1);
        ASSERT_TRUE(zoe.stage.find(button));
        Point const at = zoe.stage.find(button)->rect().middle();
        zoe.stage.press(at);
        zoe.frame(1.0f / 60);
        it_ends();
        zoe.stage.release(at);
    };
    // Both answers count in the same number, so 0 at the end means that neither the withdrawn
    // invitation nor the closed choice has run its action.
    raids.invitations.add({.key = "raid-1", .from = "Ali", .accept = answer});
    touch_while("accept", [&] { raids.invitations.withdraw("raid-1"); });
    raids.pick.open({.ok = "Rejoindre", .then = answer});
    touch_while("bring_spells", [&] { raids.pick.close(); });
    EXPECT_EQ(answers, 0);
}

TEST(Raids, invitations_come_one_by_one)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    world.pass(0.3); // the website has told which rooms are open
    Invitations& invitations = zoe.game().raids->invitations;
    std::string heard;
    // The key decides which call is meant: a second one with the same key replaces the first,
    // along with its name and answer. Others wait their turn behind the open one.
    auto const call = [&](char const* key, char const* from) {
        invitations.add({.key = key, .from = from, .accept = [&heard, from] { heard += from; }});
    };
    call("raid-1", "Ali");
    call("raid-2", "Noor");
    call("raid-2", "Ida"); // in place of Noor
    world.pass(59);
    call("raid-1", "Ada"); // the open one again: another minute
    // 61 s after the first call Ali's minute would be over, but Ada's has just begun. Ida's minute
    // starts when her card comes up and not when it was added, so she is still there after Ada.
    world.pass(2);
    EXPECT_TRUE(zoe.shows("Ada"));
    world.tap(zoe, "accept");
    EXPECT_TRUE(zoe.shows("Ida"));
    world.pass(60);
    EXPECT_FALSE(invitations.any());
    EXPECT_EQ(heard, "Ada");
}

TEST(Raids, the_party_waits_a_minute_while_its_player_reads)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    Combat const& fight = zoe.game().fight;
    world.pass(0.3);
    zoe.game().raids->invitations.add({.key = "raid-1", .from = "Ali"});
    world.pass(1);
    EXPECT_TRUE(fight.paused);
    // The key casts a spell, which shows that the player is at the fight. It goes on at once while
    // the card stays, until its own minute has ended too.
    zoe.stage.type(Key::digit_1);
    world.pass(0.2);
    EXPECT_FALSE(fight.paused) << "she goes on healing";
    EXPECT_TRUE(zoe.shows("Ali"));
    world.pass(60);

    zoe.game().recap.raid_ends("Défi en duo", {}, {.report = {.duo = true}});
    world.pass(1);
    // The recap stops the fight for a minute at most. After that the party fights on, but the card
    // stays until she closes it, so no result goes unread.
    EXPECT_TRUE(fight.paused);
    world.pass(60);
    EXPECT_FALSE(fight.paused) << "the card may lie there all night";
    EXPECT_TRUE(zoe.shows("Continuer"));
}

TEST(Raids, the_party_goes_on_waiting_under_the_gift_of_the_day_once_an_invitation_has_gone)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    zoe.player.state.lessons.set_tutorial_step(-1);
    start_again(zoe);
    for (int i = 0; i < 60 && !zoe.shows("Cadeau du jour"); ++i) // it lets messages speak first
        world.pass(1);
    zoe.game().raids->invitations.add({.key = "raid-1", .from = "Ali"});
    world.pass(1);
    // Looked up inside the invitation, as world.tap could find the gift's button with the same
    // words and close the wrong card.
    Point const later = zoe.stage.find("invitation")->find("Plus tard")->rect().middle(); // the gift has one, too
    zoe.stage.press(later);
    zoe.stage.release(later);
    world.pass(0.5);
    EXPECT_FALSE(zoe.shows("Ali"));
    EXPECT_TRUE(zoe.shows("Cadeau du jour"));
    // Both cards held the fight. When one goes, the other must keep it paused, so the end of an
    // invitation may not simply let the fight run.
    EXPECT_TRUE(zoe.game().fight.paused);
}

TEST(Raids, what_waited_through_a_raid_also_gets_its_minute)
{
    PlayedWorld world;
    PlayedGame& zoe = sound_horn(world);
    zoe.game().recap.raid_ends("Défi en duo", {}, {.report = {.duo = true}});
    zoe.online.guild.enter_raid();
    // Longer than the minute a recap holds the fight. As it is not shown while she is in the raid,
    // this time must not count, and it still pauses the fight when it comes up afterwards.
    world.pass(65);
    EXPECT_FALSE(zoe.shows("Continuer"));
    zoe.game().play->raid_client.leave();
    zoe.game().go.open(FIGHT_PAGE);
    world.pass(1);
    EXPECT_TRUE(zoe.shows("Continuer"));
    EXPECT_TRUE(zoe.game().fight.paused);
}

TEST(Raids, a_duo_that_held_out_is_praised_though_its_pearls_must_wait)
{
    PlayedWorld world;
    PlayedGame& zoe = world.join("Zoé");
    for (char const* pearls :
         {"Vos perles sont gardées : elles arrivent une fois le puits aux vœux ouvert.",
          "Les perles et le lien d'amitié arrivent dans un instant, si la journée en a encore pour vous."}) {
        // The time is exactly the one that earns pearls, so the limit itself counts as held out.
        zoe.game().play->raid_client.finished({{.duo = true, .seconds = DUO_PEARL_SECONDS}});
        world.pass(0.3);
        EXPECT_TRUE(zoe.shows(std::string{"Bien joué à vous deux ! "} + pearls));
        // Opened after the first round, so the same result is told twice: once with the well
        // closed, where the pearls are kept, and once with it open, where they depend on what the
        // day still allows.
        zoe.player.state.well.open_well();
    }
}

TEST(Raids, a_recap_tells_how_it_ended)
{
    RaidTally raid{.report = {.held = true, .seconds = 179.6, .monster_left = 0.37, .fighters_alive = 2}};
    // The time is rounded to whole seconds before it is split: 179.6 s become 180 and read 3:00,
    // not 2:59 or 2:60.
    EXPECT_EQ(raid_lines(raid).at(0).value, "3:00");
    EXPECT_EQ(raid_lines(raid).at(1).value, "37\u00a0% de PV restants");
    raid.pearls = 10;
    // Pearls bring a line of their own, and only when there are some; it comes last, as the duo
    // with 5 pearls shows.
    EXPECT_EQ(raid_lines(raid).size(), 5u);
    EXPECT_EQ(raid_lines({.report = {.duo = true, .seconds = 95.9}}).size(), 3u); // the friend healed nobody
    EXPECT_EQ(raid_lines({.report = {.duo = true}, .pearls = 5}).back().value, "+5");
}

} // namespace
