/*
 * Drives the ground preview the way a user would, with clicks on its bar and pointer moves over
 * the land, and reads the result from the terrain. Screen positions are turned into world
 * positions through the preview camera, so a test that moves the camera has to ask again. Saving
 * and loading go through a file in the temporary data folder, which one test also overwrites with
 * broken content.
 */
#include "client/workshop/ground/BiomeTexturePreviewer.h"
#include "engine/store/File.h"
#include "engine/ui/Button.h"
#include "schema/Messages.h"
#include "tests/client/workshop/WorkshopFixture.h"

using engine::PointerButton;
using engine::Vector2;
using engine::Vector3;
using enum zell::data::BiomeId;

namespace
{

struct GroundPreview : WorkshopTest
{
    // The base class has loaded the scene before these members are initialised, so both lookups
    // find their objects.
    BiomeTexturePreviewer& tool = Find<BiomeTexturePreviewer>();
    PreviewCamera& camera = Find<PreviewCamera>();
    const Vector2 middle{640, 250};

    GroundPreview() : WorkshopTest("groundPreview") {}

    Map::BiomeId BiomeAtMiddle() { return tool.terrain().GetBiomeAt(camera.ScreenToWorld(middle)); }
    void ClickButton(const std::string& path)
    {
        engine::SceneObject* button = runtime->sceneRoot().child("screen/bar/" + path);
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(button) << path;
        auto& rectangle = engine::Element::Of(*button->Get<engine::Button>());
        Click(engine::Canvas::LocalToScreen(rectangle, rectangle.rectangle().center()));
    }
};

} // namespace

TEST_F(GroundPreview, FillsAndPaintsTheLand)
{
    EXPECT_EQ(BiomeAtMiddle(), savanna);
    Click(middle); // no brush is chosen
    EXPECT_EQ(BiomeAtMiddle(), savanna);

    ClickButton("brushes/buttons/jungle");
    // Filling leaves the chosen brush alone: jungle is still the brush when the pointer is pressed
    // further down.
    ClickButton("fills/buttons/empty");
    EXPECT_EQ(BiomeAtMiddle(), empty);
    ClickButton("fills/buttons/savanna");
    for (int x = -20; x < 20; x++) // what lies under the buttons wasn't painted
        for (int y = -20; y < 20; y++)
            ASSERT_EQ(tool.terrain().GetCenterSample({x, y}).biomeId, savanna) << x << " " << y;

    Press(middle);
    EXPECT_EQ(BiomeAtMiddle(), jungle);
    // Taken before the pointer moves. The land there must still be savanna, or the check after the
    // move would prove nothing.
    Vector3 end = camera.ScreenToWorld(middle + Vector2(200, 0));
    EXPECT_EQ(tool.terrain().GetBiomeAt(end), savanna);
    Move(middle + Vector2(200, 0));
    EXPECT_EQ(tool.terrain().GetBiomeAt(end), jungle);
    Release();
    Frame();
    SavePicture("ground");
}

TEST_F(GroundPreview, IsDraggedAndZoomed)
{
    Vector3 grabbed = camera.ScreenToWorld(middle);
    Move(middle);
    input.MouseButton(PointerButton::Right, true);
    // The event carries the new position and the distance from the old one, and the two have to
    // agree. The ground that was grabbed must end up under the pointer.
    input.MouseMoved(middle + Vector2(100, 50), {100, 50});
    input.MouseButton(PointerButton::Right, false);
    EXPECT_LT(glm::distance(camera.ScreenToWorld(middle + Vector2(100, 50)), grabbed), 0.01f);
    EXPECT_EQ(BiomeAtMiddle(), savanna);

    // The second row goes on from the width of 50 that the first one left, so their order matters.
    for (auto [button, clicks, width] : {std::tuple("closer", 3, 50.f), {"farther", 7, 13.3f}})
    {
        for (int i = 0; i < clicks; i++)
            ClickButton(button);
        EXPECT_EQ(camera.width(), width) << button;
    }
    Move(middle);
    // A scroll this long runs into the limits, which are 100 one way and 10 the other.
    input.Scrolled({0, -100});
    EXPECT_EQ(camera.width(), 100);
    input.Scrolled({0, 100});
    EXPECT_EQ(camera.width(), 10);
}

TEST_F(GroundPreview, TheSeaIsDeepAndItsShoreIsDry)
{
    auto depth = [&]
    {
        Vector3 place = camera.ScreenToWorld(middle);
        // Samples lie on whole tiles while the camera gives fractions, so the place is rounded to
        // the nearest one.
        return tool.terrain().GetCenterSample(TilePosition(std::lround(place.x), std::lround(place.z))).oceanDepth.w;
    };
    ClickButton("fills/buttons/ocean");
    EXPECT_GT(depth(), 1);
    ClickButton("brushes/buttons/jungle");
    Click(middle);
    EXPECT_EQ(depth(), 0);
    ClickButton("brushes/buttons/ocean");
    Click(middle);
    EXPECT_GT(depth(), 1);
    tool.ClearTerrain(ocean_shore);
    EXPECT_EQ(depth(), 0);
}

TEST_F(GroundPreview, LoadsWhatWasSaved)
{
    {
        engine::LogCapture faults;
        ClickButton("load");
        EXPECT_TRUE(faults.Has("Nothing was saved yet"));
    }
    ClickButton("brushes/buttons/lake");
    Click(middle);
    ClickButton("save");
    // Both the land and the brush are changed after saving, to show that loading brings back the
    // two of them.
    ClickButton("fills/buttons/jungle");
    ClickButton("brushes/buttons/ocean");
    ClickButton("load");
    EXPECT_EQ(BiomeAtMiddle(), lake);
    EXPECT_EQ(tool.terrain().GetBiomeAt({-20, 0, -20}), savanna);
    EXPECT_EQ(tool.state().brushBiome, lake);

    const std::string saved = engine::ReadFile(engine::DataFolder() / "biometexture.saved").value();
    std::string unknown = saved, unknownBrush = saved;
    const std::string_view brush = "\"brushBiome\":";
    ASSERT_NE(saved.find(brush), saved.npos);
    // Puts a 9 in front of the saved number: a brush of 5, say, would become 95, which is no
    // biome.
    unknownBrush.insert(saved.find(brush) + brush.size(), "9");
    const size_t biome = unknown.rfind("2}");
    ASSERT_NE(biome, unknown.npos);
    // The last sample ending in "2}" now ends in "99}", so a single bad sample among good ones is
    // enough to refuse the file.
    unknown.replace(biome, 1, "99");
    for (const std::string& unreadable :
        {std::string(), std::string("{"), std::string(R"({"samples": [{"biomeId": 2}]})"), unknown, unknownBrush})
    {
        ASSERT_TRUE(engine::WriteFile(engine::DataFolder() / "biometexture.saved", unreadable));
        engine::LogCapture faults;
        ClickButton("load");
        // A refused file costs one line in the log and changes nothing: the lake loaded before is
        // still there.
        EXPECT_EQ(faults.lines().size(), 1) << unreadable;
        EXPECT_EQ(BiomeAtMiddle(), lake);
    }
}
