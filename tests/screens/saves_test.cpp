// Saved games of other devices, as players meet them: on the title screen, in the game and in the tent.
#include "foundations/language_choice.h"
#include "look/inks.h"
#include "look/music.h"
#include "net/direct_http.h"
#include "online/online.h"
#include "screens/navigation.h"
#include "screens/program.h"
#include "stage/sound.h"
#include "tests/base/test_folder.h"
#include "tests/stage/test_stage.h"
#include "wire/saves.h"

namespace {

// Writes the same number as best_wave_run and as wave, so save(30) stands for a game whose best
// run and present wave are both 30. The title compares such numbers to tell which game went
// further.
std::string save(int waves, double saved_at = 1)
{
    return R"({"version": 2, "tutorial_step": -1, "best_wave_run": )" + std::to_string(waves) + R"(, "wave": )" +
        std::to_string(waves) + R"(, "saved_at": )" + std::to_string(saved_at) + "}";
}

// A device whose account is known, and a website that holds what the test says.
struct SavesTest : testing::Test {
    // The account has to be on disk before open_title makes Online, so it is written here. A test
    // that needs another account, or none, writes cloud.json again before it opens the title.
    SavesTest()
    {
        files.write("cloud.json", R"({"code": "R4TW9GZC6NPE", "device": "0123456789abcdef0123456789abcdef"})");
    }
    // Online comes first, because Program is handed a pointer to it. A second call replaces
    // Online, so a test that opens everything anew must reset the program before, or the old one
    // would point to an Online that is gone.
    void open_title()
    {
        online.emplace(site, player, files);
        program.emplace(Program::Parts{stage, player, language, sprites, sounds, music, {}, &*online});
        program->open_title();
        pass(0.5f);
    }
    // Answers are delivered before each frame, so the frame already sees them. While connected is
    // false the requests wait in the queue and come all the same once it is true again, which is
    // how a slow network is played.
    void pass(float seconds)
    {
        for (; seconds > 0; seconds -= 0.05f) {
            if (connected)
                requests.deliver();
            program->frame(0.05f);
            stage.step(0.05f);
        }
    }
    // The half second afterwards lets the page change and the website answer. Where no time may
    // pass after a tap, a test calls stage.tap itself.
    void tap(std::string_view words)
    {
        stage.tap(words);
        pass(0.5f);
    }
    // Reads the slot as it was written, not the game that is being played. A slot whose record
    // gives no such number counts as 0, which tests take as nothing written.
    int waves(int slot) const
    {
        int found = 0;
        Fields::reader(player.slots.read_save(slot).record)("best_wave_run", found);
        return found;
    }

    // The order of these members matters: each is made after those it refers to, and program and
    // online, being last, are destroyed before the files, the player and the stage they use.
    TestFolder folder;
    UserFiles files{folder.path()};
    ServerClock clock;
    // Turned into JSON at each request, so a test may change it while the program runs and the
    // next fetch brings the new games.
    OnlineSaves there;
    // Sent with the account replies. With false the website says that another device is the one
    // that goes on.
    bool active = true;
    // With false only a POST to the session address fails, with status 500; saves and the other
    // addresses still answer.
    bool gives_account = true;
    bool connected = true;
    bool known = true; // the account
    // The first match wins. An unknown account is refused at every address; an address not named
    // here still gets 200 with an account reply, so a mistyped address would not fail by itself.
    DirectHttp http{[this](HttpRequest const& request) {
        if (!known)
            return HttpReply{.status = 404, .body = R"({"unknown_code": true})"};
        if (request.address == "/api/cloud/saves")
            return HttpReply{.status = 200, .body = json_of(there)};
        if (request.address == "/api/cloud/google/signin")
            return HttpReply{.status = 200, .body = R"({"code": "ABCDEFGH2345"})"};
        if (request.address == "/api/cloud/google/link")
            return HttpReply{.status = 409, .body = R"({"linked_elsewhere": true})"};
        bool const claims = request.method == HttpMethod::post && request.address == "/api/cloud/session";
        return claims && !gives_account ? HttpReply{.status = 500, .body = "{}"}
                                        : HttpReply{.status = 200, .body = json_of(AccountReply{.active = active})};
    }};
    Requests requests{http};
    Website site{requests, clock, {"http://vornelle.test", "game"}};
    Player player{files, clock, 3};
    LanguageChoice language{"i18n", files};
    TestStage stage{{}, {720, 1280}, &night()};
    Sprites sprites{stage.pictures()};
    Sounds sounds;
    Music music{sounds, "", player.state.random};
    // Empty until open_title, so that a test can first prepare the files, the slots and the
    // website.
    std::optional<Online> online;
    std::optional<Program> program;
};

} // namespace

TEST_F(SavesTest, the_title_takes_what_went_further_and_asks_about_the_rest)
{
    player.slots.write_save(1, save(9));
    player.slots.write_save(2, save(20));
    // In slot 1 the website has 30 against 9 here, so it is taken without a word. In slot 2 it has
    // 12 against 20, which would lose waves, so the player is asked.
    there.slots = {{.slot = 1, .save = save(30), .revision = 4}, {.slot = 2, .save = save(12), .revision = 7}};
    open_title();
    EXPECT_EQ(waves(1), 30);
    stage.back(); // it must be answered
    pass(0.3f);
    ASSERT_TRUE(stage.shows("Deux versions de la partie 2"));
    tap("Prendre celle en ligne");
    EXPECT_EQ(waves(2), 12);
    EXPECT_FALSE(stage.shows("Deux versions de la partie 2"));
    EXPECT_TRUE(stage.shows("Mis à jour depuis un autre appareil : Partie 2."));

    tap("Récupérer une partie");
    tap("Copies gardées sur cet appareil (2)");
    tap("Remettre"); // the newest
    tap("Remettre");
    // The two copies are the games replaced above, 9 in slot 1 and 20 in slot 2. The newest is the
    // 20 that gave way to the 12 a moment ago.
    EXPECT_EQ(waves(2), 20);
}

TEST_F(SavesTest, an_answer_that_comes_late_never_replaces_the_game_that_is_played)
{
    player.slots.write_save(1, save(9));
    there.slots = {{.slot = 1, .save = save(30), .revision = 4}};
    connected = false;
    open_title();
    tap("Continuer"); // it waits a moment for the website
    EXPECT_FALSE(program->game());
    pass(4);
    // No time passes between this tap and the return of the network, so the late answer is
    // delivered ahead of the very next frame, as the game begins.
    stage.tap("Continuer");
    connected = true;
    pass(1);
    ASSERT_TRUE(program->game());
    EXPECT_TRUE(player.is_running());
    EXPECT_EQ(player.state.waves->best_wave_run, 9);
}

TEST_F(SavesTest, the_game_waits_while_the_player_says_which_device_goes_on)
{
    player.slots.write_save(1, save(9));
    open_title();
    tap("Continuer");
    program->game()->game().tutor.teaches = false;
    active = false;
    online->resume();
    pass(2);
    ASSERT_TRUE(stage.shows("Partie ouverte ailleurs"));
    EXPECT_TRUE(program->game()->game().fight.paused);
    // Put on the website only after the question is on screen, so the 30 expected below must come
    // from a fetch made after it.
    there.slots = {{.slot = 1, .save = save(30), .revision = 4}};
    tap("Récupérer la partie");
    pass(0.5f);
    EXPECT_FALSE(program->game());
    EXPECT_EQ(waves(1), 30);
}

TEST_F(SavesTest, a_game_that_cannot_be_written_is_told_of_and_stays_where_it_was)
{
    there.slots = {{.slot = 1, .save = save(30), .revision = 4}};
    // Without a code the title has no account to fetch from, so the games come only by the code
    // typed below. The website of this test answers whatever code it is asked for.
    files.write("cloud.json", R"({"device": "0123456789abcdef0123456789abcdef"})");
    open_title();
    tap("Récupérer une partie");
    stage.type("r4tw 9gzc 6npe");
    tap("Chercher");
    ASSERT_TRUE(stage.shows("Récupérer ces parties ?"));
    files.gate.open = false; // as a full disk
    tap("Récupérer la partie");
    EXPECT_EQ(waves(1), 0);
    EXPECT_TRUE(
        stage.shows("Partie 1 : impossible de l'écrire sur cet appareil. Libérez de la place, puis réessayez."));
    files.gate.open = true;
    tap("Fermer");
    program->open_title();
    pass(0.5f);
    // The account is known by now, so with room on the disk the next title brings the game without
    // the code being typed again.
    EXPECT_EQ(waves(1), 30);
}

TEST_F(SavesTest, a_game_that_only_a_newer_program_reads_keeps_its_place)
{
    // This is the file of slot 1, the very slot the website has a game for. The game has nowhere
    // to go, so the question must not appear and the page stays where it was.
    files.write("save.json", R"({"version": 99})");
    there.slots = {{.slot = 1, .save = save(30), .revision = 4}};
    open_title();
    tap("Récupérer une partie");
    stage.type("r4tw 9gzc 6npe");
    tap("Chercher");
    EXPECT_FALSE(stage.shows("Récupérer ces parties ?"));
    EXPECT_TRUE(stage.shows("Récupérer une partie"));
}

TEST_F(SavesTest, nobody_asks_which_device_goes_on_while_the_title_gets_the_account)
{
    player.slots.write_save(1, save(9));
    files.write(
        "cloud.json", R"({"code": "R4TW9GZC6NPE", "device": "0123456789abcdef0123456789abcdef", "replaced": true})");
    // In the first round the website gives the account and the question must never appear. In the
    // second the claim fails with 500, and the question may come only after that answer.
    for (bool const gets_it : {true, false}) {
        gives_account = gets_it;
        open_title();
        connected = false; // a slow network: the claim is on its way
        online->cloud.claim();
        tap("Continuer");
        ASSERT_TRUE(program->game());
        program->game()->game().tutor.teaches = false;
        pass(1);
        EXPECT_FALSE(stage.shows("Partie ouverte ailleurs"));
        connected = true;
        pass(1);
        EXPECT_EQ(stage.shows("Partie ouverte ailleurs"), !gets_it);
        // Undoes what the round changed, so that the second starts like the first. The program
        // goes first, since open_title replaces the Online it points to.
        program.reset();
        files.write(
            "cloud.json",
            R"({"code": "R4TW9GZC6NPE", "device": "0123456789abcdef0123456789abcdef", "replaced": true})");
        player.release_party();
    }
}

TEST_F(SavesTest, an_account_that_another_device_has_deleted_is_forgotten)
{
    player.slots.write_save(1, save(9));
    files.write(
        "cloud.json", R"({"code": "R4TW9GZC6NPE", "device": "0123456789abcdef0123456789abcdef", "replaced": true})");
    // The file still says that the device was replaced, which in the test above ends in the
    // question. Here the 404 must make the program forget the account, and the question with it.
    known = false;
    open_title();
    EXPECT_FALSE(stage.shows("Synchroniser"));
    tap("Continuer");
    pass(1);
    ASSERT_TRUE(program->game());
    EXPECT_FALSE(stage.shows("Partie ouverte ailleurs"));
    EXPECT_EQ(player.state.waves->best_wave_run, 9);
}

TEST_F(SavesTest, the_tent_tells_when_the_website_gives_no_account)
{
    player.slots.write_save(1, save(9));
    files.write("cloud.json", R"({"device": "0123456789abcdef0123456789abcdef"})");
    open_title();
    tap("Continuer");
    program->game()->game().tutor.teaches = false;
    pass(10);
    program->game()->game().go.open(SETTINGS_PAGE);
    pass(0.5f);
    EXPECT_TRUE(stage.shows("Pas encore envoyée. Le serveur ne répond pas comme prévu, nouvel essai plus tard."));
}

TEST_F(SavesTest, an_account_elsewhere_shows_its_games_before_they_come)
{
    // Keeps the callback instead of answering, so the test decides when the sign-in is done.
    struct Phone : SignIn {
        void ask_token(TokenHeard heard) override { tell = std::move(heard); }
        void sign_out() override {}
        TokenHeard tell;
    } phone;
    player.slots.write_save(1, save(9));
    open_title();
    tap("Récupérer une partie");
    EXPECT_FALSE(stage.shows("Continuer avec Google")); // not here
    tap("Annuler");
    online->account.use(&phone);
    tap("Continuer");
    program->game()->game().tutor.teaches = false;
    online->account.link();
    // The link is answered with 409 and linked_elsewhere, which leads to the question below.
    // Saying yes signs in to the other account, whose code is the one expected at the end.
    phone.tell("token", SignInTrouble::none);
    pass(0.5f);
    ASSERT_TRUE(stage.shows("Oui")); // that account has other games
    there.slots = {{.slot = 2, .save = save(30), .revision = 4}};
    tap("Oui");
    EXPECT_FALSE(program->game());
    ASSERT_TRUE(stage.shows("Récupérer ces parties ?"));
    tap("Remplacer"); // the title has brought it once by itself
    EXPECT_EQ(online->cloud.state().code, "ABCDEFGH2345");
    EXPECT_EQ(waves(2), 30);
}
