/*
 * Builds, signs and sends the game's requests to its website. site_settings() picks the address
 * and key from the environment, the build or the page, and sign_as() sets the player in whose name
 * later requests go out. ask() then signs each request with the server clock's time and hands it
 * on; without an address or key it still hands it on, but with an empty address.
 */
#include "online/website.h"

#include "base/arguments.h"
#include "base/host_page.h"
#include "base/version.h"

namespace {

std::string site_root()
{
    std::string root = from_environment("VORNELLE_SITE");
    if (root.ends_with('/'))
        root.pop_back();
    // An address from the environment counts only if it is encrypted or meant for trying out;
    // anything else is passed over as if it were not set.
    if (root.starts_with("https://") || is_for_trying_out(root))
        return root;
    std::string const page = ask_host_page("address");
    return is_for_trying_out(page) || !*SITE ? page : SITE; // without a website, the page's own host tells the time
}

} // namespace

SiteSettings site_settings()
{
    SiteSettings settings{.root = site_root(), .key = from_environment("VORNELLE_SITE_KEY", SITE_KEY)};
    // The home key stands in only for a site for trying out. With any other address an empty key
    // stays empty, and exists() is false.
    if (settings.key.empty() && is_for_trying_out(settings.root))
        settings.key = HOME_KEY;
    return settings;
}

std::string SiteRequest::path() const
{
    return path_to(call, piece) + (query.empty() ? "" : "?" + query);
}

Website::Website(Requests& requests, ServerClock const& clock, SiteSettings settings)
    : requests_{requests}, clock_{clock}, settings_{std::move(settings)}
{}

void Website::sign_as(PlayerId player, std::string player_secret)
{
    player_ = std::move(player);
    player_secret_ = std::move(player_secret);
}

Connection Website::ask(SiteRequest request, Requests::Done done)
{
    // Signed before the body is moved out below, since the signature covers it. The additional
    // headers join afterwards and are not part of the signature.
    HttpHeaders headers = signed_headers(request);
    headers.insert(headers.end(), request.more_headers.begin(), request.more_headers.end());
    return requests_.send(
        {.method = request.call.method,
         .address = exists() ? settings_.root + request.path() : "",
         .headers = std::move(headers),
         .body = std::move(request.body),
         .seconds = request.seconds},
        std::move(done));
}

HttpHeaders Website::signed_headers(SiteRequest const& request) const
{
    // The same text goes into the header and the signature; formatting it twice could give two
    // different seconds.
    std::string const time = std::to_string(static_cast<long long>(clock_.now()));
    HttpHeaders headers{
        {"Accept", "application/json"},
        {"Content-Type", "application/json"},
        {"X-Player-Id", player_.text},
        {"X-Timestamp", time},
        {"X-Signature",
         call_signature(
             method_name(request.call.method), path_of(settings_.root + request.path()), player_, time, request.body,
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
    // An unencrypted address must name a host, and either that host or the website itself must be
    // on this machine.
    return address.starts_with("ws://") && !host_of(address).empty() &&
        (is_on_this_machine(address) || is_on_this_machine(settings_.root));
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
