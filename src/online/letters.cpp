#include "online/letters.h"

constexpr double ASK_EVERY = 120; // seconds

void Letters::ask(bool now)
{
    if (claim_.is_out() || (!now && since_asked_ < ASK_EVERY))
        return;
    since_asked_ = 0;
    claim_.ask(R"({"pearls":true})");
}

Json Letters::take()
{
    std::optional<Claim::Paid> const paid = claim_.take();
    Json const* const letters = paid && paid->answer.ok() ? paid->answer.body.find("letters") : nullptr;
    return letters && !letters->items.empty() ? *letters : Json{};
}
