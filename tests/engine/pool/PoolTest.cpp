/*
 * Checks that an object released twice is reported and returns to the pool once, so the next two
 * users get different objects.
 */
#include "engine/pool/Pool.h"

#include <gtest/gtest.h>

TEST(Pool, GivesAnObjectToOneUserAtATime)
{
    struct Thing : engine::IResetable
    {
        void ResetInstance() override {}
    };
    engine::LogCapture log;
    engine::Pool<Thing> pool(2);
    Thing* thing = pool.New();
    pool.Release(thing);
    pool.Release(thing);
    EXPECT_EQ(log.Count("twice"), 1);
    EXPECT_EQ(pool.New(), thing);
    EXPECT_NE(pool.New(), thing);
}
