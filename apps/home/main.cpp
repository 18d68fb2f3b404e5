// All that players share, on one machine: the website, the game for browsers and the raid server. Nobody else reaches
// it. It says its address first. Where one of these programs serves the same folder already, this one says that one's
// address and ends.
#include "open_site.h"
#include "options.h"
#include "web_server.h"

#include "base/arguments.h"
#include "base/digests.h"
#include "base/files.h"
#include "base/lock_file.h"
#include "base/log.h"
#include "base/secure_random.h"
#include "foundations/user_files.h"
#include "online/website.h"
#include "server/loop.h"
#include "wire/calls.h"

#include <sys/stat.h>

namespace {

// Whoever started this program reads one line, the address. All else goes to the log.
int take_output()
{
    int const output = dup(STDOUT_FILENO);
    dup2(STDERR_FILENO, STDOUT_FILENO);
    return output;
}

void say(int output, std::string const& address)
{
    dprintf(output, "%s\n", address.c_str());
    close(output);
}

std::function<double()> clock_from(std::int64_t start) // 0: the device's time
{
    double const ahead = start > 0 ? static_cast<double>(start) - DEVICE_CLOCK.unix_seconds() : 0;
    return [ahead] { return DEVICE_CLOCK.unix_seconds() + ahead; };
}

// It must outlast the program: players are known to each other by what is made with it.
std::string raid_key(std::string const& file)
{
    std::string key = from_environment("RAID_KEY", read_file(file));
    if (key.empty() && !store_file(file, key = to_hex(secure_bytes(32))))
        log_error("Cannot write " + file);
    return key;
}

SiteKeys read_keys(UserFiles const& files)
{
    std::string const game = site_settings().key; // with which the games of this build sign
    return {
        .game = game.empty() ? std::string{HOME_KEY} : game,
        .raid = raid_key(files.path("raid.key")),
        .raid_url = from_environment("RAID_URL"),
        .speaker_prefix = from_environment("RAID_SPEAKER_PREFIX", std::string{SPEAKER_PREFIX}),
        .call_label = from_environment("RAID_CALL_LABEL", std::string{CALL_LABEL})};
}

} // namespace

int main(int count, char** words)
{
    Options const options = read_options({words, static_cast<std::size_t>(count)});
    int const output = take_output();
    umask(S_IRWXG | S_IRWXO); // who reads the codes of saved games has the games
    UserFiles const files{options.data};
    std::string const address_file = files.path("address");
    std::optional<LockFile> visitors;
    if (!options.visitors.empty())
        visitors.emplace(options.visitors);
    LockFile const alone{files.path("lock")}; // given back first: whoever waits for the other one finds it free
    if (!alone.opened()) {
        log_error("Cannot write in " + options.data);
        return 1;
    }
    while (!alone.take()) { // without an address, the other one is just starting or ending
        if (std::string const address = read_file(address_file); !address.empty()) {
            say(output, address);
            return 0;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds{10});
    }
    erase_file(address_file);

    auto const now = clock_from(options.now);
    SiteKeys keys = read_keys(files);
    WebServer web{options.port};
    std::unique_ptr<Http> const to_site = make_http(); // as others do: the raids never wait for a busy website
    auto const raids = RaidServer::open(
        {.sockets = {.port = options.raid_port, .local_only = true},
         .key = keys.raid,
         .site = web.address(),
         .speaker_prefix = keys.speaker_prefix,
         .call_label = keys.call_label,
         .speed = static_cast<double>(options.fight_speed),
         .now = now},
        *to_site);
    if (!raids || web.port() == 0)
        return 1;
    if (keys.raid_url.empty())
        keys.raid_url = "ws://127.0.0.1:" + std::to_string(raids->port());
    auto const site = open_site(files.path("site.db"), keys, now);
    if (!site)
        return 1;
    web.open([&site](HttpRequest const& asked) { return site->answer(asked); }, options.pages, now);

    Loop loop{*raids}; // from now on a signal ends it in order: whoever reads the address may send one
    store_file(address_file, web.address() + "/");
    say(output, web.address() + "/");
    while (loop.turn() && !(visitors && visitors->take()))
        continue;
    erase_file(address_file);
    loop.close();
    web.close();
}
