// Saved games on their way between devices and the website. A code of twelve characters names an account. It is the
// account's only key, too: it goes into the head of a request and nowhere else.
#pragma once

#include "base/fields.h"

inline constexpr std::string_view ACCOUNT_LETTERS = "23456789ABCDEFGHJKMNPQRSTUVWXYZ"; // none is taken for another
inline constexpr std::size_t ACCOUNT_CODE_LENGTH = 12;

std::string account_code(std::string_view typed); // in capitals and without dashes; empty: that is none
std::string grouped_code(std::string_view code);  // R4TW-9GZC-6NPE, as players see it
bool is_device_id(std::string_view text);         // 32 hexadecimal digits

// Each copy of a slot has the next number. Whoever uploads names the one that his own goes on from.
struct SaveUpload {
    int revision = 0; // 0: none was there
    bool force = false;
    std::string save;

    void fields(Fields& f);
};

struct UploadReply {
    std::optional<int> revision{};  // of what is there now
    std::optional<bool> replaced{}; // another device has taken the account over
    std::optional<double> saved_at{};
    std::optional<bool> restored{}; // by the team

    void fields(Fields& f);
};

struct OnlineSave {
    int slot = 0;
    std::string save; // as it was uploaded
    int revision = 0;
    double saved_at = 0;
    std::optional<bool> restored{};
    std::optional<bool> own{}; // this device has uploaded it

    void fields(Fields& f);
};

struct OnlineSaves {
    std::vector<OnlineSave> slots;

    void fields(Fields& f) { f("slots", slots); }
};

struct AccountReply {
    std::optional<std::string> code{};
    std::optional<bool> active{}; // this device has the account
    std::optional<bool> google_linked{};
    std::optional<bool> unknown_code{};

    // Of an account that the player has elsewhere
    std::optional<bool> created{};          // the saves' account was made just now
    std::optional<bool> linked_elsewhere{}; // it has other saves
    std::optional<bool> linked_other{};     // these saves have another one
    std::optional<bool> invalid_token{};

    void fields(Fields& f);
};

struct TokenProof { // of who the player is elsewhere
    std::string id_token;
    std::optional<bool> replace{}; // the account that is linked now

    void fields(Fields& f);
};
