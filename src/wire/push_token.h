// Where messages for a player's phone may be sent.
#pragma once

#include "base/fields.h"

struct PushToken {
    std::string token{};
    std::optional<std::string> locale{}; // left out when they shall go there no more

    void fields(Fields& f)
    {
        f("token", token);
        f("locale", locale);
    }
};
