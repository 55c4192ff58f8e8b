/*
 * Checks that a self-creating singleton stays the same object through a scene change, but once its
 * object is destroyed gives null and a message instead of a new one.
 */
#include "engine/scene/Singleton.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

class Keeper : public engine::Singleton<Keeper>
{
};

TEST(Singleton, OutlivesScenesButNotItsEnd)
{
    engine::Runtime runtime;
    Keeper* keeper = Keeper::CurrentOrNone();
    runtime.buildScene = [](const std::string&, engine::SceneObject&) {};
    runtime.LoadScene("next");
    runtime.Frame(0.1);
    ASSERT_EQ(Keeper::CurrentOrNone(), keeper);

    engine::Destroy(&keeper->object());
    runtime.Frame(0.1);
    engine::LogCapture log;
    EXPECT_EQ(Keeper::CurrentOrNone(), nullptr);
    EXPECT_TRUE(log.Has("Won't create again"));
}
