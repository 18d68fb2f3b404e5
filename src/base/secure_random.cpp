#include "base/secure_random.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <unistd.h>

std::string secure_bytes(std::size_t count)
{
    constexpr std::size_t AT_ONCE = 256; // more than this getentropy refuses
    std::string bytes(count, '\0');
    for (std::size_t at = 0; at < count; at += AT_ONCE)
        if (getentropy(bytes.data() + at, std::min(AT_ONCE, count - at)) != 0)
            std::abort(); // a secret that can be guessed is worse than no game
    return bytes;
}

std::uint64_t secure_seed()
{
    std::uint64_t seed = 0;
    std::memcpy(&seed, secure_bytes(sizeof seed).data(), sizeof seed);
    return seed;
}
