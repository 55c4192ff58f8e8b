#include "client/contracts/GameSession.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/SlideoutViewController.h"
#include "engine/scene/Runtime.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

// Uses the panels as players do, on the practice island.
struct PanelsTest : testing::Test
{
    practice::PracticeServer server{PracticeSettings()};
    Client client;

    void SetUp() override
    {
        client.Enter(server);
        ASSERT_TRUE(client.UntilJoined());
        client.Frames(1);
    }
    SlideoutViewController& side() { return SlideoutViewController::Current(); }
    HumanoidController& self() { return *Game::PlayerManager::Current().selfPlayer(); }
    IClientCmdHandler& commands() { return *GameSession::Current().commands; }
    static std::string nameOf(IObject* object) { return object ? object->fullName() : ""; }
    bool until(const std::function<bool()>& test) { return client.Until(test); }

    engine::SceneObject& Panel(std::string_view path)
    {
        engine::SceneObject* found = side().object().parent()->child(path);
        EXPECT_TRUE(found) << path;
        return *found;
    }
    static std::string Read(const engine::SceneObject& object)
    {
        std::string all;
        object.ForEach<engine::Text>(engine::Inactive::Leave, [&](engine::Text& text) { all += text.text() + "|"; });
        return all;
    }
    // The first thing below the object whose picture stands for this.
    static HintBookPreviewButton* Find(const engine::SceneObject& object, const std::string& name)
    {
        HintBookPreviewButton* found = nullptr;
        object.ForEach<HintBookPreviewButton>(engine::Inactive::Leave,
            [&](HintBookPreviewButton& button)
            {
                if (!found && Data::StringManager::GetString(button.currObjectNameId()) == name)
                    found = &button;
            });
        return found;
    }
    static void Click(HintBookPreviewButton* thing)
    {
        ASSERT_TRUE(thing);
        thing->OnPointerClick({});
    }
};

TEST_F(PanelsTest, ThingsGoFromTheBagToTheHandAndBack)
{
    const engine::SceneObject& carried = Panel("carried");
    commands().ConsoleCommand("give backpack:berries*3+stone");
    ASSERT_TRUE(until([&] { return Find(*carried.child("front"), "backpack"); }));
    commands().PlayerWear(self().heldObject()->instanceId());
    const engine::SceneObject& bag = *carried.child("bag/things");
    ASSERT_TRUE(until([&] { return Find(bag, "stone") && Find(bag, "berries"); }));

    Click(Find(bag, "stone"));
    ASSERT_TRUE(until([&] { return Find(*carried.child("front"), "stone") && !Find(bag, "stone"); }));
    carried.child("front/store")->Get<engine::Button>()->Click();
    EXPECT_TRUE(until([&] { return self().heldObject() == nullptr && Find(bag, "stone"); }));
}
