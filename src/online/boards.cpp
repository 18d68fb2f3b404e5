#include "online/boards.h"

namespace {

constexpr double FRESH_SECONDS = 30;

} // namespace

std::string Boards::path_of(Key const& key) const
{
    std::string path = "/api/progress";
    if (key.board != "progress")
        path = "/api/leaderboard?board=" + key.board + "&period=" + uri_encoded(key.period);
    if (key.friends)
        path += key.board == "progress" ? "?scope=friends" : "&scope=friends";
    if (key.class_id != ClassId::none)
        path += "&class=" + std::string{to_text(key.class_id)};
    return path;
}

Boards::View const& Boards::look(Key const& key)
{
    Known& known = known_[key];
    if (known.question || time_ - known.asked_at < FRESH_SECONDS)
        return known;
    known.asked_at = time_;
    ::ask(
        known.question, site_, {.path = path_of(key)}, Refuses::unprocessable,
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
        known.asked_at = -1e9;
        known.last = {};
    }
}
