/*
 * Packs a long repetitive text and checks that it comes back unchanged under a sufficient limit,
 * but that a limit one too small or a missing last byte gives nothing at all.
 */
#include "net/packed.h"

#include <gtest/gtest.h>

TEST(Packed, texts_come_back_whole_or_not_at_all)
{
    std::string text(5000, 'x');
    text += "soin";
    std::string const bytes = packed(text);
    EXPECT_LT(bytes.size(), 100u);
    EXPECT_EQ(unpacked(bytes, text.size()), text);
    EXPECT_FALSE(unpacked(bytes, text.size() - 1));
    EXPECT_FALSE(unpacked(std::string_view{bytes}.substr(0, bytes.size() - 1), text.size()));
    EXPECT_FALSE(unpacked("", 10));
}
