// How this game asks its website: JSON goes out, and what comes back is sorted once, here.
#pragma once

#include "base/fields.h"
#include "online/website.h"

struct Answer {
    enum class Kind {
        ok,
        refused, // the website says no, for the reason in it; asking again brings the same
        failed,  // it is out of order: later perhaps
        offline,
    };
    Kind kind = Kind::offline;
    Json body{};

    bool ok() const { return kind == Kind::ok; }
    bool settles() const { return ok() || kind == Kind::refused; } // asking again changes nothing
    std::string reason() const;
    bool refuses_name() const; // the player's own
};

// Which answers are a refusal differs between subjects. 429 always means "not now".
enum class Refuses { unprocessable, missing_or_conflict, all_client_errors };

Answer answer_of(HttpReply const& reply, Refuses refuses = Refuses::unprocessable);

// `line` is set while the question is out, and free again before the answer is heard. Whoever lets go hears none.
using Hear = std::function<void(Answer const&)>;
void ask(Connection& line, Website& site, SiteRequest request, Refuses refuses, Hear hear);
