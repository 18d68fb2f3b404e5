/*
 * Sends a paying call so that it outlives a broken connection: ask writes the claim with a random
 * key into the profile, then sends it, and the entry stays until take meets an answer that
 * settles. A claim belongs to one player and one path; asking again while it is open repeats its
 * key. Between ask and take, further calls of ask do nothing.
 */
#include "online/claim.h"

#include "base/digests.h"
#include "base/secure_random.h"
#include "player/profile.h"

namespace {

bool is_open_at(ProfileData const& profile, OpenClaim const& claim, std::string_view path)
{
    return claim.path == path && claim.player_id == profile.player_id;
}

} // namespace

bool Claim::is_open() const
{
    std::vector<OpenClaim> const& claims = profile_->claims;
    return std::any_of(claims.begin(), claims.end(), [this](OpenClaim const& claim) {
        return is_open_at(*profile_, claim, call_.path);
    });
}

void Claim::ask(std::string body)
{
    if (question_ || paid_)
        return;
    ProfileData& profile = profile_.edit();
    std::vector<OpenClaim>& claims = profile.claims;
    auto open = std::find_if(
        claims.begin(), claims.end(), [&](OpenClaim const& claim) { return is_open_at(profile, claim, call_.path); });
    bool const late = open != claims.end();
    if (!late)
        open = claims.insert(
            open,
            {.player_id = profile.player_id,
             .path = std::string{call_.path},
             .key = to_hex(secure_bytes(16)),
             .body = {}});
    if (!body.empty())
        open->body = std::move(body);      // counts if the call before never arrived
    // A new claim stands last in the list, so pop_back takes back just that one. A late one goes
    // out even when saving fails.
    if (!profile_.save_profile() && !late) // a full disk could not keep what it pays either: later
        return claims.pop_back();
    key_ = open->key;
    whose_ = open->player_id;
    ::ask(
        question_, site_, {.call = call_, .body = open->body, .more_headers = {{"Idempotency-Key", open->key}}},
        refuses_, [this, late, sent = open->body](Answer const& answer) {
            paid_ = {answer, late, sent};
        });
}

std::optional<Claim::Paid> Claim::take()
{
    std::optional<Paid> paid = std::exchange(paid_, {});
    if (paid && whose_ != profile_->player_id)
        return {}; // another player's game runs by now: it is asked again when she is back
    // Found by key, since claims of other players and paths may stand in the same list. An answer
    // that does not settle leaves it open for the next ask.
    if (paid && paid->answer.settles())
        std::erase_if(profile_.edit().claims, [this](OpenClaim const& claim) { return claim.key == key_; });
    return paid;
}

void Claim::forget()
{
    question_.reset();
    paid_.reset();
    ProfileData& profile = profile_.edit();
    std::erase_if(profile.claims, [&](OpenClaim const& claim) { return is_open_at(profile, claim, call_.path); });
}
