#include "online/claim.h"

#include "base/digests.h"
#include "base/secure_random.h"
#include "player/profile.h"

namespace {

constexpr double KEPT_SECONDS = 7 * 86400; // so long the website knows the key

OpenClaim const* find_open(ProfileData const& profile, std::string_view path)
{
    for (OpenClaim const& claim : profile.claims)
        if (claim.path == path && claim.player_id == profile.player_id &&
            DEVICE_CLOCK.unix_seconds() - claim.at < KEPT_SECONDS)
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
        std::vector<OpenClaim>& claims = profile_.edit().claims;
        std::erase_if(claims, [this](OpenClaim const& old) {
            return old.path == path_ && old.player_id == profile_->player_id; // too old by now
        });
        open = &claims.emplace_back(OpenClaim{
            .player_id = profile_->player_id,
            .path = std::string{path_},
            .key = to_hex(secure_bytes(16)),
            .body = std::move(body),
            .at = DEVICE_CLOCK.unix_seconds()});
        profile_.save_profile(); // before it goes out
    }
    key_ = open->key;
    question_ = ::ask(
        site_,
        {.method = HttpMethod::post,
         .path = open->path,
         .body = open->body,
         .more_headers = {{"Idempotency-Key", open->key}}},
        Refuses::unprocessable, [this, late, player = profile_->player_id](Answer const& answer) {
            Connection const ends = std::exchange(question_, {});
            if (player == profile_->player_id) // else it waits until she is back
                paid_ = {answer, late};
        });
}

std::optional<Claim::Paid> Claim::take()
{
    if (paid_ && (paid_->answer.ok() || paid_->answer.kind == Answer::Kind::refused))
        std::erase_if(profile_.edit().claims, [this](OpenClaim const& claim) { return claim.key == key_; });
    return std::exchange(paid_, {});
}
