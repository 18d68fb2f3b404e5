// The small pictures that phones write between letters. No font of the game has them.
#pragma once

constexpr bool is_pictograph(char32_t sign) // also what only joins or colours them
{
    return sign == 0x200D || sign == 0xFE0F || (sign >= 0x1F000 && sign <= 0x1FAFF);
}
