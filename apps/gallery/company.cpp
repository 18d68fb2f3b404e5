// Other players: the chat over the fight with a full list, long names, several scripts and emotes, also over a
// phone's keyboard; friends, a profile and a board.
#include "online_game.h"
#include "paint.h"

#include "screens/friends/profile_sheet.h"

namespace {

// In seconds, the unit in which room() counts back from OnlineGame::NOW.
constexpr double MINUTE = 60;
// More than the seven entries of SAID, so room() goes round them fourteen times and then takes the
// first two once more.
constexpr int LINES = 100;

struct Said {
    char const* name;
    ClassId class_id;
    char const* text;
};
// The order counts. board() reads entries 1 to 6 for its ranks, and paint_chat() takes entry 0,
// the longest sentence, as its draft, so a shorter list would be read past its end. Two lines in a
// row come from the same player, and one holds markup and a %s that should come out as plain text.
constexpr Said SAID[] = {
    {"Maximilienne-Zoé", ClassId::druid,
     "Le boss de la vague 60 frappe toutes les neuf secondes : gardez un bouclier pour le rôdeur, sinon il tombe "
     "avant le soin de groupe, et sans lui personne ne finit la vague à temps. Bon courage !"},
    {"Всеволод_Ярослав", ClassId::monk, "Всем привет! Кто идёт в рейд сегодня вечером?"},
    {"Всеволод_Ярослав", ClassId::monk, ":gg:"},
    {"Ondine", ClassId::priest, "Moi :heal: :heal:"},
    {"Ali", ClassId::bard, "Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverleihung"},
    {"Ondine", ClassId::priest, ":love: :laugh:"},
    {"Noor", ClassId::shaman, "Un raid ? [b]gras[/b] %s"},
};

constexpr char const* FRIENDS = R"({"friends": [
{"token": "1", "name": "Maximilienne-Zoé", "healer_class": "druid", "healer_level": 121, "best_wave": 1084, "online": true,
 "title": "wave_100", "gift_waiting": true, "bond": {"points": 6, "level": 2}},
{"token": "2", "name": "Всеволод_Ярослав", "healer_class": "monk", "healer_level": 30, "best_wave": 84, "seen_at": 1799230000, "gift_sent": true},
{"token": "3", "name": "Ali", "healer_class": "bard", "healer_level": 7, "seen_at": 1799000000}],
"incoming": [{"token": "4", "name": "WWWWWWWWWWWWWWWW", "healer_class": "shaman", "healer_level": 17, "best_wave": 61}],
"outgoing": [{"token": "5", "name": "Noor", "healer_class": "priest", "healer_level": 17, "best_wave": 61}],
"gifts": {"waiting": 1}, "duo": {"rule": "eclipse", "fighters": [{"class": "sun_guard"}, {"class": "moon_warden"}]}})";

constexpr char const* PROFILE =
    R"({"token": "1", "name": "Maximilienne-Zoé", "healer_class": "druid", "healer_level": 121,
"online": true, "friend": "friends", "guild": {"name": "Les Veilleurs"}, "best_wave": 1084, "best_wave_rank": 3, "ascensions": 41,
"waves": 20312, "trial": {"score": 61, "rank": 1}, "stats": {"healing": 8.2e9, "overheal": 1.1e9, "casts": 182001, "kills": 90211,
"play_time": 812000, "favorite_spell": "renew", "favorite_casts": 61000}, "build": {"party": ["healer", "warrior", "archer"],
"weapons": [{"hero": "warrior", "type": "sword", "rank": 4, "stars": 3}], "relics": ["staff_dawn", "tome_echo"], "talents": ["heal_chain"]}})";

// Builds the leaderboard's reply as text: six rows at the top, then the player's own row far below
// them.
std::string board()
{
    std::string rows;
    for (int rank = 1; rank <= 6; ++rank) {
        // Starts at entry 1, so ranks 1 and 2 carry the same long name, and rank 3 the name that
        // the own row has too.
        Said const& said = SAID[static_cast<std::size_t>(rank)];
        // Levels fall from 129 to 124 and scores from 79 to 74. The status runs 2, 3, 1, 2, 3, 1
        // over the six ranks, so the value 0 does not occur.
        BoardRow const row{
            .rank = rank,
            .name = said.name,
            .class_id = said.class_id,
            .healer_level = 130 - rank,
            .score = 80 - rank,
            .status = static_cast<RunStatus>(1 + rank % 3)};
        // The comma goes before a row and is left out for the first, so that the array stays valid
        // JSON.
        rows += (rows.empty() ? "" : ",") + json_of(row);
    }
    BoardRow const own{.rank = 1204, .name = "Ondine", .healer_level = 17, .score = 12, .status = RunStatus::done};
    return R"({"players": 20411, "closed": false, "top": [)" + rows + R"(], "me": )" + json_of(own) + "}";
}

ChatJoined room()
{
    ChatJoined joined{.online = 128, .you = "Ondine"};
    for (int i = 0; i < LINES; ++i) {
        Said const& said = SAID[static_cast<std::size_t>(i) % std::size(SAID)];
        double const at = OnlineGame::NOW - (LINES - i) * 4 * MINUTE;
        // The name fills the first two fields, so lines by one name agree in both.
        joined.history.push_back({said.name, said.name, said.class_id, said.text, at});
    }
    return joined;
}

// A game with its server played in the same process: web requests end in answer(), the chat's
// connection in host_. The request handler holds this, so a Company has to stay where it was
// built.
class Company {
public:
    Company(Size size, std::string const& art)
        : played_{size, art, [this](HttpRequest const& request) { return answer(request.address); }}
    {
        // The three requests are only started here. Ten passes, three seconds of play, let the
        // replies and the chat's history arrive before a picture is taken.
        game().online->guild.refresh();
        game().online->friends.refresh();
        game().online->chat.connect();
        for (int i = 0; i < 10; ++i)
            pass();
    }

    Game& game() { return played_.game(); }
    void save(std::string const& file)
    {
        // Another 1.2 seconds of play, so that what the caller has just changed is built and has
        // moved into place when the picture is written.
        for (int i = 0; i < 4; ++i)
            pass();
        played_.save(file);
    }

private:
    // Chooses a reply by the start of the address, except for the chat's ticket, which must match
    // whole. An address that fits none gets an empty object, and the status is 200 in every case.
    HttpReply answer(std::string_view address) const
    {
        std::string body = "{}";
        if (address == "/api/chat/ticket")
            body = R"({"ticket": "{\"exp\": 2e9}", "sig": "x", "url": ")" + host_.address() + "\"}";
        else if (address.starts_with("/api/guild"))
            body = R"({"guild": {"name": "Les Veilleurs"}})";
        else if (address.starts_with("/api/friends"))
            body = FRIENDS;
        else if (address.starts_with("/api/players"))
            body = PROFILE;
        else if (address.starts_with("/api/leaderboard"))
            body = board();
        return {.status = 200, .body = std::move(body)};
    }
    // One step of both sides, first the game and then the host. What one sends may need a later
    // step to be answered, hence the loops around this call.
    void pass()
    {
        played_.pass(0.3f);
        host_.pass();
    }

    // Declared before played_, since members are built in this order and answer() reads the host's
    // address. It also outlives the game, which is destroyed first.
    Host host_{{text_of(room())}};
    OnlineGame played_;
};

void paint_chat(Company& company, std::string const& start, Size size)
{
    // The pictures build on each other: the panel is unfolded before it opens, and the emotes are
    // put away before the draft is written. A step moved elsewhere changes the pictures after it.
    ChatPanel& panel = *company.game().chat;
    company.save(start + "folded.png");
    panel.fold(false);
    company.save(start + "unfolded.png");
    panel.open();
    company.save(start + "open.png");
    panel.view.picks_emote = true;
    company.save(start + "emotes.png");
    panel.view.picks_emote = false;
    panel.view.draft = SAID[0].text;
    // The last margin takes 42% of the height for the keyboard, 420 units of 1000. It stays in
    // force, so this picture comes last.
    company.game().stage.resize(size, {0, 0, 0, size.height * 0.42f}, 1);
    company.save(start + "keyboard.png");
}

void paint_friends(Company& company, std::string const& start)
{
    Game& game = company.game();
    game.go.open(FRIENDS_PAGE);
    company.save(start + "Amis.png");
    game.go.open(TRIAL_PAGE);
    company.save(start + "board.png");
    // Token 1 is the first entry of FRIENDS and the one in PROFILE, so list and sheet show the
    // same player.
    show_profile(game, {.token = {"1"}, .name = "Maximilienne-Zoé"});
    company.save(start + "profile.png");
}

} // namespace

void paint_company(Request const& request)
{
    for (Shape const& shape : SHAPES) {
        std::string const chat = std::string{"chat-"} + shape.name + "-";
        std::string const friends = std::string{"friends-"} + shape.name + "-";
        // Asked once with the shared start of the names, so the chat's five pictures are painted
        // together or not at all.
        if (request.wants(chat)) {
            Company company{shape.size, request.art};
            paint_chat(company, request.out + "/" + chat, shape.size);
        }
        if (request.wants(friends)) {
            // A new Company, so that the open panel, the draft and the keyboard's margin of the
            // chat do not carry over.
            Company company{shape.size, request.art};
            paint_friends(company, request.out + "/" + friends);
        }
    }
}
