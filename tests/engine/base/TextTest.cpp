/*
 * Checks that broken UTF-8 doesn't stop the conversion to code points, that small letters are
 * found beyond ASCII, and that angles come back from a quaternion as they went in.
 */
#include "engine/base/Text.h"
#include "engine/base/Math.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Text, BrokenUtf8IsReplacedAndTheRestIsKept)
{
    // Every broken byte gives one U+FFFD: two for a character that lacks its third byte, three for
    // the surrogate.
    struct
    {
        std::string_view bytes;
        std::u32string_view expected;
    } cases[] = {
        {"a斧😀", U"a斧😀"}, {"a\xFFz", U"a\uFFFDz"}, {"\xE6\x96", U"\uFFFD\uFFFD"}, // cut in the middle
        {"\xC0\x80", U"\uFFFD\uFFFD"},                                               // longer than needed
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},                                     // half a surrogate pair
    };
    for (auto& [bytes, expected] : cases)
        EXPECT_EQ(ToCodePoints(bytes), expected);
    EXPECT_EQ(ToUtf8(U"a斧😀"), "a斧😀");
}

TEST(Text, EveryAlphabetHasSmallLetters) { EXPECT_EQ(ToLower("BÄR Ŵ ΩМИР 部落 <B>1"), "bär ŵ ωмир 部落 <b>1"); }

TEST(Math, AnglesSurviveTheWayThroughAQuaternion)
{
    // 300 must come back as 300 and not as -60, though both are the same turn.
    for (Vector3 degrees : {Vector3(10, 20, 30), Vector3(0, 350, 0), Vector3(45, 180, 5), Vector3(300, 1, 359)})
    {
        Vector3 back = ToEuler(FromEuler(degrees));
        EXPECT_NEAR(glm::length(back - degrees), 0, 0.01f) << back.x << ' ' << back.y << ' ' << back.z;
    }
}
