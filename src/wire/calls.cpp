/*
 * Fills in the paths of calls and signs requests with HMAC-SHA256 over their parts, joined line by
 * line.
 */
#include "wire/calls.h"

#include "base/digests.h"

std::string path_to(SiteCall const& call, std::string_view piece)
{
    std::string path{call.path};
    // Only the first star is replaced; a path without one comes back unchanged, whatever the
    // piece.
    if (std::size_t const star = path.find('*'); star != std::string::npos)
        path.replace(star, 1, uri_encoded(piece));
    return path;
}

std::string call_signature(
    std::string_view method, std::string_view path, PlayerId const& player, std::string_view time,
    std::string_view body, std::string_view key)
{
    std::string message;
    // Signer and reader must join the parts in just this order, the body last and without a line
    // break after it.
    for (std::string_view const part : {method, path, std::string_view{player.text}, time})
        message.append(part).append("\n");
    return hmac_sha256(key, message.append(body));
}

std::string raid_call_signature(
    std::string_view path, std::string_view timestamp, std::string_view body, std::string_view raid_key,
    std::string_view label)
{
    std::string message = "POST\n";
    message.append(path).append("\n").append(timestamp).append("\n").append(body);
    // The label turns raid_key into a key of its own, so another label gives another signature.
    return hmac_sha256(hmac_sha256(raid_key, label), message);
}
