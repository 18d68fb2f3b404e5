#include "online/ask.h"

namespace {

constexpr double ANSWER_SECONDS = 8; // whoever waits looks at a page
constexpr int NO_CONTENT = 204;

// The login page of a strange network may come with any status, but never with a JSON object, nor with 422.
bool is_refusal(int status, Refuses refuses, bool speaks_json)
{
    switch (refuses) {
    case Refuses::unprocessable: return status == 422;
    case Refuses::missing_or_conflict: return speaks_json && (status == 404 || status == 409);
    default: return status == 422 || (speaks_json && status >= 400 && status < 500 && status != 429);
    }
}

} // namespace

Answer answer_of(HttpReply const& reply, Refuses refuses)
{
    if (reply.outcome != HttpOutcome::ok)
        return {};
    Answer answer{.kind = Answer::Kind::failed, .body = Json::parse(reply.body)};
    bool const speaks_json = answer.body.is(Json::Kind::object);
    if (reply.status == NO_CONTENT || (reply.succeeded() && speaks_json))
        answer.kind = Answer::Kind::ok;
    else if (is_refusal(reply.status, refuses, speaks_json))
        answer.kind = Answer::Kind::refused;
    return answer;
}

std::string Answer::reason() const
{
    std::string reason;
    std::vector<std::string> of_name;
    Fields fields = Fields::reader(body);
    fields("reason", reason);
    fields("error", reason); // of friends
    fields.object("errors", [&](Fields& errors) { errors("name", of_name); });
    return reason.empty() && !of_name.empty() ? of_name[0] : reason;
}

bool Answer::refuses_name() const
{
    Json const* const errors = kind == Kind::refused ? body.find("errors") : nullptr;
    return errors && errors->find("name");
}

void ask(Connection& line, Website& site, SiteRequest request, Refuses refuses, Hear hear)
{
    request.seconds = ANSWER_SECONDS;
    line = site.ask(std::move(request), [&line, refuses, hear = std::move(hear)](HttpReply const& reply) {
        line.reset(); // whoever delivers holds this function until it returns
        hear(answer_of(reply, refuses));
    });
}
