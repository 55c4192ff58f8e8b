/*
 * Checks how a curve runs between, at and beyond its keys, and that its text form is read and
 * written back unchanged.
 */
#include "engine/motion/Curve.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Curve, IsSmoothThroughItsKeysAndLevelOutside)
{
    Curve curve;
    EXPECT_EQ(curve.Evaluate(3), 0);
    curve.Add(2, 10);
    EXPECT_EQ(curve.Add(0, 0), 0);
    EXPECT_EQ(curve.Add(1, 8), 1);
    EXPECT_EQ(curve.Add(1, 3), std::nullopt); // there is a key already
    EXPECT_EQ(curve.Evaluate(-1), 0);
    EXPECT_EQ(curve.Evaluate(1), 8);
    EXPECT_EQ(curve.Evaluate(9), 10);
    // The slope at a key comes from its neighbours: from (0, 0) to (2, 10) it is 5.
    EXPECT_NEAR((curve.Evaluate(1.01f) - curve.Evaluate(0.99f)) / 0.02f, 5, 0.1f);
    curve.Remove(1);
    EXPECT_EQ(curve.Evaluate(1), 5);
}

TEST(Curve, HasATextForm)
{
    struct Case
    {
        std::string text;
        float at, value;
    };
    // A held key keeps its value right up to the next one. With slopes of 1 at both ends the curve
    // is a straight line, so 0.25 gives 0.25.
    for (const Case& test : {Case{"0 1, 1 3", 0.5, 2}, Case{"0 1 hold, 1 3", 0.99, 1}, Case{"0 1 hold, 1 3", 1, 3},
             Case{"0 0 in=0 out=1, 1 1 in=1 out=0", 0.25, 0.25}, Case{"", 1, 0}})
    {
        Curve curve;
        EXPECT_TRUE(FieldText<Curve>::Read(test.text, curve));
        EXPECT_EQ(FieldText<Curve>::Write(curve), test.text);
        EXPECT_FLOAT_EQ(curve.Evaluate(test.at), test.value) << test.text;
    }
    Curve curve;
    for (const char* wrong : {"1", "0 1 2", "0 1, 0 2", "0 1,", "nan 1", "0 1 in=x"})
        EXPECT_FALSE(FieldText<Curve>::Read(wrong, curve)) << wrong;
}
