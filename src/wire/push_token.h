// Where messages for a player's phone may be sent.
#pragma once

#include "base/fields.h"

struct PushToken {
    std::string token{};
    std::string locale{};

    void fields(Fields& f)
    {
        f("token", token);
        f("locale", locale);
    }
};
