/*
 * Runs the map designer in its own scene and checks the island it shows against the JSON file it
 * writes. The designer works once when enabled and then switches itself off, so the tests enable
 * it again and let a frame pass to get another island. The fixture has already run the first round
 * before a test begins. Other tests fit islands of several sizes into the window, take the
 * settings away, and move the camera.
 */
#include "client/workshop/island/MapDesigner.h"
#include "client/core/tools/AppUtils.h"
#include "client/workshop/ground/PreviewCamera.h"
#include "engine/store/File.h"
#include "tests/client/workshop/WorkshopFixture.h"

#include <nlohmann/json.hpp>

struct MapDesignerTest : WorkshopTest
{
    MapDesignerTest() : WorkshopTest("mapDesigner") {}
};

TEST_F(MapDesignerTest, ShowsAnIslandAndWritesItForOthers)
{
    SavePicture("island");
    MapDesigner& designer = Find<MapDesigner>();
    ASSERT_TRUE(designer.designMesh());
    EXPECT_FALSE(designer.enabled());

    std::string file = engine::ReadFile("Temp/map.json").value();
    // Removed so that the second read can't find the old file, which would make the comparison
    // pass by itself.
    std::filesystem::remove("Temp/map.json");
    designer.enabled(true);
    Frame();
    // Compared inside EXPECT_TRUE, as EXPECT_EQ would print both files in full when they differ.
    EXPECT_TRUE(file == engine::ReadFile("Temp/map.json").value()) << "the same settings must give the same island";

    auto json = nlohmann::json::parse(file);
    size_t vertices = json["vertices"].size();
    EXPECT_EQ(vertices, designer.designMesh()->vertices.size());
    EXPECT_EQ(json["vertices"][7]["pos"]["y"].get<float>(), designer.designMesh()->vertices[7].pos.y);
    auto expectVertices = [&](const nlohmann::json& indices)
    {
        EXPECT_FALSE(indices.empty());
        // The file refers to vertices by index, so an index past the end would leave a reader of
        // it without a point.
        for (const auto& index : indices)
            ASSERT_LT(index.get<size_t>(), vertices);
    };
    for (const auto& triangle : json["triangles"])
        expectVertices(triangle["indices"]);
    EXPECT_EQ(json["worldBounds"]["max"]["x"], 200);
    int rivers = 0;
    for (const auto& island : json["islands"])
    {
        expectVertices(island["coastline"]);
        for (const auto& river : island["rivers"])
            expectVertices(river["vertices"]);
        rivers += int(island["rivers"].size());
    }
    EXPECT_GE(rivers, 10);
}

TEST_F(MapDesignerTest, ShowsAllOfAnIslandOfAnySizeAndEndsWithoutSettings)
{
    MapDesigner& designer = Find<MapDesigner>();
    std::string settings = engine::ReadFile("content/workshop/island.xml").value();
    const size_t size = settings.find("size=\"200\"");
    ASSERT_NE(size, settings.npos);
    for (const char* other : {"060", "420"})
    {
        // Six characters, size=", come before the number. The new one also has three digits, hence
        // 060, so the same position serves for each round.
        settings.replace(size + 6, 3, other);
        ASSERT_TRUE(engine::WriteFile(engine::DataFolder() / (std::string(other) + ".xml"), settings));
        resources.AddFolder(engine::DataFolder()); // with what is there now
        designer.heightMapSettings = engine::Asset<HeightMapSettings>::Load(other);
        designer.enabled(true);
        Frame();
        for (const DesignMesh::Island& island : designer.designMesh()->islands)
            for (int corner : island.coastline)
            {
                auto& eye = *Find<PreviewCamera>().Get<engine::Camera>();
                engine::Vector2 seen(eye.WorldToScreen(designer.designMesh()->vertices[size_t(corner)].pos));
                // The whole coast must be inside the 1280 by 720 window, so the camera has to suit
                // the size of the map.
                ASSERT_TRUE((engine::Rectangle{{0, 0}, {1280, 720}}.Contains(seen))) << other;
            }
    }

    int ended = 0;
    auto before = std::exchange(AppUtils::fail, [&] { ended++; });
    designer.heightMapSettings = {};
    designer.enabled(true);
    Frame();
    AppUtils::fail = before;
    EXPECT_EQ(ended, 1);
}

TEST_F(MapDesignerTest, IsDraggedAndZoomed)
{
    PreviewCamera& camera = Find<PreviewCamera>();
    float width = camera.width();
    Move({600, 300});
    input.Scrolled({0, 10});
    EXPECT_LT(camera.width(), width);
    // Taken after the zoom, which changes what lies under the pointer.
    engine::Vector3 grabbed = camera.ScreenToWorld({600, 300});
    Press({600, 300});
    // The second pair is the way from the last position: 700 - 600 and 380 - 300.
    input.MouseMoved({700, 380}, {100, 80});
    Release();
    EXPECT_LT(glm::distance(camera.ScreenToWorld({700, 380}), grabbed), 0.1f);
    Frame();
    SavePicture("island_near");
}
