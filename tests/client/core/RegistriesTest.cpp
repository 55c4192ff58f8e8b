/*
 * Checks the managers that keep track of instances and players, along with Singleton, Pool, the
 * timers and the registration of components. In the fixture, PlayerManager::CreatePlayer goes
 * through a static hook that makes a minimal character and enters it in the InstanceManager, and
 * the events that follow are written to a list whose order the tests compare. Scene changes and
 * destruction take effect in a frame, so the tests call Frame before they look.
 */
#include "client/contracts/IdentifierUtils.h"
#include "client/core/InstanceManager.h"
#include "client/core/PlayerManager.h"
#include "client/core/Pool.h"
#include "client/core/RegisterCore.h"
#include "client/core/Singleton.h"
#include "client/core/Utilities.h"

#include "engine/base/Log.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// As much of a character as its managers see.
class HumanoidController : public engine::Component, public ICharacter
{
public:
    int age = 0;
    HumanoidController& controller() override { return *this; }
    void SetCurrentAge(int value) override { age = value; }
    engine::SceneObject* gameObject() const override { return &object(); }

    uint64_t instanceId() const override { return 0; }
    IObject* parent() const override { return nullptr; }
    void parent(IObject*) override {}
    Map::IChunk<IObject>* mapChunk() const override { return nullptr; }
    void mapChunk(Map::IChunk<IObject>*) override {}
    bool holdable() const override { return false; }
    bool holdableBySelfPlayer() const override { return false; }
    Grip grip() const override { return {}; }
    bool holdLevel() const override { return false; }
    const std::string& name() const override { return none; }
    const std::string& layer() const override { return none; }
    const std::string& fullName() const override { return none; }
    const std::string& showStateName() const override { return none; }
    std::string displayName() const override { return none; }
    TechLevel techLevel() const override { return {}; }
    bool HasNameOrCategory(std::string_view) const override { return false; }
    std::string state() const override { return none; }
    void SetState(const std::string&) override {}
    engine::Vector3 position() const override { return {}; }
    TilePosition gridPosition() const override { return {}; }
    void gridPosition(TilePosition) override {}
    WorldMap* worldMap() const override { return nullptr; }
    VisualisationMode visualisationMode() const override { return {}; }
    void visualisationMode(VisualisationMode) override {}
    void RefreshSortingControllers() override {}
    float materializeETA() const override { return 0; }
    float materializeDuration() const override { return 0; }

private:
    // The getters that return references need a string that lives as long as the character.
    std::string none;
};

struct Registries : testing::Test
{
    Registries()
    {
        // The result pairs the character with whether it was made just now. A known id gives the
        // existing one and false; an unknown id of type "ghost" gives null and false.
        Game::PlayerManager::createCharacter = [this](uint64_t id, const std::string& type, WorldMap*)
        {
            auto* known = instances.Find<HumanoidController>(id);
            if (known || type == "ghost")
                return std::pair<ICharacter*, bool>(known, false);
            auto& character = engine::NewObject("character").Add<HumanoidController>();
            instances.AddInstance(id, character);
            return std::pair<ICharacter*, bool>(&character, true);
        };
        listening.push_back(
            players.onPlayerSpawned.Add([this](HumanoidController* self) { events.push_back(self ? "own" : "none"); }));
        listening.push_back(players.playerBornEvent.Add(
            [this](HumanoidController&, bool self) { events.push_back(self ? "own born" : "born"); }));
    }
    // The hook is static and captures this fixture, so it must not outlive it.
    ~Registries() override { Game::PlayerManager::createCharacter = {}; }

    engine::Runtime runtime;
    Game::InstanceManager& instances = engine::NewObject("instances").Add<Game::InstanceManager>();
    Game::PlayerManager& players = engine::NewObject("players").Add<Game::PlayerManager>();
    std::vector<std::string> events;
    // Declared last and so destroyed first: the connections go before the list that their handlers
    // write to.
    std::vector<engine::Connection> listening;
};

TEST_F(Registries, TheOwnCharacterIsToldWhicheverComesFirst)
{
    players.CreatePlayer(5, 0, "adult", nullptr);
    EXPECT_EQ(players.selfPlayer(), nullptr);
    // Character 5 exists already, so it is told as "born" first, and as "own" once its id turns
    // out to be the player's.
    players.SetSelfInstanceId(5);
    EXPECT_THAT(events, ElementsAre("born", "own"));

    events.clear();
    // The id comes first here; no "none" is told for the missing character, and creating it raises
    // "own" before "own born".
    players.SetSelfInstanceId(6);
    HumanoidController* own = players.CreatePlayer(6, IdentifierUtils::Encode({3, -2}), "adult", nullptr);
    EXPECT_THAT(events, ElementsAre("own", "own born"));
    EXPECT_EQ(players.selfPlayer(), own);
    EXPECT_EQ(players.FindPlayer(6), own);
    EXPECT_EQ(own->age, 14);
    EXPECT_EQ(own->object().worldPosition(), engine::Vector3(3, 0, -2));
    EXPECT_EQ(own->object().parent(), &players.object());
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
    auto& character = engine::NewObject("character").Add<HumanoidController>();
    instances.AddInstance(9, character);
    EXPECT_THROW(instances.AddInstance(9, character), std::invalid_argument);
    std::vector<bool> found;
    auto listening = instances.objectRemovedEvent.Add([&](uint64_t id) { found.push_back(instances.Find(id)); });
    // The event comes before the object is taken out, so the handler still finds it. The second
    // removal returns false but raises the event too, and by then nothing is found.
    EXPECT_TRUE(instances.RemoveInstance(9));
    EXPECT_FALSE(instances.RemoveInstance(9));
    EXPECT_THAT(found, ElementsAre(true, false));
    EXPECT_EQ(instances.Find(0), nullptr);
}

TEST_F(Registries, TheNextGameHasItsOwn)
{
    EXPECT_EQ(Game::InstanceManager::Instance(), &instances);
    // An empty builder gives a scene without managers, so Instance() is null until the next one is
    // added.
    runtime.buildScene = [](const std::string&, engine::SceneObject&) {};
    runtime.LoadScene("next");
    runtime.Frame(0.1);
    EXPECT_EQ(Game::InstanceManager::Instance(), nullptr);
    auto& next = engine::NewObject("instances").Add<Game::InstanceManager>();
    EXPECT_EQ(Game::InstanceManager::Instance(), &next);
}

class Keeper : public Singleton<Keeper>
{
};

// Instance() creates the keeper on first use and keeps it across scenes. Once it is destroyed, the
// call gives null and a log line instead of a new one, so no other test here should rely on
// Keeper.
TEST(Singleton, OutlivesScenesButNotItsEnd)
{
    engine::Runtime runtime;
    Keeper* keeper = Keeper::Instance();
    runtime.buildScene = [](const std::string&, engine::SceneObject&) {};
    runtime.LoadScene("next");
    runtime.Frame(0.1);
    ASSERT_EQ(Keeper::Instance(), keeper);

    engine::Destroy(&keeper->object());
    runtime.Frame(0.1);
    engine::LogCapture log;
    EXPECT_EQ(Keeper::Instance(), nullptr);
    EXPECT_TRUE(log.Has("Won't create again"));
}

TEST(Pool, GivesAnObjectToOneUserAtATime)
{
    struct Thing : IResetable
    {
        void ResetInstance() override {}
        void PostReset() override {}
    };
    engine::LogCapture log;
    Pool<Thing> pool(2);
    Thing* thing = pool.New();
    pool.Release(thing);
    // The second release is only logged; were the object stored twice, both calls of New below
    // would return it.
    pool.Release(thing);
    EXPECT_EQ(log.Count("twice"), 1);
    EXPECT_EQ(pool.New(), thing);
    EXPECT_NE(pool.New(), thing);
}

TEST(Utilities, CallsComeLaterAndOutliveTheScene)
{
    engine::Runtime runtime;
    runtime.buildScene = [](const std::string&, engine::SceneObject&) {};
    std::string calls;
    bool ready = false;
    // A delay of 0 still waits for a frame. The frames add up to 0.1, 0.2 and 0.3, so 0.25 is
    // passed in the third, while ready is set before the second: "acb".
    Utilities::Timer::In(0, [&] { calls += "a"; });
    Utilities::Timer::In(0.25, [&] { calls += "b"; });
    Utilities::Wait::Until([&] { return ready; }, [&] { calls += "c"; });
    EXPECT_EQ(calls, "");
    runtime.LoadScene("next");
    runtime.Frame(0.1);
    EXPECT_EQ(calls, "a");
    ready = true;
    runtime.Frame(0.1);
    runtime.Frame(0.1);
    EXPECT_EQ(calls, "acb");
    // Pieces of two: {1, 2}, {3, 4} and the rest, {5}.
    EXPECT_EQ(Utilities::SplitList(std::vector{1, 2, 3, 4, 5}, 2).back(), std::vector{5});
}

TEST(RegisterCore, TemplatesKnowTheComponents)
{
    RegisterCore();
    for (const char* name : {"DataObjectManager", "InstanceManager", "PlayerManager", "ActionEffectController",
             "OnStartEvent", "DestroyThisInstance", "ComponentDisabler"})
    {
        engine::ComponentType* type = engine::ComponentType::Find(name);
        // A missing type ends the test here, before the null pointer is used.
        ASSERT_TRUE(type) << name;
        type->fields(); // describes itself without fault
    }
}
