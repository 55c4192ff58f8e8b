/*
 * Steps a runtime by hand to see when delayed calls arrive, and looks up components by name once
 * they are registered. The calls are made before a scene is loaded and must survive the change.
 */
#include "client/core/RegisterCore.h"
#include "client/core/tools/Utilities.h"
#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

TEST(Utilities, CallsComeLaterAndOutliveTheScene)
{
    engine::Runtime runtime;
    runtime.buildScene = [](const std::string&, engine::SceneObject&) {};
    std::string calls;
    bool ready = false;
    Utilities::Timer::In(0, [&] { calls += "a"; });
    Utilities::Timer::In(0.25, [&] { calls += "b"; });
    Utilities::Wait::Until([&] { return ready; }, [&] { calls += "c"; });
    EXPECT_EQ(calls, "");
    runtime.LoadScene("next");
    runtime.Frame(0.1);
    EXPECT_EQ(calls, "a");
    // The wait is answered at 0.2 seconds, before the timer of 0.25, which comes due at 0.3. Hence
    // "acb".
    ready = true;
    runtime.Frame(0.1);
    runtime.Frame(0.1);
    EXPECT_EQ(calls, "acb");
    EXPECT_EQ(Utilities::SplitList(std::vector{1, 2, 3, 4, 5}, 2).back(), std::vector{5});
}

TEST(RegisterCore, TemplatesKnowTheComponents)
{
    RegisterCore();
    for (const char* name : {"DataObjectManager", "OnStartEvent", "DestroyThisInstance"})
    {
        engine::ComponentType* type = engine::ComponentType::Find(name);
        ASSERT_TRUE(type) << name;
        type->fields(); // describes itself without fault
    }
}
