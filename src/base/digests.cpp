/*
 * Computes MD5, SHA-256 and HMAC-SHA-256. `digest` is the frame for both hashes: it pads the text
 * to whole blocks, feeds them one after another into a state of 32-bit words and writes that state
 * out as bytes. The hashes differ in their start state, their block function and their byte order,
 * which is little-endian for MD5 and big-endian for SHA-256. Raw bytes pass between the inner
 * functions; the public ones return hexadecimal digits.
 */
#include "base/digests.h"

#include <array>
#include <bit>
#include <cstdint>

namespace {

constexpr std::size_t BLOCK = 64;
constexpr std::size_t WORD = 4;
using Byte = unsigned char;

// clang-format off
constexpr std::array<std::uint32_t, 64> MD5_STEPS{
    0xD76AA478, 0xE8C7B756, 0x242070DB, 0xC1BDCEEE, 0xF57C0FAF, 0x4787C62A, 0xA8304613, 0xFD469501,
    0x698098D8, 0x8B44F7AF, 0xFFFF5BB1, 0x895CD7BE, 0x6B901122, 0xFD987193, 0xA679438E, 0x49B40821,
    0xF61E2562, 0xC040B340, 0x265E5A51, 0xE9B6C7AA, 0xD62F105D, 0x02441453, 0xD8A1E681, 0xE7D3FBC8,
    0x21E1CDE6, 0xC33707D6, 0xF4D50D87, 0x455A14ED, 0xA9E3E905, 0xFCEFA3F8, 0x676F02D9, 0x8D2A4C8A,
    0xFFFA3942, 0x8771F681, 0x6D9D6122, 0xFDE5380C, 0xA4BEEA44, 0x4BDECFA9, 0xF6BB4B60, 0xBEBFBC70,
    0x289B7EC6, 0xEAA127FA, 0xD4EF3085, 0x04881D05, 0xD9D4D039, 0xE6DB99E5, 0x1FA27CF8, 0xC4AC5665,
    0xF4292244, 0x432AFF97, 0xAB9423A7, 0xFC93A039, 0x655B59C3, 0x8F0CCC92, 0xFFEFF47D, 0x85845DD1,
    0x6FA87E4F, 0xFE2CE6E0, 0xA3014314, 0x4E0811A1, 0xF7537E82, 0xBD3AF235, 0x2AD7D2BB, 0xEB86D391,
};
// One row for each 16 steps, whose four turns repeat: step 17 takes row 1, column 1, which is 9.
constexpr std::array<std::array<Byte, 4>, 4> MD5_TURNS{{{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}}};

constexpr std::array<std::uint32_t, 64> SHA256_STEPS{
    0x428A2F98, 0x71374491, 0xB5C0FBCF, 0xE9B5DBA5, 0x3956C25B, 0x59F111F1, 0x923F82A4, 0xAB1C5ED5,
    0xD807AA98, 0x12835B01, 0x243185BE, 0x550C7DC3, 0x72BE5D74, 0x80DEB1FE, 0x9BDC06A7, 0xC19BF174,
    0xE49B69C1, 0xEFBE4786, 0x0FC19DC6, 0x240CA1CC, 0x2DE92C6F, 0x4A7484AA, 0x5CB0A9DC, 0x76F988DA,
    0x983E5152, 0xA831C66D, 0xB00327C8, 0xBF597FC7, 0xC6E00BF3, 0xD5A79147, 0x06CA6351, 0x14292967,
    0x27B70A85, 0x2E1B2138, 0x4D2C6DFC, 0x53380D13, 0x650A7354, 0x766A0ABB, 0x81C2C92E, 0x92722C85,
    0xA2BFE8A1, 0xA81A664B, 0xC24B8B70, 0xC76C51A3, 0xD192E819, 0xD6990624, 0xF40E3585, 0x106AA070,
    0x19A4C116, 0x1E376C08, 0x2748774C, 0x34B0BCB5, 0x391C0CB3, 0x4ED8AA4A, 0x5B9CCA4F, 0x682E6FF3,
    0x748F82EE, 0x78A5636F, 0x84C87814, 0x8CC70208, 0x90BEFFFA, 0xA4506CEB, 0xBEF9A3F7, 0xC67178F2,
};
// clang-format on

// Whole blocks: the text, a mark, zeros, and the length of the text in bits.
std::string in_blocks(std::string_view bytes, std::endian order)
{
    std::string blocks{bytes};
    blocks += '\x80';
    // Rounds up to whole blocks, less the 8 bytes that the length takes. With the mark, 55 bytes
    // of text become 56 and just fit one block; 56 become 57, so the zeros run on to 120 and the
    // result has two blocks.
    blocks.resize((blocks.size() + 2 * WORD + BLOCK - 1) / BLOCK * BLOCK - 2 * WORD);
    std::uint64_t const bits = std::uint64_t{bytes.size()} * 8;
    for (int i = 0; i < 8; ++i)
        blocks += static_cast<char>(bits >> (order == std::endian::little ? 8 * i : 56 - 8 * i));
    return blocks;
}

// The bytes 01 02 03 04 give 0x01020304 in big-endian order and 0x04030201 in little-endian. The
// cast to `Byte` matters where `char` is signed: a negative one would set all the higher bits of
// the word.
std::uint32_t word_at(std::string_view bytes, std::size_t at, std::endian order)
{
    std::uint32_t word = 0;
    for (std::size_t i = 0; i < WORD; ++i)
        word = word << 8 | static_cast<Byte>(bytes[at + (order == std::endian::little ? WORD - 1 - i : i)]);
    return word;
}

void append_word(std::string& out, std::uint32_t word, std::endian order)
{
    for (int i = 0; i < 4; ++i)
        out += static_cast<char>(word >> (order == std::endian::little ? 8 * i : 24 - 8 * i));
}

using Md5State = std::array<std::uint32_t, 4>;

void take_md5_block(Md5State& state, std::string_view block)
{
    // These are copies: the old state must last until the end, where the results are added to it.
    auto [a, b, c, d] = state;
    for (std::uint32_t i = 0; i < 64; ++i) {
        std::uint32_t mixed = 0;
        std::uint32_t place = 0;
        // Each round of 16 steps reads each word of the block once, in an order of its own, as 5,
        // 3 and 7 share no factor with 16. The second round begins with place 81 % 16 = 1, then 86
        // % 16 = 6.
        switch (i / 16) {
        case 0: mixed = (b & c) | (~b & d), place = i; break;
        case 1: mixed = (d & b) | (~d & c), place = 5 * i + 1; break;
        case 2: mixed = b ^ c ^ d, place = 3 * i + 5; break;
        default: mixed = c ^ (b | ~d), place = 7 * i; break;
        }
        mixed += a + MD5_STEPS[i] + word_at(block, place % 16 * WORD, std::endian::little);
        a = d;
        d = c;
        c = b;
        // `c` already holds the old `b`, so the sum may overwrite it here.
        b += std::rotl(mixed, MD5_TURNS[i / 16][i % 4]);
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

using Sha256State = std::array<std::uint32_t, 8>;

void take_sha256_block(Sha256State& state, std::string_view block)
{
    std::array<std::uint32_t, 64> words{};
    for (std::size_t i = 0; i < 16; ++i)
        words[i] = word_at(block, i * WORD, std::endian::big);
    // Stretches the 16 words of the block to 64, each made from four earlier ones: word 16 from
    // the words 0, 1, 9 and 14. The shifts bind tighter than `^`, and sums wrap at 32 bits, as the
    // algorithm wants.
    for (std::size_t i = 16; i < 64; ++i) {
        std::uint32_t const near = words[i - 2];
        std::uint32_t const far = words[i - 15];
        words[i] = words[i - 16] + (std::rotr(far, 7) ^ std::rotr(far, 18) ^ far >> 3) + words[i - 7] +
            (std::rotr(near, 17) ^ std::rotr(near, 19) ^ near >> 10);
    }

    auto [a, b, c, d, e, f, g, h] = state;
    for (std::size_t i = 0; i < 64; ++i) {
        std::uint32_t const first = h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) +
            ((e & f) ^ (~e & g)) + SHA256_STEPS[i] + words[i];
        std::uint32_t const second =
            (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
        // The order counts: each letter is handed on before it is overwritten, and `e` needs the
        // old `d`. `first` and `second` were both computed from the letters before this shift.
        h = g, g = f, f = e, e = d + first;
        d = c, c = b, b = a, a = first + second;
    }
    Sha256State const mixed{a, b, c, d, e, f, g, h};
    for (std::size_t i = 0; i < state.size(); ++i)
        state[i] += mixed[i];
}

// `state` is a copy, so the start values stay as they are. Blocks must go in from front to back,
// since each one mixes into what the former left. The order given here rules the length and the
// output; the block functions fix their own for reading.
template <class State, class TakeBlock>
std::string digest(std::string_view bytes, State state, std::endian order, TakeBlock take_block)
{
    std::string const blocks = in_blocks(bytes, order);
    for (std::size_t at = 0; at < blocks.size(); at += BLOCK)
        take_block(state, std::string_view{blocks}.substr(at, BLOCK));
    std::string out;
    for (std::uint32_t word : state)
        append_word(out, word, order);
    return out;
}

std::string sha256_bytes(std::string_view bytes)
{
    constexpr Sha256State START{0x6A09E667, 0xBB67AE85, 0x3C6EF372, 0xA54FF53A,
                                0x510E527F, 0x9B05688C, 0x1F83D9AB, 0x5BE0CD19};
    return digest(bytes, START, std::endian::big, take_sha256_block);
}

} // namespace

std::string md5(std::string_view bytes)
{
    constexpr Md5State START{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
    return to_hex(digest(bytes, START, std::endian::little, take_md5_block));
}

std::string sha256(std::string_view bytes)
{
    return to_hex(sha256_bytes(bytes));
}

std::string hmac_sha256(std::string_view key, std::string_view bytes)
{
    // A key longer than a block is replaced by its 32-byte digest; one of exactly 64 bytes is used
    // as it is. Zeros then fill up shorter ones, so that both pads are one block long.
    std::string inner = key.size() > BLOCK ? sha256_bytes(key) : std::string{key};
    inner.resize(BLOCK);
    std::string outer = inner;
    for (std::size_t i = 0; i < BLOCK; ++i) {
        inner[i] = static_cast<char>(inner[i] ^ 0x36);
        outer[i] = static_cast<char>(outer[i] ^ 0x5C);
    }
    // The inner digest goes in as 32 raw bytes; its hexadecimal digits would give another result.
    // Only the outer one is written in digits.
    return sha256(outer + sha256_bytes(inner.append(bytes)));
}

std::string to_hex(std::string_view bytes)
{
    constexpr char DIGITS[] = "0123456789abcdef";
    std::string out;
    for (char byte : bytes) {
        // The high half comes first: 0xAF becomes "af". Without the cast a negative `char` would
        // give an index below zero.
        out += DIGITS[static_cast<Byte>(byte) >> 4];
        out += DIGITS[static_cast<Byte>(byte) & 15];
    }
    return out;
}

bool same_digest(std::string_view a, std::string_view b)
{
    if (a.size() != b.size())
        return false;
    // Gathers the differing bits of all places and never leaves early. A bit once set stays set,
    // so a single difference anywhere is enough: '1' against '3' leaves 2.
    unsigned different = 0;
    for (std::size_t i = 0; i < a.size(); ++i)
        different |= static_cast<unsigned>(a[i] ^ b[i]);
    return different == 0;
}
