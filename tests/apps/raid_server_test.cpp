// The raid server's program as its operators meet it: its words, its lines and its exit states.
#include <arpa/inet.h>
#include <csignal>
#include <cstdio>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// The shell prints its own process id and then becomes the program through exec, so the id read
// first is the program's own and a signal reaches it directly. Error output is joined to the
// lines, so warnings are read in the order they were written.
struct Program {
    std::FILE* lines;
    int id = 0;

    explicit Program(std::string const& words, std::string const& key = "x")
        : lines{popen(
              ("echo $$; RAID_KEY=" + key + " RAID_SITE= exec \"" PROGRAM "\" " + words + " 2>&1").c_str(), "r")}
    {
        id = std::stoi(line());
    }
    // Waits for the next line. An empty answer means the output has ended, as a line that is read
    // keeps its line break.
    std::string line()
    {
        char text[500] = "";
        return std::fgets(text, sizeof text, lines) ? text : "";
    }
    // pclose waits for the program, so one that still serves must get its SIGTERM first. It also
    // closes the stream: call this once, after the last line().
    int end() { return WEXITSTATUS(pclose(lines)); }
};

TEST(RaidServerProgram, serves_until_it_is_asked_to_end)
{
    // The later port wins: with 0 the system picks a free one, which the greeting then tells.
    Program program{"-- port=7 port=0 speed=fast kye=secret"};
    EXPECT_EQ(program.line(), "Warning: raid server: not understood: speed\n");
    EXPECT_EQ(program.line(), "Warning: raid server: not understood: kye\n"); // whose secret stays one
    std::string const says = program.line();
    std::string const start = "raid server listening on ";
    ASSERT_EQ(says.substr(0, start.size()), start);
    int const port = std::stoi(says.substr(start.size()));
    EXPECT_GT(port, 1023);

    // The first program still holds the port; 98 is Linux's number for an address in use.
    Program second{"port=" + std::to_string(port)};
    EXPECT_EQ(second.line(), "Error: raid server: cannot listen on " + std::to_string(port) + " (98)\n");
    EXPECT_EQ(second.end(), 1);
    kill(program.id, SIGTERM);
    EXPECT_EQ(program.line(), "");
    EXPECT_EQ(program.end(), 0);
}

TEST(RaidServerProgram, listens_to_others_unless_it_is_told_not_to)
{
    for (bool const local : {false, true}) {
        Program program{std::string{"port=0 "} + (local ? "local" : "")};
        std::string const says = program.line();
        // The port is the last word of the greeting, and stoi skips the space before it.
        int const port = std::stoi(says.substr(says.rfind(' ')));
        int const line = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<std::uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK + 1); // 127.0.0.2: this machine, too, but not the usual way
        EXPECT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address), local ? -1 : 0);
        close(line);
        kill(program.id, SIGTERM);
        EXPECT_EQ(program.end(), 0);
    }
}

TEST(RaidServerProgram, needs_a_key)
{
    // Both sources are empty here, the word and the environment.
    Program program{"port=0 key=", ""};
    EXPECT_EQ(program.line(), "Error: raid server: no key (key=... or RAID_KEY)\n");
    EXPECT_EQ(program.end(), 1);
}

} // namespace
