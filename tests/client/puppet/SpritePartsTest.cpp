/*
 * Puts real puppet templates into a scene and checks what their parts do as frames go by: ditches
 * that join, stacked animations, things that slide and a curtain. The fixture registers the
 * components, adds the content folder and makes a map; Make then copies a template and returns its
 * controller. Most results show after a call of Frame, which moves time on. The last test needs no
 * scene and asks SpriteAnimData for its local time directly.
 */
#include "client/map/WorldMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/puppet/ObjectExpansionController.h"
#include "client/puppet/RegisterPuppet.h"
#include "client/puppet/SpriteAnimData.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;

namespace
{

struct SpritePartsTest : KitTest
{
    WorldMap* map = nullptr;

    SpritePartsTest()
    {
        RegisterObjects();
        RegisterPuppet();
        // The folder is found from the running program, not from the working directory, so the
        // test can be started anywhere. /proc/self/exe exists on Linux.
        resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content"); // rigs
        map = &NewObject("map").Add<WorldMap>();
    }
    // For templates that carry a DeprecatedObjectController, since the result is a reference to
    // it.
    DeprecatedObjectController& Make(std::string_view name, SceneObject* parent = nullptr, Vector3 place = Vector3(0))
    {
        SceneObject& made = Copy(*templates.Get(name), parent);
        made.position(place);
        return *made.Get<DeprecatedObjectController>();
    }
};

} // namespace

TEST_F(SpritePartsTest, DitchesJoinAndPart)
{
    auto& west = Make("puppet/Ditch", &map->object(), {3, 0, 4});
    auto& east = Make("puppet/Ditch", &map->object(), {4, 0, 4});
    Frame();
    Frame();
    auto joined = [](DeprecatedObjectController& ditch)
    { return ditch.Get<ObjectExpansionController>()->neighbours(); };
    EXPECT_EQ(joined(west), ENeighbourGrid::East);
    EXPECT_EQ(joined(east), ENeighbourGrid::West);
    // East still exists but is off the map, and west has to drop the joint by itself in the next
    // frame.
    east.object().SetParent(nullptr);
    Frame();
    EXPECT_EQ(joined(west), ENeighbourGrid::None);
}

TEST_F(SpritePartsTest, TheLatestAnimationComesFirstAndLeadsBack)
{
    auto& body = Make("puppet/Model");
    std::vector<EAnimType> shown;
    auto listening = body.animEvent.Add([&](EAnimType type) { shown.push_back(type); });
    body.StackAnimation(EAnimType::eating, 1);
    body.StackAnimation(EAnimType::drinking, 1);
    // 30 frames of 0.1 make 3 seconds, enough for both animations to end and for the body to
    // return to the ground one.
    for (int i = 0; i < 30; i++)
        Frame(0.1);
    using enum EAnimType;
    EXPECT_EQ(shown, (std::vector{drinking, eating, ground}));
}

TEST_F(SpritePartsTest, AMovedThingSlidesToItsPlace)
{
    auto& body = Make("puppet/Model", &map->object());
    Frame();
    body.SetGridPosition({0, 0}, {1, 0});
    EXPECT_NEAR(body.position().x, 0, 0.01f) << "it is still drawn where it was";
    body.SetMoveSpeed(1);
    for (int i = 0; i < 6; i++)
        Frame(0.1);
    // Six frames at speed 1 make 0.6; the margin lets the slide be one frame early or late.
    EXPECT_NEAR(body.position().x, 0.6f, 0.11f);
    // 16 frames would carry it to 1.6, so this shows that it stops exactly on the tile and that
    // its speed goes back to 0.
    for (int i = 0; i < 10; i++)
        Frame(0.1);
    EXPECT_EQ(body.position().x, 1);
    EXPECT_EQ(body.moveSpeed(), 0);
}

// Both halves of a stage: what opens to the left is mirrored.
TEST_F(SpritePartsTest, ACurtainSlidesToItsPostBeforeTheFlags)
{
    for (float from : {5.f, 1.f})
    {
        auto& curtain = Make("puppet/Curtain", &map->object(), {3, 0, 0});
        auto x = [&](std::string_view part) { return curtain.object().FindDeep(part)->worldPosition().x; };
        Frame();
        curtain.SetGridPosition({from, 0}, {3, 0});
        curtain.SetMoveSpeed(1);
        Frame(0.01);
        EXPECT_NEAR(x("cloth"), from, 0.1f);
        // Just the cloth travels. The frame and the flags' proxy stand at the goal from the start,
        // and the flags' own renderer is off.
        EXPECT_NEAR(x("frame"), 3, 0.01f);
        EXPECT_NEAR(x("Proxy_flags"), 3, 0.01f);
        EXPECT_FALSE(curtain.object().FindDeep("flags")->Get<SpriteRenderer>()->enabled());
        // The way is 2 tiles from either side, 2 seconds at speed 1; with the first 0.01 these
        // frames make 2.21.
        for (int i = 0; i < 22; i++)
            Frame(0.1);
        EXPECT_NEAR(x("cloth"), 3, 0.01f);
        EXPECT_NEAR(x("frame"), 3, 0.01f);
        Destroy(&curtain.object());
        Frame();
    }
}

TEST_F(SpritePartsTest, AnimationsPause)
{
    // After the start pause of 0.5 a round takes 2 + 1 = 3 seconds. At 3.2 the round is 2.7 old,
    // in its pause, and holds at 2. At 4 it is 3.5; less one pause that is 2.5, so local time runs
    // on over the rounds instead of starting again at 0.
    SpriteAnimData data{.durationSec = 2, .pauseSec = 1, .startPauseSec = 0.5f};
    EXPECT_FLOAT_EQ(data.LocalTime(0.3), 0);
    EXPECT_FLOAT_EQ(data.LocalTime(4), 2.5f);
    EXPECT_FLOAT_EQ(data.LocalTime(3.2), 2);
}
