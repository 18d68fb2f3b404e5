/*
 * Draws random codes from ACCOUNT_LETTERS, each letter equally likely.
 */
#include "site/codes.h"

#include "base/secure_random.h"
#include "wire/saves.h"

std::string new_code(std::size_t letters)
{
    constexpr std::size_t FAIR =
        256 / ACCOUNT_LETTERS.size() * ACCOUNT_LETTERS.size(); // larger bytes would favour the first letters
    std::string code;
    // Bytes that were passed over leave the code short, so each round draws as many as are still
    // missing.
    while (code.size() < letters)
        for (char const byte : secure_bytes(letters - code.size()))
            if (auto const roll = static_cast<unsigned char>(byte); roll < FAIR)
                code += ACCOUNT_LETTERS[roll % ACCOUNT_LETTERS.size()];
    return code;
}
