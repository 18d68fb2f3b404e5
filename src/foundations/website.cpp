/*
 * Decides which website the game talks to and signs the requests that go there. site_settings()
 * gathers the root address and the key, sign_as() sets the player, and ask() builds the signed
 * headers and passes the request on. The tests for addresses on this machine or for trying out
 * also decide which roots, keys and socket addresses are accepted.
 */
#include "foundations/website.h"

#include "base/digests.h"
#include "base/host_page.h"
#include "base/secure_random.h"
#include "base/version.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr std::size_t SECRET_BYTES = 32;

// The host in "https://host:port/path". Empty when anything else stands there: in "localhost:80@evil.example" the
// host is not the one that one reads first.
std::string_view host_of(std::string_view address)
{
    std::size_t const scheme = address.find("://");
    if (scheme == std::string_view::npos)
        return {};
    address.remove_prefix(scheme + 3);
    // The host ends at the first of these signs. Browsers read a backslash in such an address as a
    // slash, so it counts here too.
    address = address.substr(0, address.find_first_of("/?#\\"));
    std::size_t const colon = address.find(':');
    std::string_view const port = colon == std::string_view::npos ? "" : address.substr(colon + 1);
    bool const plain =
        address.find('@') == std::string_view::npos && port.find_first_not_of("0123456789") == std::string_view::npos;
    return plain ? address.substr(0, colon) : std::string_view{};
}

std::string setting(char const* variable, std::string_view otherwise)
{
    // A variable that is set but empty counts as not set.
    char const* const value = std::getenv(variable);
    return value && *value ? value : std::string{otherwise};
}

std::string site_root()
{
    std::string root = setting("VORNELLE_SITE", "");
    // Paths are appended with a slash of their own, so one at the end would be doubled.
    if (root.ends_with('/'))
        root.pop_back();
    // Any other value of the variable, plain http to a distant host among them, is passed over as
    // if it were not set.
    if (root.starts_with("https://") || is_for_trying_out(root))
        return root;
    std::string const page = ask_host_page("address");
    // A page opened for trying out talks to its own host even when the build names a website.
    return is_for_trying_out(page) || !*SITE ? page : SITE; // without a website, the page's own host tells the time
}

} // namespace

bool is_on_this_machine(std::string_view address)
{
    std::string_view const host = host_of(address);
    // The whole host is compared, so "localhost.example" does not pass.
    return host == "localhost" || host == "127.0.0.1";
}

bool is_for_trying_out(std::string_view address)
{
    // The ending .test is reserved for testing and belongs to no public site.
    return is_on_this_machine(address) || host_of(address).ends_with(".test");
}

SiteSettings site_settings()
{
    SiteSettings settings{.root = site_root(), .key = setting("VORNELLE_SITE_KEY", SITE_KEY)};
    // The home key steps in when neither the variable nor the build gives one, and not for a
    // public address.
    if (settings.key.empty() && is_for_trying_out(settings.root))
        settings.key = HOME_KEY;
    return settings;
}

Website::Website(Requests& requests, ServerClock const& clock, SiteSettings settings)
    : requests_{requests}, clock_{clock}, settings_{std::move(settings)}
{}

void Website::sign_as(std::string player_id, std::string player_secret)
{
    player_id_ = std::move(player_id);
    player_secret_ = std::move(player_secret);
}

Connection Website::ask(SiteRequest request, Requests::Done done)
{
    // Has to come before the body is moved into the request below, because the signature covers
    // the body.
    HttpHeaders headers = signed_headers(request);
    headers.insert(headers.end(), request.more_headers.begin(), request.more_headers.end());
    return requests_.send(
        {.method = request.method,
         .address = exists() ? settings_.root + request.path : "",
         .headers = std::move(headers),
         .body = std::move(request.body),
         .seconds = request.seconds},
        std::move(done));
}

HttpHeaders Website::signed_headers(SiteRequest const& request) const
{
    // The same text goes into the header and into the signature; the receiver needs it unchanged
    // to work out the same value.
    std::string const time = std::to_string(static_cast<long long>(clock_.now()));
    HttpHeaders headers{
        {"Accept", "application/json"},
        {"Content-Type", "application/json"},
        {"X-Player-Id", player_id_},
        {"X-Timestamp", time},
        {"X-Signature",
         call_signature(
             method_name(request.method), path_of(settings_.root + request.path), player_id_, time, request.body,
             settings_.key)},
        {"X-Game-Version", std::string{game_version()}},
        {"X-Game-Platform", platform()},
    };
    if (!player_secret_.empty())
        headers.push_back({"X-Player-Secret", player_secret_});
    return headers;
}

bool Website::socket_url_allowed(std::string_view address) const
{
    if (address.starts_with("wss://"))
        return true;
    // Unencrypted sockets need a readable host, and either that host or the website itself must be
    // on this machine.
    return address.starts_with("ws://") && !host_of(address).empty() &&
        (is_on_this_machine(address) || is_on_this_machine(settings_.root));
}

std::string call_signature(
    std::string_view method, std::string_view path, std::string_view player_id, std::string_view time,
    std::string_view body, std::string_view key)
{
    // The first four parts each end with a line break and the body follows bare, so an empty body
    // still leaves the break after the time. Both ends must keep this order, or the signatures
    // differ.
    std::string message;
    for (std::string_view const part : {method, path, player_id, time})
        message.append(part).append("\n");
    return hmac_sha256(key, message.append(body));
}

std::string new_player_secret()
{
    return to_hex(secure_bytes(SECRET_BYTES));
}

bool is_secret(std::string_view text)
{
    // Two hex digits for each byte make 64 characters; capital letters are refused.
    return text.size() == 2 * SECRET_BYTES && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

std::string platform()
{
#ifdef __EMSCRIPTEN__
    return ask_host_page("system");
#elif defined(__APPLE__)
    return "macos";
#elif defined(_WIN32)
    return "windows";
#else
    return "linux";
#endif
}
