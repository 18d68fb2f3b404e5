// An account that the player has elsewhere, on a phone and a website that say what the test wants.
#include "online/account_link.h"

#include "net/direct_http.h"
#include "player/player.h"
#include "tests/base/test_folder.h"
#include "wire/saves.h"

#include <gtest/gtest.h>

namespace {

using T = SignInTrouble;

constexpr char const* OWN = "R4TW9GZC6NPE";
constexpr char const* HERS = "ABCDEFGH2345";

// Keeps the function that waits for a token instead of calling it. The test decides through tell
// when the sign-in ends and how, and can even call it a second time.
struct Phone : SignIn {
    void ask_token(TokenHeard heard) override { tell = std::move(heard); }
    void sign_out() override { signed_out = true; }
    TokenHeard tell;
    bool signed_out = false;
};

// The members are built in the order in which they stand, and it matters: the file with the
// account is written before player and cloud are made, and http exists before requests. The ear
// comes last, so it is disconnected before the answers that it fills are destroyed.
struct AccountLinkTest : testing::Test {
    AccountLinkTest() { account.use(&phone); }
    // A reply may lead to a further question, whose reply needs another delivery, hence the three
    // rounds.
    void hear()
    {
        for (int i = 0; i < 3; ++i)
            requests.deliver();
    }

    TestFolder folder;
    UserFiles files{folder.path()};
    // A member only so that the file is written at this point of the construction. Its code is
    // OWN.
    bool const has_account =
        files.write("cloud.json", R"({"device": "0123456789abcdef0123456789abcdef", "code": "R4TW9GZC6NPE"})");
    ServerClock clock;
    HttpReply says{.status = 200, .body = "{}"}; // to each question about that account
    OnlineSaves there;                           // under her code
    std::vector<std::string> asked;
    // Chooses the reply by address: the saves come from there, an address with "google" in it gets
    // says, and the rest get an empty object. Each address is noted first, so that a test can tell
    // whether anything was asked.
    DirectHttp http{[this](HttpRequest const& request) {
        asked.push_back(request.address);
        if (request.address == "/api/cloud/saves")
            return HttpReply{.status = 200, .body = json_of(there)};
        return request.address.find("google") == std::string::npos ? HttpReply{.status = 200, .body = "{}"} : says;
    }};
    Requests requests{http};
    Website site{requests, clock, {"http://vornelle.test", "game"}};
    Player player{files, clock, 1};
    CloudAccount cloud{site, player, files};
    CloudGames games{cloud, player, files};
    AccountLink account{cloud, games};
    Phone phone;
    std::vector<SignInAnswer> answers;
    Connection ear = account.answered.connect([this](SignInAnswer const& answer) { answers.push_back(answer); });
};

} // namespace

TEST_F(AccountLinkTest, is_used_at_once_unless_it_holds_games)
{
    struct Case {
        char const* what;
        HttpReply says;
        bool holds_games;
        bool adopted;
        char const* code; // that this device has then
    };
    constexpr char const* OWN_CODE = R"({"code": "R4TW9GZC6NPE"})";
    constexpr char const* HER_CODE = R"({"code": "ABCDEFGH2345"})";
    // Only an account that is neither new nor this device's own, and that holds games, is not
    // adopted. A new one is known by status 201 or by "created" in the body; the last case has
    // saves under there and is adopted all the same.
    for (Case const& each : {
             Case{"her games", {.status = 200, .body = HER_CODE}, true, false, OWN},
             Case{"this device's account", {.status = 200, .body = OWN_CODE}, true, true, OWN},
             Case{"an account without games", {.status = 200, .body = HER_CODE}, false, true, HERS},
             Case{"a new one", {.status = 201, .body = OWN_CODE}, false, true, OWN},
             Case{
                 "a new one, told another way",
                 {.status = 200, .body = R"({"created": true, "code": "ABCDEFGH2345"})"},
                 true,
                 true,
                 HERS},
         }) {
        SCOPED_TRACE(each.what);
        // All cases share one fixture, so each begins with the code that the case before has left:
        // the third ends with HERS, and the fourth has to bring OWN back.
        answers.clear();
        says = each.says;
        there.slots.clear();
        if (each.holds_games)
            there.slots = {{.slot = 2, .save = R"({"version": 2, "best_wave_run": 30})", .revision = 4}};
        account.sign_in();
        phone.tell("token", T::none);
        EXPECT_TRUE(account.is_busy());
        hear();
        EXPECT_FALSE(account.is_busy());
        ASSERT_EQ(answers.size(), 1u);
        EXPECT_EQ(answers[0].trouble, T::none);
        EXPECT_EQ(answers[0].adopted, each.adopted);
        // The saves come with the answer only when the account was not adopted, so that there is
        // something to choose from.
        EXPECT_EQ(answers[0].backup.slots.size(), each.adopted ? 0u : 1u);
        EXPECT_EQ(cloud.state().code, each.code);
        EXPECT_EQ(cloud.state().google_linked, each.adopted);
        account.show_on_title();
        EXPECT_EQ(account.sign_in_again(), !each.adopted); // the token is kept only where it is needed again
        // Lets a repeated sign-in finish here; otherwise its replies would run into the next case.
        hear();
    }
}

TEST_F(AccountLinkTest, says_why_it_cannot_be_linked)
{
    struct Case {
        HttpReply says;
        T trouble;
    };
    // If a 409 names two reasons, linked_elsewhere goes before invalid_token. Status 200 is not
    // enough by itself: a page of HTML, as some networks put in the way, counts as trouble with
    // the server, while an empty object is a success. The success stands last because it leaves
    // the account linked for unlink() below.
    for (Case const& each : {
             Case{
                 {.status = 409, .body = R"({"linked_elsewhere": true, "invalid_token": true})"},
                 T::linked_elsewhere},
             Case{{.status = 409, .body = R"({"linked_other": true})"}, T::linked_other},
             Case{{.status = 409, .body = R"({"invalid_token": true})"}, T::invalid_token},
             Case{{.status = 500, .body = "{}"}, T::server},
             Case{{.status = 200, .body = "<html>Welcome to our hotel</html>"}, T::server},
             Case{{.outcome = HttpOutcome::no_connection}, T::offline},
             Case{{.status = 200, .body = "{}"}, T::none},
         }) {
        says = each.says;
        account.link();
        phone.tell("token", T::none);
        hear();
        EXPECT_EQ(answers.back().trouble, each.trouble);
        EXPECT_EQ(cloud.state().google_linked, each.trouble == T::none);
    }
    account.unlink();
    hear();
    EXPECT_TRUE(phone.signed_out);
    EXPECT_FALSE(cloud.state().google_linked);
}

TEST_F(AccountLinkTest, asks_nobody_without_a_token)
{
    account.link();
    // A cancelled sign-in is answered at once, without any request. Its text is empty, so there is
    // nothing to show to the player who cancelled.
    phone.tell({}, T::cancelled);
    EXPECT_EQ(answers.back().trouble, T::cancelled);
    EXPECT_TRUE(sign_in_text(T::cancelled).empty());
    // Phone still holds the old function, so this calls it again after its question is settled.
    // The token must go nowhere.
    phone.tell("late", T::none); // nobody has asked for that one
    hear();
    EXPECT_TRUE(asked.empty());
}
