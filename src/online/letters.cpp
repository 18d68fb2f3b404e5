/*
 * Asks through one claim, never while it is still out, and hands over the letters of a good answer
 * or else an empty list.
 */
#include "online/letters.h"

constexpr double ASK_EVERY = 120; // seconds

void Letters::ask(bool now)
{
    if (claim_.is_out() || (!now && since_asked_ < ASK_EVERY))
        return;
    since_asked_ = 0;
    claim_.ask(json_of(LettersWish{}));
}

std::vector<TeamLetter> Letters::take()
{
    std::optional<Claim::Paid> const paid = claim_.take();
    return paid && paid->answer.ok() ? read_as<TeamLetters>(paid->answer.body).letters : std::vector<TeamLetter>{};
}
