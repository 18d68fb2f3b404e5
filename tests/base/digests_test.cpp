/*
 * Checks the digests against known results, the comparison of digests, and that random bytes
 * differ from call to call. One digest over many lengths stands in for a long table of single
 * results.
 */
#include "base/digests.h"

#include "base/secure_random.h"

#include <gtest/gtest.h>

namespace {

// The digest of the digests of all texts up to 130 letters: every way to fill up a block.
std::string of_all_lengths(std::string (*digest)(std::string_view))
{
    std::string text;
    std::string all;
    // MD5 and SHA-256 work in blocks of 64 bytes, so lengths 0 to 130 pass the padding limits of
    // the first and second block and reach into the third.
    for (int length = 0; length <= 130; ++length) {
        all += digest(text);
        text += static_cast<char>('a' + length % 26);
    }
    return digest(all);
}

} // namespace

TEST(Digests, match_the_standards)
{
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(of_all_lengths(md5), "16cbcedfce9d8b8ba5102d6ca621d54c");
    EXPECT_EQ(of_all_lengths(sha256), "8005a8c373293c0c5a36dcbd91f9b388314ff7485144001ec2cab771b89d7d71");
    EXPECT_EQ(
        hmac_sha256("key", "The quick brown fox jumps over the lazy dog"),
        "f7bc83f430538424b13298e6aa6fb143ef4d59a14946175997479dbc2d1a3cd8");
    // A key of 100 bytes is longer than a block, so HMAC hashes it first.
    EXPECT_EQ(
        hmac_sha256(std::string(100, 'k'), "x"), "8c1858bff6cf9cb73708b4b54f43bca6e1b8b4c3380760dc009001b265b64c6f");
}

TEST(Digests, compare_whole)
{
    EXPECT_TRUE(same_digest("0a1b", "0a1b"));
    EXPECT_FALSE(same_digest("0a1b", "0a1c"));
    EXPECT_FALSE(same_digest("0a1b", "0a1"));
}

TEST(SecureRandom, gives_other_bytes_each_time)
{
    std::string const first = secure_bytes(600);
    EXPECT_EQ(first.size(), 600u);
    EXPECT_NE(first, secure_bytes(600));
    // 568 is 600 - 32: these are the last 32 bytes.
    EXPECT_NE(first.substr(568), std::string(32, '\0')); // also the last part was asked for
    EXPECT_NE(secure_seed(), secure_seed());
}
