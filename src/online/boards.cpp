/*
 * Keeps the last answer for each key and asks the website again once it is 30 seconds old. `look`
 * returns at once with what is known, and the answer fills that same entry later.
 */
#include "online/boards.h"

namespace {

constexpr double FRESH_SECONDS = 30;

} // namespace

SiteRequest Boards::request_of(Key const& key) const
{
    std::string const friends = key.friends ? "scope=friends" : "";
    if (key.board == "progress")
        return {.call = SEE_PROGRESS, .query = friends};
    std::string query = "board=" + key.board + "&period=" + uri_encoded(key.period);
    if (key.friends)
        query += "&" + friends;
    if (key.class_id != ClassId::none)
        query += "&class=" + std::string{to_text(key.class_id)};
    return {.call = SEE_SCORES, .query = std::move(query)};
}

Boards::View const& Boards::look(Key const& key)
{
    Known& known = known_[key];
    if (known.question || time_ - known.asked_at < FRESH_SECONDS)
        return known;
    // Set before the answer comes, so a failure also waits 30 seconds. The old board stays in
    // place meanwhile.
    known.asked_at = time_;
    ::ask(
        known.question, site_, request_of(key), Refuses::unprocessable,
        [this, &key = known_.find(key)->first, &known](Answer const& answer) {
            known.last = answer.kind;
            if (!answer.ok())
                return;
            known.board = read_as<Board>(answer.body);
            read(key, answer.body);
        });
    return known;
}

void Boards::look_again(std::string_view board)
{
    for (auto& [key, known] : known_) {
        if (!board.empty() && key.board != board)
            continue;
        // Long enough ago for the next `look` to ask, unless a question is still out; then the one
        // after its answer does.
        known.asked_at = -1e9;
        known.last = {};
    }
}
