#include "online/claim.h"

#include "base/digests.h"
#include "base/secure_random.h"
#include "player/profile.h"

namespace {

OpenClaim const* find_open(ProfileData const& profile, std::string_view path)
{
    for (OpenClaim const& claim : profile.claims)
        if (claim.path == path && claim.player_id == profile.player_id)
            return &claim;
    return nullptr;
}

} // namespace

bool Claim::is_open() const
{
    return find_open(*profile_.operator->(), path_);
}

void Claim::ask(std::string body)
{
    if (question_ || paid_)
        return;
    OpenClaim const* open = find_open(*profile_.operator->(), path_);
    bool const late = open;
    if (!late) {
        open = &profile_.edit().claims.emplace_back(OpenClaim{
            .player_id = profile_->player_id,
            .path = std::string{path_},
            .key = to_hex(secure_bytes(16)),
            .body = std::move(body)});
        if (!profile_.save_profile()) // a full disk could not keep what it pays either: later
            return profile_.edit().claims.pop_back();
    }
    key_ = open->key;
    whose_ = open->player_id;
    question_ = ::ask(
        site_,
        {.method = HttpMethod::post,
         .path = open->path,
         .body = open->body,
         .more_headers = {{"Idempotency-Key", open->key}}},
        Refuses::unprocessable, [this, late](Answer const& answer) {
            Connection const ends = std::exchange(question_, {});
            paid_ = {answer, late};
        });
}

std::optional<Claim::Paid> Claim::take()
{
    std::optional<Paid> paid = std::exchange(paid_, {});
    if (paid && whose_ != profile_->player_id)
        return {}; // another player's game runs by now: it is asked again when she is back
    if (paid && paid->answer.settles())
        std::erase_if(profile_.edit().claims, [this](OpenClaim const& claim) { return claim.key == key_; });
    return paid;
}
