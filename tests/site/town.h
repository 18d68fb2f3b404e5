// A website that many players know, and what they ask of it.
#pragma once

#include "base/utf8.h"
#include "tests/site/test_site.h"

// `n` numbers the players. Ten of them make a guild, one in twenty is online, and one in a hundred has left the
// boards.
inline constexpr char const* TOWN = R"(
    PRAGMA foreign_keys = OFF;
    BEGIN;
    CREATE TEMP TABLE n AS WITH RECURSIVE c(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM c WHERE i < ? - 1)
        SELECT i, printf('00000000-0000-4000-8000-%012d', i) AS id, i * 7919 % 9973 AS luck FROM c;
    INSERT INTO players (id, token, name, name_key, healer_class, healer_level, seen_at, ascensions, waves, best_wave,
                         ascensions_at, waves_at, best_wave_at, title, profile, stats)
        SELECT id, 'token' || i, 'Zoe' || i, 'zoe' || i, 'priest', 9, 1798761600 - CASE WHEN i % 20 THEN 999 ELSE 0 END,
               luck % 5, luck * 3, luck % 300, 1798000000 + i, 1798000000 + i, 1798000000 + i, '', '{}', '{}' FROM n;
    INSERT INTO erased (player, at) SELECT id, 1798000000 FROM n WHERE i % 100 = 7;
    INSERT INTO friendships SELECT a.id, b.id, 1, 1 FROM n AS a JOIN (SELECT 1 AS step UNION SELECT 10 UNION SELECT 100)
        JOIN n AS b ON b.i = a.i + step;
    INSERT INTO guilds (id, name, name_key) SELECT i / 10 + 1, 'Guild ' || i, 'guild ' || i FROM n WHERE i % 10 = 0;
    INSERT INTO members (player, guild, role, joined_on)
        SELECT id, i / 10 + 1, CASE i % 10 WHEN 0 THEN 'leader' ELSE 'member' END, '2026-12-01' FROM n WHERE i % 10 < 9;
    INSERT INTO raids (guild, level, base, opened_at, finished_at, fought_at, won, held, seconds, monster_left)
        SELECT i / 10 + 1, luck % 20, 1, 1798700000, 1798700900, 1798700900, 1, 1, luck % 99, 0 FROM n WHERE i % 10 < 5;
    INSERT INTO scores (board, period, player, healer_class, score, detail, level, healer_level, at, best)
        SELECT board, period, id, class, luck % 5000 + 1 + length(class), luck % 7, 1, 9, 1798700000 + i / 3, class = 'priest'
        FROM n, (SELECT 'trial' AS board, 'W2974' AS period UNION SELECT 'dungeon', '2027-01-01'),
             (SELECT 'priest' AS class UNION SELECT 'druid') WHERE i % 100 <> 7 AND (class = 'priest' OR i % 4 = 0);
    INSERT INTO duos (host, guest, day, created_at, finished_at, seconds, stage, best)
        SELECT a.id, b.id, 20819, 1, 1798700000 + a.i, a.luck, 1, 1 FROM n AS a JOIN n AS b ON b.i = a.i + 1 WHERE a.i % 2 = 0;
    COMMIT)";

// One kind of request, which Town::call() sends as a different player from one time to the next.
struct Call { // # stands for a number of each time another player
    char const* name;
    HttpMethod method;
    char const* path;
    char const* body = "";
    // It picks the sort of player. Numbers that end in 3 belong to a guild and are never among
    // those who left, which end in 07. Those that end in 9 have no guild, so "open guilds" needs
    // 9.
    int digit = 3; // with which the numbers of those who call end
};
// The # becomes the caller's own number, in the path and in the body. Player 113 thus looks at
// "token113", searches for "zoe113", and sends 113 as score or waves.
inline constexpr Call CALLS[] = {
    {"profile", HttpMethod::get, "/api/players/token#"}, // first: later ones give players their real tokens
    {"send a score", HttpMethod::post, "/api/scores",
     R"({"board":"dungeon","period":"2027-01-01","name":"Zoe","healer_class":"druid","score":#})"},
    {"send progress", HttpMethod::post, "/api/progress",
     R"({"name":"Zoe","healer_class":"druid","waves":#,"best_wave":#,"ascensions":1})"},
    {"board of a day", HttpMethod::get, "/api/leaderboard?board=dungeon&period=2027-01-01"},
    {"board of a class", HttpMethod::get, "/api/leaderboard?board=trial&period=W2974&class=druid"},
    {"board of friends", HttpMethod::get, "/api/leaderboard?board=trial&period=W2974&scope=friends"},
    {"progress", HttpMethod::get, "/api/progress"},
    {"progress of friends", HttpMethod::get, "/api/progress?scope=friends"},
    {"duos", HttpMethod::get, "/api/duo/board"},
    {"duos of friends", HttpMethod::get, "/api/duo/board?scope=friends"},
    {"guild", HttpMethod::get, "/api/guild?name=Zoe&healer_class=priest&healer_level=9"},
    {"open guilds", HttpMethod::get, "/api/guild?name=Zoe&healer_class=priest&healer_level=9", "", 9},
    {"friends", HttpMethod::get, "/api/friends"},
    {"search", HttpMethod::get, "/api/friends/search?name=zoe#"},
};

// The rows go straight into the tables, past the rules of the site, so TOWN has to change whenever
// the tables do. Friends are the players 1, 10 and 100 numbers apart, one row for each pair: among
// 130 players, number 50 has 40, 49, 51 and 60.
struct Town : TestSite {
    int players;
    // Counts the calls so far and so decides who comes next. The same order of calls brings the
    // same players.
    int calls = 0;

    // `many` should be a multiple of ten, above zero. With 125, call() could choose 129, who does
    // not exist.
    explicit Town(int many) : players{many}
    {
        std::string fill = TOWN;
        // Fills in the one question mark of TOWN, the end of the count: 130 makes the players 0 to
        // 129. The base class has opened the site by now, so the tables are there.
        write(fill.replace(fill.find('?'), 1, std::to_string(many)));
    }
    static Asks player(int number)
    {
        std::string const digits = std::to_string(number);
        // Twelve digits with zeros in front, just as printf('%012d') makes the ids in TOWN. The
        // two must agree, or the callers would be strangers to the site.
        return {.player = "00000000-0000-4000-8000-" + std::string(12 - digits.size(), '0') + digits};
    }
    HttpReply call(Call const& call)
    {
        // Steps through the town in jumps of 7919, then swaps the last digit for the wanted one.
        // With 130 players the first call gives 7919 % 130 = 119, then 110, then player 113; the
        // second gives 108 and player 103. The LL matters in long runs: as an int the product
        // would overflow after 271'181 calls.
        int const who = static_cast<int>(++calls * 7919LL % players) / 10 * 10 + call.digit;
        std::string path = call.path;
        std::string body = call.body;
        // Works on copies, since the texts in CALLS are shared by later calls.
        for (std::string* const text : {&path, &body})
            replace_all(*text, "#", std::to_string(who));
        return ask(player(who), call.method, path, body);
    }
};
