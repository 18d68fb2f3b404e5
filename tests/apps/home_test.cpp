// The website and raid server of one machine as games meet them: the program itself, and real connections.
#include "base/files.h"
#include "tests/base/test_folder.h"
#include "wire/calls.h"
#include "wire/saves.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <arpa/inet.h>
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

// Each test gets a folder and a running program of its own. end and start may be called in between
// to stop it and run it again on the same folder; a start has to follow each end, because the
// destructor ends the program too.
struct Home : testing::Test {
    Home() { start(); }
    ~Home() override { end(SIGTERM); }

    void start()
    {
        program = popen(order.c_str(), "r");
        // Waits until the program has told its address. The shell has printed its own number
        // before that, and exec leaves this number to the program, so signals sent to id reach the
        // program itself.
        ASSERT_EQ(std::fscanf(program, "%d http://127.0.0.1:%d/", &id, &port), 2);
    }
    void end(int signal)
    {
        // kill with 0 would reach the whole process group, the tests included.
        if (id > 0) // it has started
            kill(id, signal);
        // Waits until the program is gone, so its files can be changed afterwards.
        pclose(program);
    }
    int call() const // a connection
    {
        int const line = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        return line;
    }
    static void say(int line, std::string const& text)
    {
        // Without MSG_NOSIGNAL, sending to a connection that was closed would kill the tests by
        // SIGPIPE.
        EXPECT_GT(send(line, text.data(), text.size(), MSG_NOSIGNAL), 0);
    }
    static std::string hear(int line) // all until it hangs up
    {
        std::string heard;
        char part[4096];
        // 0 means that the other side has hung up, a negative size that the connection broke; what
        // came until then counts.
        for (ssize_t size = 0; (size = recv(line, part, sizeof part, 0)) > 0;)
            heard.append(part, static_cast<std::size_t>(size));
        close(line);
        return heard;
    }
    // The signature covers method, path, player, time and body, so these must not be changed in
    // the finished text; another header line may be put in.
    static std::string request(
        std::string const& method, std::string const& path, std::string const& body = {},
        std::string const& code = {})
    {
        std::string const player = "00000000-0000-4000-8000-000000000001";
        std::string const time = std::to_string(std::time(nullptr));
        return method + " " + path + " HTTP/1.1\r\nX-Player-Id: " + player + "\r\nX-Timestamp: " + time +
            "\r\nX-Player-Secret: " + std::string(64, 'a') + "\r\nX-Device-Id: " + std::string(32, 'a') +
            "\r\nAuthorization: Bearer " + code +
            "\r\nX-Signature: " + call_signature(method, path, {player}, time, body, HOME_KEY) +
            "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }
    std::string ask(std::string const& text) const
    {
        int const line = call();
        say(line, text);
        return hear(line);
    }
    void make_progress() const
    {
        std::string const progress =
            R"({"name":"Max","healer_class":"druid","waves":7,"best_wave":7,"ascensions":1})";
        EXPECT_TRUE(ask(request("POST", "/api/progress", progress)).starts_with("HTTP/1.1 200"));
    }
    bool shows_progress() const { return ask(request("GET", "/api/progress")).find("Max") != std::string::npos; }

    // Declared before order, whose initialiser needs its path, and destroyed after the program has
    // ended.
    TestFolder folder;
    std::string const order =
        "echo $$; exec \"" HOME_PROGRAM "\" --port 0 --data " + folder.path() + " --pages " + folder.path();
    std::FILE* program = nullptr;
    int id = 0;
    int port = 0;
};

std::string body_of(std::string const& reply)
{
    // Without a blank line find gives npos, and adding 4 wraps round to 3; min brings this to 0
    // for an empty reply, where substr would throw.
    return reply.substr(std::min(reply.size(), reply.find("\r\n\r\n") + 4));
}

} // namespace

TEST_F(Home, answers_everybody_who_comes_at_once)
{
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // Raises the limit of this process alone, for 2001 sockets at once; the program is running
    // already and keeps its own.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
    std::vector<int> lines;
    int const half = call();
    // Announces 500 bytes, sends 8 and stays open to the end: a body that does not arrive must
    // hold up nobody.
    say(half, "POST /api/progress HTTP/1.1\r\nContent-Length: 500\r\n\r\n{\"name\":");
    for (int i = 0; i < 2000; ++i)
        lines.push_back(call());
    for (int const line : lines)
        say(line, request("GET", "/api/guild"));
    int answered = 0;
    for (int const line : lines)
        answered += hear(line).starts_with("HTTP/1.1 200") ? 1 : 0;
    EXPECT_EQ(answered, 2000);
    close(half);
}

TEST_F(Home, waits_for_nobody_who_falls_silent)
{
    std::vector<int> lines(300); // more than it has threads
    for (int& line : lines)
        say(line = call(), "GET /api/guild HTTP/1.1\r\nX: ");
    EXPECT_TRUE(ask(request("GET", "/api/guild")).starts_with("HTTP/1.1 200"));
    for (int const line : lines)
        close(line);
}

TEST_F(Home, says_no_in_the_same_way_to_everything)
{
    // In turn: no HTTP, a header of 100,000 letters, no signature, another method, a missing file
    // and a body of 3,000,000 bytes. The status may differ within 4xx, but the date and the empty
    // object must be there.
    for (std::string const& text :
         {std::string{"\1\2\3\r\n\r\n"}, "GET /api/guild HTTP/1.1\r\nX: " + std::string(100'000, 'a') + "\r\n\r\n",
          std::string{"GET /api/guild HTTP/1.1\r\n\r\n"},
          std::string{"PATCH /api/guild HTTP/1.1\r\nContent-Length: 0\r\n\r\n"},
          std::string{"GET /nothing.png HTTP/1.1\r\n\r\n"},
          request("POST", "/api/progress", std::string(3'000'000, ' '))}) {
        std::string const reply = ask(text);
        EXPECT_TRUE(reply.starts_with("HTTP/1.1 4")) << text.substr(0, 40) << reply.substr(0, 40);
        EXPECT_NE(reply.find("\r\nDate: "), std::string::npos) << text.substr(0, 40);
        EXPECT_EQ(body_of(reply), "{}") << text.substr(0, 40);
    }
}

TEST_F(Home, opens_to_no_page_of_another_website)
{
    auto const status_for = [this](std::string const& line) {
        std::string asks = request("GET", "/api/guild");
        // The line goes in behind the first one and is not signed, so the signature still holds.
        // Positions 9 to 11 of "HTTP/1.1 200" are the status.
        return ask(asks.insert(asks.find("\r\n") + 2, line + "\r\n")).substr(9, 3);
    };
    EXPECT_EQ(status_for("Host: localhost:" + std::to_string(port)), "200");
    EXPECT_EQ(status_for("Host: vornelle.test"), "200");
    EXPECT_EQ(status_for("Host: evil.example:" + std::to_string(port)), "403"); // whose name leads here for a while
    // Begins like an allowed name, so comparing the start would not do.
    EXPECT_EQ(status_for("Host: localhost.evil.example"), "403");
    EXPECT_EQ(status_for("Range: bytes=0-,0-"), "403"); // the library would keep the file as often as it is named
    EXPECT_EQ(status_for("Transfer-Encoding: chunked"), "403"); // and a body without end
}

TEST_F(Home, keeps_what_it_has_confirmed_when_it_is_killed)
{
    std::string const code =
        read_as<AccountReply>(Json::parse(body_of(ask(request("POST", "/api/cloud/accounts"))))).code.value_or("");
    for (int revision = 0; revision < 20; ++revision) {
        // Names the revision that is there; the reply has the next, 0 giving 1.
        SaveUpload const save{.revision = revision, .save = "{\"gold\":" + std::to_string(revision) + "}"};
        EXPECT_EQ(
            body_of(ask(request("PUT", "/api/cloud/saves/1", json_of(save), code))),
            "{\"revision\":" + std::to_string(revision + 1) + "}");
        if (revision == 10) {
            // SIGKILL leaves no time to tidy up. The next upload names revision 11, which fits
            // only if the one just confirmed has survived.
            end(SIGKILL);
            start();
        }
    }
    end(SIGKILL);
    start();
    std::string const saves = body_of(ask(request("GET", "/api/cloud/saves", {}, code)));
    EXPECT_EQ(read_as<OnlineSaves>(Json::parse(saves)).slots.at(0).save, R"({"gold":19})");
}

TEST_F(Home, gives_nothing_up_of_a_damaged_database_that_still_reads)
{
    make_progress();
    end(SIGTERM);
    std::string const file = folder.path() + "/site.db";
    std::string bytes = read_file(file);
    constexpr std::size_t PAGE = 4096;
    ASSERT_TRUE(store_file(file, bytes.replace(bytes.size() - PAGE, PAGE, std::string(PAGE, 'x'))));
    std::filesystem::create_directories(file + ".new/in the way"); // as a full disk would be
    // The program has to fail here rather than start with less than it could save.
    EXPECT_NE(std::system((order + " >/dev/null").c_str()), 0);
    std::filesystem::remove_all(file + ".new");
    start(); // and hears the address first, whatever the program has to tell of its work
    EXPECT_TRUE(file_exists(file + ".old"));
    EXPECT_TRUE(shows_progress());
}

TEST_F(Home, begins_anew_where_nothing_of_its_database_reads)
{
    std::string const file = folder.path() + "/site.db";
    // The second round damages the database that the first one has begun, hence .old2 at the end.
    for (std::size_t const place : {0, 47}) { // what it is, and in which form
        end(SIGTERM);
        std::string bytes = read_file(file);
        bytes.at(place) = 'x';
        ASSERT_TRUE(store_file(file, bytes));
        start();
        make_progress();
    }
    EXPECT_TRUE(file_exists(file + ".old2"));
}

TEST_F(Home, takes_no_update_that_fails_for_damage)
{
    make_progress();
    end(SIGTERM);
    std::string const file = folder.path() + "/site.db";
    auto const write = [&file](char const* sql) { SQLite::Database{file, SQLite::OPEN_READWRITE}.exec(sql); };
    // The update has to stumble over a table of that name: user_version makes the database look
    // older than it is.
    write("CREATE TABLE older_players (in_the_way); PRAGMA user_version = 1");
    EXPECT_NE(std::system((order + " >/dev/null").c_str()), 0);
    // The database itself is sound, so it must not be set aside as damaged.
    EXPECT_FALSE(file_exists(file + ".old"));
    write("DROP TABLE older_players");
    start();
    EXPECT_TRUE(shows_progress());
}

TEST_F(Home, goes_on_where_a_start_was_killed_that_had_recovered_its_database)
{
    make_progress();
    end(SIGTERM);
    std::string const file = folder.path() + "/site.db";
    // Leaves what such a start would: the recovered copy under its other name and none in its
    // place.
    std::filesystem::rename(file, file + ".new");
    start();
    EXPECT_TRUE(shows_progress());
}

TEST_F(Home, follows_one_that_is_just_ending)
{
    int const guest = call();
    say(guest, "GET /api/guild HTTP/1.1\r\n"); // for whose other lines it waits
    kill(id, SIGTERM);
    // The address file goes when the ending has begun; about 5 seconds are given for it.
    for (int tries = 0; file_exists(folder.path() + "/address") && tries < 5000; ++tries)
        usleep(1000);
    // start overwrites program, id and port. The old stream is kept to be closed, and pclose waits
    // for the old program while the guest is still connected.
    std::FILE* const before = program;
    start();
    pclose(before);
    close(guest);
    EXPECT_TRUE(ask(request("GET", "/api/guild")).starts_with("HTTP/1.1 200"));
}

TEST_F(Home, shows_its_files_to_nobody_else)
{
    using std::filesystem::perms;
    // Looks while the program runs, so files that exist only meanwhile count too.
    for (auto const& file : std::filesystem::directory_iterator{folder.path()})
        EXPECT_EQ(file.status().permissions() & (perms::group_all | perms::others_all), perms::none) << file.path();
}
