/*
 * Tests how saved games are stored online for an account that two devices share. An upload names a
 * slot and the revision it builds on; it is taken if that is the newest one and the device is the
 * one that holds the account. Opening a session moves that hold to another device. Further tests
 * harm the stored rows or add to them directly, and then look at what a device is given and may
 * upload next.
 */
#include "tests/site/test_site.h"
#include "wire/saves.h"

namespace {

struct SiteSaves : testing::Test, TestSite {
    // Declared before `laptop`, which copies its code: members are made in this order, after the
    // website in the base class.
    Asks phone{.code = account()};
    Asks laptop{.code = phone.code, .device = std::string(32, 'b')};

    std::string account()
    {
        HttpReply const reply = post({}, "/api/cloud/accounts");
        EXPECT_EQ(reply.status, 201);
        return read_as<AccountReply>(Json::parse(reply.body)).code.value_or("");
    }
    // `revision` is the copy that the device has, with 0 for none; the website gives the new one
    // its number.
    HttpReply upload(Asks const& who, int revision, std::string const& slot = "1", std::string const& save = "{}")
    {
        return ask(
            who, HttpMethod::put, "/api/cloud/saves/" + slot,
            json_of(SaveUpload{.revision = revision, .save = save}));
    }
};

} // namespace

TEST_F(SiteSaves, take_games_in_three_slots)
{
    struct Case {
        char const* slot;
        std::string save;
        int status;
    };
    // `2%27` is a 2 with an apostrophe once decoded. A list is sound JSON but no saved game, and
    // the last save exceeds a million bytes.
    for (Case const& each : {
             Case{"1", "{}", 200},
             Case{"3", "{}", 200},
             Case{"0", "{}", 422},
             Case{"4", "{}", 422},
             Case{"1x", "{}", 422},
             Case{"2%27", "{}", 422},
             Case{"2", "[]", 422},
             Case{"2", "", 422},
             Case{"2", "{\"a\":\"" + std::string(1'000'000, 'a') + "\"}", 422},
         })
        EXPECT_EQ(upload(phone, 0, each.slot, each.save).status, each.status) << each.slot << each.save.substr(0, 9);
    EXPECT_EQ(read("SELECT group_concat(slot) FROM saves"), "1,3");
}

TEST_F(SiteSaves, go_on_from_the_newest_copy_alone)
{
    EXPECT_EQ(upload(phone, 0).body, R"({"revision":1})");
    // The slot has moved on to 1, so the answer tells what is there instead of storing anything.
    EXPECT_EQ(upload(phone, 0).body, R"({"revision":1,"saved_at":1798761600})");
    // The revision is right, but the phone holds the account until the laptop opens a session.
    EXPECT_EQ(upload(laptop, 1).body, R"({"replaced":true})");
    EXPECT_EQ(post(laptop, "/api/cloud/session").status, 200);
    EXPECT_EQ(upload(laptop, 1).status, 200);
    EXPECT_EQ(upload(phone, 2).status, 409);
    phone.code = "R4TW9GZC6NPE";
    HttpReply const reply = upload(phone, 2);
    EXPECT_EQ(reply.status, 404);
    EXPECT_EQ(reply.body, R"({"unknown_code":true})");
}

TEST_F(SiteSaves, belong_to_the_first_who_uploads_once_damage_has_taken_their_device)
{
    write("UPDATE accounts SET device = ''");
    EXPECT_EQ(upload(phone, 0).status, 200);
    // The phone's upload has bound the account to it again.
    EXPECT_EQ(upload(laptop, 1).body, R"({"replaced":true})");
}

TEST_F(SiteSaves, come_from_the_day_before_where_damage_has_spoilt_the_newest)
{
    upload(phone, 0, "1", R"({"gold":1})");
    now += DAY_SECONDS;
    upload(phone, 1, "1", R"({"gold":2})");
    write(R"(UPDATE saves SET save = '{"gold":xx' WHERE revision = 2)");
    OnlineSave const there = look<OnlineSaves>(laptop, "/api/cloud/saves").slots.at(0);
    EXPECT_EQ(there.save, R"({"gold":1})");
    // The revision told along with the older copy must be one to go on from, although a spoilt row
    // with number 2 exists.
    EXPECT_EQ(upload(phone, there.revision).status, 200);
}

TEST_F(SiteSaves, stay_for_ten_days_whichever_device_plays)
{
    int revision = 0;
    // Three uploads on each of 14 days make 42, each building on the one before; at most 22 may
    // remain, from ten days or more.
    for (int day = 0; day < 14; ++day, now += DAY_SECONDS)
        for (Asks const& device : {phone, laptop, phone}) {
            post(device, "/api/cloud/session");
            EXPECT_EQ(upload(device, revision++).status, 200);
        }
    EXPECT_GE(std::stoi(read("SELECT count(DISTINCT saved_at / 86400) FROM saves")), 10);
    EXPECT_LE(std::stoi(read("SELECT count(*) FROM saves")), 22);
}

TEST_F(SiteSaves, come_back_when_the_team_writes_them)
{
    upload(phone, 0, "1", R"({"gold":1})");
    now += DAY_SECONDS;
    upload(phone, 1, "1", R"({"gold":0})");
    // Copies revision 1 as number 3, so it becomes the newest and is marked as restored.
    write("INSERT INTO saves (code, slot, revision, save, saved_at, restored) "
          "SELECT code, slot, 3, save, saved_at, 1 FROM saves WHERE revision = 1");
    OnlineSave const there = look<OnlineSaves>(phone, "/api/cloud/saves").slots.at(0);
    EXPECT_EQ(there.save, R"({"gold":1})");
    EXPECT_EQ(there.restored, true);
    // The phone still builds on 2; the answer tells it that the newer copy was put there for it.
    // Once it goes on from 3, the mark is gone.
    EXPECT_EQ(read_as<UploadReply>(Json::parse(upload(phone, 2).body)).restored, true);
    EXPECT_EQ(upload(phone, 3).status, 200);
    EXPECT_FALSE(look<OnlineSaves>(phone, "/api/cloud/saves").slots.at(0).restored);
}
