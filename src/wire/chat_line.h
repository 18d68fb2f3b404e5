// One line of a chat, whoever hears it.
#pragma once

#include "base/fields.h"
#include "data/ids.h"
#include "wire/identity.h"

inline constexpr int CHAT_MOST_LETTERS = 200;

struct ChatLine {
    SpeakerToken player;
    std::string name;
    ClassId class_id = ClassId::priest;
    std::string text;
    double at = 0; // unix seconds
    std::string channel{};

    void fields(Fields& f);
};

std::string clean_chat_text(std::string_view text); // without control characters and invisible marks
