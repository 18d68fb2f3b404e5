/*
 * Checks the chat from single lines up to a real connection: how emotes and days are written, how
 * the panel shares the screen with the fight, lessons and a keyboard, and what becomes of a line
 * that cannot be sent. Most panel tests put lines straight into the channel through ChattingGame,
 * whose website refuses every request. RefusedGame runs a socket server inside the test and
 * answers the client by hand. Nothing moves by itself in either: a test changes something, lets
 * time go by with pass or hear, and only then looks.
 */
#include "base/date.h"
#include "net/socket_server.h"
#include "screens/chat/chat_lines.h"
#include "screens/chat/chat_panel.h"
#include "screens/chat/emotes.h"
#include "screens/toasts.h"
#include "tests/screens/social_game.h"

namespace {

TEST(Emotes, are_pictures_only_where_their_names_stand)
{
    struct Case {
        char const* written;
        int letters; // as drawn
        bool alone;
    };
    // A known emote counts as one character, so ":gg: :love:" is 1 + 1 + 1 = 3, while the unknown
    // ":nobody:" keeps its 8 letters. Brackets are plain letters and the emote between them is
    // still replaced: 5 + 1 + 6 = 12. Spaces may stand between emotes, but spaces alone are not
    // emotes.
    for (Case const& each :
         {Case{":gg:", 1, true}, Case{":gg: :love:", 3, true}, Case{"Oui :gg:", 5, false}, Case{":nobody:", 8, false},
          Case{"[img]:gg:[/img]", 12, false}, Case{"  ", 2, false}, Case{"👍🏽 ❤️", 3, true},
          Case{"Oui 👨‍👩‍👧", 4, false}, Case{"🚲", 1, false}}) {
        std::string const drawn = with_emotes(each.written);
        EXPECT_EQ(count_characters(drawn), each.letters) << each.written;
        EXPECT_EQ(only_emotes(drawn), each.alone) << each.written;
    }
}

TEST(ChatLines, stand_under_their_days)
{
    double const noon = 1798804800; // on 1 January
    // 43200 seconds before noon is midnight, the first moment that still counts as today. One
    // second earlier is yesterday, and days before that are written as day and month, also across
    // the new year.
    EXPECT_EQ(day_name(noon - 43200, noon).str(), "Aujourd'hui");
    EXPECT_EQ(day_name(noon - 43201, noon).str(), "Hier");
    EXPECT_EQ(day_name(noon - 3 * DAY_SECONDS, noon).str(), "29/12");
}

// A game with its online half; the website never answers, and other players' lines are put into the chat by hand.
struct ChattingGame : TestGame {
    explicit ChattingGame(Size size = {720, 1280}) : TestGame{size}
    {
        // The game only points to its online half, which belongs to this struct. The members exist
        // by the time this body runs, but not yet while TestGame is being built.
        game().online = &online;
        game().play = &play;
        game().chat = &panel.emplace(game());
        player.profile.edit().player_name = "Zoé";
        // The player is "me" in this channel, so lines from "me" are her own.
        online.chat.world.begin({}, {"me"}, 2);
        pass(0.2f);
    }
    // The line goes straight into the world channel with its sender's id as the name, and always
    // with the same time. The short pass lets the panel take it up.
    void hear(std::string const& from, std::string const& text)
    {
        online.chat.world.add({.player = from, .name = from, .text = text, .at = 1798761600});
        pass(0.2f);
    }

    // Each of these members is built from the ones above it, so their order must stay as it is.
    DirectHttp http{[](HttpRequest const&) { return HttpReply{.status = 502}; }};
    Requests requests{http};
    Website site{requests, clock, {"http://vornelle.test", "game"}};
    Online online{site, player, files};
    OnlinePlay play{online, fight};
    std::optional<ChatPanel> panel;
};

TEST(ChatPanel, tells_how_many_lines_are_new)
{
    ChattingGame game;
    game.hear("Ali", "Salut !");
    game.hear("me", "GG !");
    game.hear("Ali", "Un raid ?");
    // Three lines have come, but her own is not counted as new.
    EXPECT_TRUE(game.stage.shows("Chat · 2"));
    game.tap("chat_feed");
    EXPECT_TRUE(game.stage.shows("Un raid ?"));
    EXPECT_EQ(game.panel->unread(), 0);
    game.tap("chat_close");
    EXPECT_TRUE(game.stage.shows("Chat"));
    game.tap("chat_fold");
    game.hear("Ali", "Encore là");
    EXPECT_TRUE(game.stage.shows("Encore là")); // over the fight, and so it is read
    EXPECT_EQ(game.panel->unread(), 0);
}

TEST(ChatPanel, its_last_lines_stand_below_the_party_on_computers)
{
    for (Size const size : {Size{1844, 1037}, Size{1920, 1080}}) {
        ChattingGame game{size};
        for (int i = 0; i < 4; ++i)
            game.hear("Ali", "Ligne " + std::to_string(i));
        game.panel->fold(false);
        game.pass(0.5f);
        Rect const feed = game.stage.widget("chat_feed").rect();
        EXPECT_TRUE(game.stage.shows("Ligne 0")) << size.width;
        // An empty common part means that the two rectangles do not overlap.
        EXPECT_TRUE(common_part(feed, game.game().fight_view.arena()).empty()) << size.width;
        EXPECT_TRUE(common_part(feed, game.game().fight_view.party()).empty()) << size.width;
    }
}

TEST(ChatPanel, leaves_the_party_free_and_the_last_line_over_a_keyboard)
{
    for (Size const size : {Size{720, 1280}, Size{1280, 720}, Size{1440, 900}, Size{1920, 1080}}) {
        ChattingGame game{size};
        // The lines are added without hear, which would let 0.2 seconds pass for each of them.
        for (int i = 0; i < 40; ++i)
            game.online.chat.world.add({.player = "Ali", .name = "Ali", .text = "Ligne " + std::to_string(i)});
        game.panel->open();
        game.pass(0.5f);
        Rect const window = game.stage.widget("chat_window").rect();
        Rect const party = game.game().fight_view.party();
        EXPECT_TRUE(common_part(window, party).empty()) << size.width;
        EXPECT_TRUE(game.can_touch("Ligne 39")) << size.width;

        // The keyboard is played by a lower inset of 42 percent, so what is needed for writing
        // must end within the upper 58: on a screen 1280 high, above 742.4.
        game.stage.resize(size, {0, 0, 0, size.height * 0.42f}, 1);
        game.pass(0.5f);
        for (char const* seen : {"Ligne 39", "chat_field", "chat_send"}) {
            EXPECT_TRUE(game.can_touch(seen)) << seen << " at " << size.width;
            EXPECT_LT(game.stage.widget(seen).rect().bottom(), size.height * 0.58f) << seen << " at " << size.width;
        }
        EXPECT_LT(game.stage.widget("chat_send").rect().bottom(), game.stage.widget("chat_window").rect().bottom())
            << size.width;
    }
}

TEST(ChatPanel, shows_its_title_beside_a_hint_also_while_nobody_has_spoken)
{
    for (bool const spoken : {false, true}) {
        ChattingGame game;
        if (spoken)
            game.hear("Ali", "Salut !");
        // Messages from the start of the game are removed, so that the hint is the one on show.
        game.game().toasts.clear();
        game.panel->open();
        game.game().toasts.hint("Essai");
        game.pass(0.5f);
        EXPECT_GT(game.stage.widget("Essai").rect().y, game.stage.widget("Discussion").rect().bottom()) << spoken;
    }
}

TEST(ChatPanel, is_covered_by_no_lesson)
{
    for (Size const size : {Size{720, 1280}, Size{1280, 720}, Size{1920, 1080}}) {
        ChattingGame game{size};
        Tutor& tutor = game.game().tutor;
        game.hear("Ali", "Salut !");
        game.game().toasts.clear(); // a hint goes first
        tutor.start("spell_info");
        game.pass(0.5f);
        EXPECT_TRUE(game.stage.shows("lesson"));
        game.tap("chat_feed");
        EXPECT_FALSE(game.stage.shows("lesson")) << size.width;
        game.panel->close();
        game.pass(0.5f);
        EXPECT_TRUE(game.stage.shows("lesson")) << size.width;
        // The lesson may have several steps. Each round notes the deed and taps to skip, until the
        // tutor has nothing left to play and the next lesson can start.
        while (tutor.plays())
            tutor.note(Deed::info), game.tap("Passer la leçon");

        tutor.start("chat"); // it speaks of the window
        game.pass(0.5f);
        game.tap("chat_feed");
        // Unlike the lesson before, this one stays while the window is open, so it has to stand
        // beside it.
        Rect const window = game.stage.widget("chat_window").rect();
        EXPECT_TRUE(common_part(window, game.stage.widget("lesson").rect()).empty()) << size.width;
        game.stage.resize(size, {0, 0, 0, size.height * 0.42f}, 1); // a keyboard
        game.pass(0.5f);
        EXPECT_TRUE(game.can_touch("chat_send")) << size.width;
        game.panel->close();
        game.pass(0.5f);
        EXPECT_FALSE(tutor.plays()) << size.width;
    }
}

TEST(ChatPanel, keeps_its_place_while_somebody_reads_above)
{
    ChattingGame game;
    for (int i = 0; i < 100; ++i)
        game.online.chat.world.add({.player = "Ali", .name = "Ali", .text = "Ligne " + std::to_string(i)});
    game.panel->open();
    game.pass(0.5f);
    EXPECT_FALSE(game.stage.shows("chat_jump"));
    // Turning the wheel leaves the end of the list, and from then on new lines must not move what
    // is being read. The pass of a second lets the scrolling come to rest before the place is
    // noted.
    game.stage.wheel(game.stage.at("Ligne 99"), 5);
    game.pass(1);
    float const place = game.stage.at("Ligne 90").y;
    game.hear("Ali", "Dernière");
    EXPECT_FALSE(game.can_touch("Dernière"));
    EXPECT_NEAR(game.stage.at("Ligne 90").y, place, 1);
    game.tap("chat_jump");
    EXPECT_TRUE(game.can_touch("Dernière"));
    EXPECT_FALSE(game.stage.shows("chat_jump"));
}

TEST(ChatPanel, shows_what_is_new_as_its_tab_is_chosen)
{
    ChattingGame game;
    // The cached guild belongs to the same player id that the profile gets below. Both are set
    // before the guild's frame runs, so that it finds them together.
    game.player.profile.edit().guild_cache =
        Json::parse(R"({"player_id": "zoe", "state": {"guild": {"name": "Les Veilleurs"}}})");
    game.player.profile.edit().player_id = {"zoe"};
    game.online.guild.frame(0);
    game.online.chat.guild.add({.player = "Ali", .name = "Ali", .text = "Bonjour"});
    for (int i = 0; i < 40; ++i)
        game.online.chat.world.add({.player = "Ali", .name = "Ali", .text = "Ligne " + std::to_string(i)});
    game.panel->open();
    game.pass(0.5f);
    game.stage.wheel(game.stage.at("Ligne 39"), 5);
    game.pass(0.5f);
    game.panel->choose(ChatChannel::guild);
    game.hear("Ali", "Dernière");
    // The world list was left scrolled up, so its new line is only counted. Choosing the tab again
    // goes to the newest line instead of the old place.
    EXPECT_TRUE(game.stage.shows("Monde (1)"));
    game.panel->choose(ChatChannel::world);
    game.pass(0.5f);
    EXPECT_TRUE(game.can_touch("Dernière"));
}

TEST(ChatPanel, lets_whoever_clicks_in_it_write_on)
{
    ChattingGame game{{1920, 1080}};
    game.panel->open();
    game.pass(0.5f);
    game.tap("Merci !");
    game.stage.type("Salut");
    // The quick phrase does not go into the draft, and the letters typed after it arrive without a
    // touch on the field.
    EXPECT_EQ(game.panel->view.draft, "Salut");
}

TEST(ChatPanel, keeps_what_nobody_would_hear)
{
    ChattingGame game;
    game.panel->open();
    game.pass(0.3f);
    game.panel->view.draft = "Bonjour";
    // The draft was set behind the panel's back, so it gets a moment to show it before the button
    // is tapped.
    game.pass(0.2f);
    game.tap("chat_send");
    EXPECT_EQ(game.panel->view.draft, "Bonjour");
    EXPECT_TRUE(game.stage.shows("Connexion au salon…"));
}

// A game whose chat server lets everybody in and refuses each line.
struct RefusedGame : SocialGame {
    RefusedGame()
    {
        game().chat = &panel.emplace(game());
        // The server must listen before the client connects, because the ticket's answer names its
        // port. The two seconds of hear then carry the ticket, the connection and the joining
        // through.
        open_server();
        online.chat.connect();
        hear(2);
    }
    void open_server() // each time at another port
    {
        guests.clear();
        // The new server is listening before the assignment destroys the old one, so the two
        // cannot share a port.
        server = SocketServer::listen({.local_only = true});
        says["/api/chat/ticket"] = R"({"url": "ws://127.0.0.1:)" + std::to_string(server->port()) +
            R"(", "ticket": "{\"exp\": 2e9}", "sig": "x"})";
    }
    // Plays both ends in steps of 0.1 seconds: the website's answers are delivered, the client
    // gets its frame, new connections are accepted and every waiting message is answered. A
    // request to join is granted, anything else is refused as too fast. The seconds are the chat's
    // time, so 130 of them need no real waiting.
    void hear(double seconds)
    {
        for (; seconds > 0; seconds -= 0.1) {
            requests.deliver();
            online.chat.frame(0.1);
            for (auto& guest : server->poll())
                guests.push_back(std::move(guest));
            for (auto const& guest : guests) {
                guest->poll();
                while (auto const message = guest->take())
                    guest->send(
                        message->data.find("chat_join") != std::string::npos ? text_of(ChatJoined{.you = "me"})
                                                                             : text_of(ChatRefused{{"too_fast"}}));
            }
        }
    }

    std::unique_ptr<SocketServer> server;
    // Closed connections stay in this list until open_server clears it, so its size tells how
    // often the client has connected.
    std::vector<std::unique_ptr<FramedSocket>> guests;
    std::optional<ChatPanel> panel;
};

TEST(ChatPanel, puts_back_what_the_chat_refuses)
{
    RefusedGame game;
    game.panel->view.draft = "Une longue histoire";
    game.panel->send_draft();
    // The field is emptied as soon as the line is sent, and only the refusal brings the words
    // back.
    EXPECT_EQ(game.panel->view.draft, "");
    game.hear(1);
    EXPECT_EQ(game.panel->view.draft, "Une longue histoire");
    game.panel->view.draft.clear();
    game.panel->send("GG !"); // a quick phrase is soon said again
    game.hear(1);
    EXPECT_EQ(game.panel->view.draft, "");
}

TEST(Chat, waits_on_the_device_that_she_has_left)
{
    RefusedGame game;
    ASSERT_TRUE(game.online.chat.joined());
    game.guests[0]->close(CloseCode::refused, "no ticket"); // she has come in by another one
    game.hear(130);                                         // longer than it takes to try again
    EXPECT_TRUE(game.online.chat.is_elsewhere());
    // Still one connection: the client has not tried again by itself, which would have taken the
    // chat away from the other device.
    EXPECT_EQ(game.guests.size(), 1u);
    game.online.chat.connect(); // she opens it here
    game.hear(2);
    EXPECT_TRUE(game.online.chat.joined());
}

TEST(Chat, finds_a_server_that_has_moved)
{
    RefusedGame game;
    ASSERT_TRUE(game.online.chat.joined());
    // Clearing the guests cuts her connection. The old address leads nowhere now, so she can only
    // join again by asking the website for a new ticket, which names the new port.
    game.open_server();
    game.hear(65); // her ticket would last for years
    EXPECT_TRUE(game.online.chat.joined());
}

} // namespace
