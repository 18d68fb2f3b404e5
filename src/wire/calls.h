// What the website can be asked: one list, by which game and raid server ask and the website answers.
#pragma once

#include "base/web_address.h"
#include "wire/identity.h"

enum class Pays : bool {
    no,
    yes, // it gives or takes something: asked again with the same "Idempotency-Key", it is answered as before
};

enum class Asker : std::uint8_t {
    game,
    device, // a game whose player may be anybody: what it asks needs no secret
    raid_server,
};

struct SiteCall {
    HttpMethod method = HttpMethod::get;
    std::string_view path; // a star stands for one piece
    Pays pays = Pays::no;
    Asker asker = Asker::game; // who signs it

    constexpr SiteCall(HttpMethod how, std::string_view where, Pays payment = Pays::no)
        : method{how}, path{where}, pays{payment}
    {}
    constexpr SiteCall(HttpMethod how, std::string_view where, Asker who) : method{how}, path{where}, asker{who} {}
};

std::string path_to(SiteCall const& call, std::string_view piece = {}); // a name or a token, for its star

inline constexpr SiteCall SEE_GUILD{HttpMethod::get, "/api/guild"};
inline constexpr SiteCall FOUND_GUILD{HttpMethod::post, "/api/guilds", Pays::yes};
inline constexpr SiteCall JOIN_GUILD{HttpMethod::post, "/api/guilds/join"};
inline constexpr SiteCall LEAVE_GUILD{HttpMethod::post, "/api/guild/leave"};
inline constexpr SiteCall EXCLUDE_MEMBER{HttpMethod::post, "/api/guild/kick"};
inline constexpr SiteCall CHANGE_ROLE{HttpMethod::post, "/api/guild/role"};
inline constexpr SiteCall HAND_GUILD_OVER{HttpMethod::post, "/api/guild/leader"};
inline constexpr SiteCall OPEN_OR_CLOSE_GUILD{HttpMethod::post, "/api/guild/open"};
inline constexpr SiteCall RENEW_GUILD_CODE{HttpMethod::post, "/api/guild/code"};
inline constexpr SiteCall CHECK_IN{HttpMethod::post, "/api/guild/checkin"};
inline constexpr SiteCall CLAIM_POT{HttpMethod::post, "/api/guild/claim", Pays::yes};
inline constexpr SiteCall CHANGE_FIGHTERS{HttpMethod::post, "/api/guild/fighters"};
inline constexpr SiteCall ADD_GUILD_WAVES{HttpMethod::post, "/api/guild/effort", Pays::yes};
inline constexpr SiteCall CLAIM_OBJECTIVE{HttpMethod::post, "/api/guild/objective/claim", Pays::yes};
inline constexpr SiteCall BUY_GUILD_BUFF{HttpMethod::post, "/api/guild/buff", Pays::yes};
inline constexpr SiteCall BUY_GUILD_UPGRADE{HttpMethod::post, "/api/guild/upgrade", Pays::yes};

inline constexpr SiteCall SOUND_HORN{HttpMethod::post, "/api/guild/raid/open"};
inline constexpr SiteCall ENTER_RAID{HttpMethod::post, "/api/guild/raid/ticket"};
inline constexpr SiteCall CALL_MEMBERS{HttpMethod::post, "/api/guild/raid/invite"};
inline constexpr SiteCall TELL_PRESENCE{HttpMethod::post, "/api/raids/*/presence", Asker::raid_server};
inline constexpr SiteCall TELL_RAID_RESULT{HttpMethod::post, "/api/raids/*/result", Asker::raid_server};

inline constexpr SiteCall INVITE_TO_DUO{HttpMethod::post, "/api/duo/invite"};
inline constexpr SiteCall ENTER_DUO{HttpMethod::post, "/api/duo/ticket"};
inline constexpr SiteCall CLAIM_DUO{HttpMethod::post, "/api/duo/claim", Pays::yes};
inline constexpr SiteCall BUY_DUO_DAY{HttpMethod::post, "/api/duo/streak/buy", Pays::yes};
inline constexpr SiteCall SEE_DUO_BOARD{HttpMethod::get, "/api/duo/board"};
inline constexpr SiteCall TELL_DUO_RESULT{HttpMethod::post, "/api/duos/*/result", Asker::raid_server};

inline constexpr SiteCall ENTER_CHAT{HttpMethod::post, "/api/chat/ticket"};
inline constexpr SiteCall REPORT_LINE{HttpMethod::post, "/api/chat/reports", Asker::raid_server};

inline constexpr SiteCall SEE_FRIENDS{HttpMethod::get, "/api/friends"};
inline constexpr SiteCall SEARCH_PLAYERS{HttpMethod::get, "/api/friends/search"};
inline constexpr SiteCall SEE_PLAYER{HttpMethod::get, "/api/players/*"};
inline constexpr SiteCall ASK_FRIEND{HttpMethod::post, "/api/friends"};
inline constexpr SiteCall ACCEPT_FRIEND{HttpMethod::post, "/api/friends/*/accept"};
inline constexpr SiteCall PART_FROM_FRIEND{HttpMethod::erase, "/api/friends/*"};
inline constexpr SiteCall GIVE_TO_FRIEND{HttpMethod::post, "/api/friends/*/gift"};
inline constexpr SiteCall GIVE_TO_ALL{HttpMethod::post, "/api/friends/gifts/send"};
inline constexpr SiteCall CLAIM_GIFTS{HttpMethod::post, "/api/friends/gifts/claim", Pays::yes};

inline constexpr SiteCall SEE_SCORES{HttpMethod::get, "/api/leaderboard"};
inline constexpr SiteCall SEND_SCORE{HttpMethod::post, "/api/scores"};
inline constexpr SiteCall LEAVE_BOARDS{HttpMethod::erase, "/api/scores"};
inline constexpr SiteCall SEE_PROGRESS{HttpMethod::get, "/api/progress"};
inline constexpr SiteCall SEND_PROGRESS{HttpMethod::post, "/api/progress"};

inline constexpr SiteCall CLAIM_LETTERS{HttpMethod::post, "/api/mail/claim", Pays::yes};
inline constexpr SiteCall KEEP_PUSH_TOKEN{HttpMethod::put, "/api/push/token"};
inline constexpr SiteCall FORGET_PUSH_TOKEN{HttpMethod::erase, "/api/push/token"};

inline constexpr SiteCall OPEN_ACCOUNT{HttpMethod::post, "/api/cloud/accounts", Asker::device};
inline constexpr SiteCall CLOSE_ACCOUNT{HttpMethod::erase, "/api/cloud/account", Asker::device};
inline constexpr SiteCall SEE_SESSION{HttpMethod::get, "/api/cloud/session", Asker::device};
inline constexpr SiteCall TAKE_SESSION{HttpMethod::post, "/api/cloud/session", Asker::device};
inline constexpr SiteCall SEE_SAVES{HttpMethod::get, "/api/cloud/saves", Asker::device};
inline constexpr SiteCall UPLOAD_SAVE{HttpMethod::put, "/api/cloud/saves/*", Asker::device};
inline constexpr SiteCall SIGN_IN_WITH_GOOGLE{HttpMethod::post, "/api/cloud/google/signin", Asker::device};
inline constexpr SiteCall LINK_GOOGLE{HttpMethod::post, "/api/cloud/google/link", Asker::device};
inline constexpr SiteCall UNLINK_GOOGLE{HttpMethod::erase, "/api/cloud/google", Asker::device};

inline constexpr SiteCall SEND_STATISTICS{HttpMethod::post, "/api/telemetry", Asker::device};
inline constexpr SiteCall SEND_ERRORS{HttpMethod::post, "/api/errors", Asker::device};
inline constexpr SiteCall SEND_PROBLEM{HttpMethod::post, "/api/bug-reports", Asker::device};

inline constexpr double CLOCKS_MAY_DIFFER = 300; // seconds, between who signs a request and who reads it

// What stands in the head of each request of a game. The path goes with its query, exactly as sent.
std::string call_signature(
    std::string_view method, std::string_view path, PlayerId const& player, std::string_view time,
    std::string_view body, std::string_view key);

// Of a website on the player's own machine. Nobody else reaches it, so it may be known.
inline constexpr std::string_view HOME_KEY = "home";

// The raid server's own requests are signed, too, by a key made of that of the tickets and a label.
inline constexpr std::string_view CALL_LABEL = "website"; // unless both are told another
std::string raid_call_signature(
    std::string_view path, std::string_view timestamp, std::string_view body, std::string_view raid_key,
    std::string_view label = CALL_LABEL);
