/*
 * Hands a few transitions to DataConfigManager and checks what TransitionManager makes of them:
 * depths, lookups and hints. The table is not told directly; it follows the data, also when that
 * is emptied again.
 */
#include "client/core/legacy/TransitionManager.h"
#include "client/core/legacy/DataConfigManager.h"

#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

TEST(TransitionManager, MeasuresHowDeepThingsLieInTheTree)
{
    engine::Runtime runtime;
    auto& table = engine::NewObject("transitions").Add<TransitionManager>();
    TransitionManager::naturalObjIds = [] { return std::vector{1, 2}; };
    auto transition = [](int actor, int target, int newActor, int newTarget)
    {
        return TransitionDefinition{
            .oriActor = actor, .oriTarget = target, .newActor = newActor, .newTarget = newTarget, .isHintable = true};
    };
    // 1 and 2 are natural, so 3 lies at depth 1 and 4 at depth 2. 5 also needs 9, which comes from
    // 7, and nothing makes 7.
    DataConfigManager::Current().Update({.transitionDefinitions = {transition(1, 2, 3, 0), transition(3, -1, 4, 0),
                                             transition(4, 9, 5, 0), transition(0, 7, 8, 9)}});

    for (auto [id, depth] : {std::pair(1, 0), {3, 1}, {4, 2}, {5, TransitionManager::kUnreachable}})
        EXPECT_EQ(table.GetObjectDepth(id), depth) << id;
    EXPECT_EQ(table.GetTransFromSource(3, -1)->newActor, 4);
    EXPECT_EQ(table.GetTransFromSource(-1, -1), nullptr);
    EXPECT_EQ(table.GetTransFromSource(0, 7)->newTarget, 9);
    EXPECT_EQ(table.GetHintables(9, false).size(), 1u);

    DataConfigManager::Current().Initialize();
    EXPECT_TRUE(table.AllTransitions().empty());
    // The hook is static and would otherwise reach into later tests.
    TransitionManager::naturalObjIds = [] { return std::vector<int>(); };
}
