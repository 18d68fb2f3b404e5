// The game's website, as its clients ask it: each request tells who asks and is signed, so that the website can see
// that nobody altered it. Without an address or a key, as in a copy built by anybody, every answer is "no
// connection".
#pragma once

#include "foundations/server_clock.h"
#include "net/requests.h"
#include "wire/calls.h"
#include "wire/identity.h"

struct SiteRequest {
    SiteCall call;
    std::string piece{}; // of the path, for the call's star
    std::string query{}; // "board=trial&period=W2974"
    std::string body{};  // JSON, exactly as it is signed
    HttpHeaders more_headers{};
    double seconds = 20;

    std::string path() const; // with its query
};

struct SiteSettings {
    std::string root; // "https://..." without a slash at its end
    std::string key;  // 64 digits, as the website knows them
};
SiteSettings site_settings(); // of this build, of the environment, or of the page that holds the game

class Website {
public:
    Website(Requests& requests, ServerClock const& clock, SiteSettings settings);

    // Who asks, from the device's profile. The secret is the real credential: it goes nowhere else.
    void sign_as(PlayerId player, std::string player_secret);

    [[nodiscard]] Connection ask(SiteRequest request, Requests::Done done);

    bool exists() const { return !settings_.root.empty() && !settings_.key.empty(); } // else nobody ever answers
    std::string const& root() const { return settings_.root; }
    HttpHeaders signed_headers(SiteRequest const& request) const;

    // Tickets name the servers for chat and raids. Only encrypted ones will do, but on a developer's own machine.
    bool socket_url_allowed(std::string_view address) const;

private:
    Requests& requests_;
    ServerClock const& clock_;
    SiteSettings settings_;
    PlayerId player_;
    std::string player_secret_;
};

std::string platform(); // "linux"; in a browser "web-android"
