/*
 * Checks how the registries of things and of players find their entries, and when they tell of
 * arrivals and endings. The fixture turns the two player events into words in one list, so a test
 * can compare what was told and in which order. The registries are taken from the running scene,
 * and the last test replaces that scene to see them go with it.
 */
#include "client/objects/people/HumanoidController.h"
#include "engine/base/Log.h"
#include "tests/client/objects/Island.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

struct Registries : testing::Test, Island
{
    Registries()
    {
        listening.push_back(
            players.onPlayerSpawned.Add([this](HumanoidController* self) { events.push_back(self ? "own" : "none"); }));
        listening.push_back(players.playerBornEvent.Add(
            [this](HumanoidController&, bool self) { events.push_back(self ? "own born" : "born"); }));
    }

    Game::InstanceManager& instances = Game::InstanceManager::Current();
    Game::PlayerManager& players = Game::PlayerManager::Current();
    std::vector<std::string> events;
    std::vector<engine::Connection> listening;
};

TEST_F(Registries, TheOwnCharacterIsToldWhicheverComesFirst)
{
    players.SetSelfInstanceId(6);
    // The own id was set before the person came, so the creation itself has to tell both events.
    // The second tile coordinate becomes z: tile (3, -2) lies at (3, 0, -2).
    HumanoidController* own = players.CreatePlayer(6, IdentifierUtils::Encode({3, -2}), "person", nullptr);
    EXPECT_THAT(events, ElementsAre("own", "own born"));
    EXPECT_EQ(players.selfPlayer(), own);
    EXPECT_EQ(players.FindPlayer(6), own);
    EXPECT_EQ(own->age(), 14);
    EXPECT_EQ(own->object().worldPosition(), engine::Vector3(3, 0, -2));
    EXPECT_EQ(own->object().parent(), &players.object());

    events.clear();
    HumanoidController* other = players.CreatePlayer(5, 0, "person", nullptr);
    EXPECT_EQ(players.selfPlayer(), own);
    // Here the person exists first and is born as a stranger; naming its id later tells only that
    // it is the own one, without a second birth.
    players.SetSelfInstanceId(5);
    EXPECT_THAT(events, ElementsAre("born", "own"));
    EXPECT_EQ(players.selfPlayer(), other);
}

TEST_F(Registries, ACharacterOfAnUnknownTypeIsLeftOut)
{
    engine::LogCapture log;
    EXPECT_EQ(players.CreatePlayer(7, 0, "ghost", nullptr), nullptr);
    EXPECT_TRUE(events.empty());
    EXPECT_TRUE(log.Has("ghost"));
}

TEST_F(Registries, ObjectsCanBeFoundWhileTheirEndIsTold)
{
    Put("stone", 9);
    InstancedObject& stone = *Find(9);
    EXPECT_THROW(instances.AddInstance(9, stone), std::invalid_argument);
    std::vector<bool> found;
    // The event comes before the entry goes, so the first call still finds it. The second call
    // raises it too, finds nothing and returns false.
    auto listening = instances.objectRemovedEvent.Add([&](uint64_t id) { found.push_back(instances.Find(id)); });
    EXPECT_TRUE(instances.RemoveInstance(9));
    EXPECT_FALSE(instances.RemoveInstance(9));
    EXPECT_THAT(found, ElementsAre(true, false));
    EXPECT_EQ(instances.Find(0), nullptr);
}

TEST_F(Registries, TheNextGameHasItsOwn)
{
    EXPECT_EQ(Game::InstanceManager::CurrentOrNone(), &instances);
    runtime.buildScene = [](const std::string&, engine::SceneObject&) {};
    runtime.LoadScene("next");
    // The old registry is expected to be gone only after a frame. The fixture's references belong
    // to the old scene and must not be used from here on.
    runtime.Frame(0.1);
    EXPECT_EQ(Game::InstanceManager::CurrentOrNone(), nullptr);
    auto& next = engine::NewObject("instances").Add<Game::InstanceManager>();
    EXPECT_EQ(Game::InstanceManager::CurrentOrNone(), &next);
}
