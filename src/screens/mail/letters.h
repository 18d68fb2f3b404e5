// What letters say, by their kind.
#pragma once

#include "player/mail.h"

std::string letter_title(Letter const& letter);
std::string letter_body(Letter const& letter);
std::string own_title(Letter const& letter); // as the website wrote it; may be empty
std::string letter_age(double sent_at, double now);

// One thing that a gift may hold.
struct GiftPart {
    std::string_view icon{};
    Text name{};
    Text summary{};
    int LetterGift::*amount = nullptr;
};
std::span<GiftPart const> gift_parts();
std::string signed_amount(int amount);
std::string gift_summary(LetterGift const& gift); // "Niveaux +2 · Éclats d'âme +5"

Letter news_letter(double now); // of this version
