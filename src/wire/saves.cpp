/*
 * Cleans and groups account codes, checks device ids, and lays out what is exchanged about online
 * saves and accounts. account_code() skips the dashes that grouped_code() puts in, so a code may
 * be typed as it is shown.
 */
#include "wire/saves.h"

#include "base/utf8.h"

std::string account_code(std::string_view typed)
{
    std::string code;
    for (char const letter : upper_case(typed)) {
        // Separators may stand anywhere, as they count neither as letters nor towards the length.
        if (letter == ' ' || letter == '-' || letter == '\t' || letter == '\n' || letter == '\r')
            continue;
        if (ACCOUNT_LETTERS.find(letter) == std::string_view::npos)
            return {}; // nothing is guessed: an O may have been a Q
        code += letter;
    }
    // A wrong length gives the same empty text as a wrong letter, so an empty result means no
    // usable code.
    return code.size() == ACCOUNT_CODE_LENGTH ? code : std::string{};
}

std::string grouped_code(std::string_view code)
{
    constexpr std::size_t GROUP = 4;
    std::string text;
    // The last group may be shorter: "ABCDEFGHIJ" becomes "ABCD-EFGH-IJ", and an empty code stays
    // empty.
    for (std::size_t at = 0; at < code.size(); at += GROUP)
        text.append(at > 0 ? "-" : "").append(code.substr(at, GROUP));
    return text;
}

bool is_device_id(std::string_view text)
{
    return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

void SaveUpload::fields(Fields& f)
{
    f("revision", revision, at_least(0));
    f("force", force);
    f("save", save);
}

void UploadReply::fields(Fields& f)
{
    f("revision", revision);
    f("replaced", replaced);
    f("saved_at", saved_at);
    f("restored", restored);
}

void OnlineSave::fields(Fields& f)
{
    f("slot", slot);
    f("save", save);
    f("revision", revision, at_least(0));
    f("saved_at", saved_at, at_least(0));
    f("restored", restored);
    f("own", own);
}

void AccountReply::fields(Fields& f)
{
    f("code", code);
    f("active", active);
    f("google_linked", google_linked);
    f("unknown_code", unknown_code);
    f("created", created);
    f("linked_elsewhere", linked_elsewhere);
    f("linked_other", linked_other);
    f("invalid_token", invalid_token);
}

void TokenProof::fields(Fields& f)
{
    f("id_token", id_token);
    f("replace", replace);
}
