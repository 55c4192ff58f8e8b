/*
 * Packs a small set of definitions into a temporary data folder, loads a World from it and checks
 * that the way to an oven leads over clay and brick, in this order.
 */
#include "client/panels/book/WayToCreate.h"

#include "client/core/text/StringManager.h"
#include "client/session/services/BlessingService.h"
#include "client/session/services/PlayerService.h"
#include "client/session/services/TechnologyService.h"
#include "engine/store/DataFolder.h"
#include "tools/world/World.h"

#include <gmock/gmock.h>

using namespace Game::Services;
using Data::StringManager;

TEST(WayToCreate, LeadsThroughACategoryWithOneMember)
{
    // Has to come first, since the packing and the World below both take their path from
    // engine::DataFolder().
    engine::TemporaryDataFolder temporary;
    std::string pack = "python3 tools/definitions/pack.py tests/client/panels/definitions ";
    // The command uses relative paths, so the test must run from the directory that holds tools
    // and tests.
    ASSERT_EQ(std::system((pack + engine::DataFolder().string()).c_str()), 0);
    const World world(engine::DataFolder());
    MessageBroker broker;
    TechnologyService technology(broker);
    BlessingService blessing(broker);
    PlayerService player(broker, technology, blessing);
    player.forceAllKnowledge(true);

    std::vector<std::string> steps;
    for (uint32_t id : HintBook::WayToCreate(world.actions(), player).Find(StringManager::StringId("oven")))
        steps.push_back(StringManager::GetString(id));
    EXPECT_THAT(steps, testing::ElementsAre("clay", "brick", "oven"));
    // The strings are kept behind static calls and would otherwise outlast this test.
    StringManager::Purge();
}
