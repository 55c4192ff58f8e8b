/*
 * Builds small scenes in an offscreen window, draws them and checks single points, to test
 * sorting, groups, masks, slicing, batching, picking, layered cameras, visibility and shadows. The
 * fixture owns the window, the runtime and one camera. Add places a coloured square, and At draws
 * all cameras anew and returns the colour at a point. Most tests therefore change one thing and
 * ask At again. Everything drawn must be gone before the window closes, and the fixture's
 * destructor checks that.
 */
#include "engine/base/Log.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MeshShader.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SpriteShader.h"
#include "engine/draw/Window.h"
#include "engine/scene/Runtime.h"

#include <fstream>

#include <gtest/gtest.h>

using namespace engine;
using Pixel = Picture::Pixel;

namespace
{

const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};

// A window with a scene and a camera that sees 8 by 8 units, 10 pixels each, from the front.
struct DrawScene : testing::Test
{
    // Must stand before window, because members are made in this order and opening the window
    // writes to it.
    std::string error;
    std::unique_ptr<Window> window = Window::Open({.width = 80, .height = 80, .kind = WindowKind::Offscreen}, error);
    // Optional, so that the destructor can end the runtime by hand before the window.
    std::optional<Runtime> runtime{std::in_place};
    // 8 pixels at 8 per unit make one unit, and the pivot is the middle of the lower edge. At the
    // origin the square covers x -0.5 to 0.5 and y 0 to 1, with (0, 0.5) in its middle.
    Sprite square{std::make_shared<Texture>(Picture(8, 8, {255, 255, 255, 255})), 8, {0.5f, 0}};
    Camera& camera = NewObject("camera").Add<Camera>();

    DrawScene()
    {
        // With 4 units up and down from y 4, the camera sees y from 0 to 8 and x from -4 to 4.
        camera.object().position({0, 4, -10});
        camera.projectionKind = Projection::Orthographic;
        camera.orthographicSize = 4;
    }
    ~DrawScene() override
    {
        // The order matters: first the scene, then the last sprite, then the window. The log hears
        // any complaint about something left behind.
        LogCapture log;
        runtime.reset();
        square = {};
        window.reset();
        EXPECT_EQ(log.lines().size(), 0); // nothing outlives the window
    }

    // The position is relative to the parent, if there is one.
    SpriteRenderer& Add(Color color, Vector3 position, SceneObject* parent = nullptr, Vector2 size = {1, 1})
    {
        auto& sprite = NewObject("sprite", parent).Add<SpriteRenderer>();
        sprite.sprite(square);
        sprite.color(color);
        sprite.object().position(position);
        sprite.object().scale({size, 1});
        return sprite;
    }
    Color At(float x, float y) // in units
    {
        Cameras::Draw();
        Picture picture = window->Capture();
        // The picture's rows run downwards, so (0, 0.5) is read at pixel (40, 74). Channels of 0
        // and 255 turn into exactly 0 and 1, so colours can be compared with EXPECT_EQ.
        Pixel pixel = picture.at(int(40 + x * 10), int(79 - y * 10));
        return {pixel.r / 255.0f, pixel.g / 255.0f, pixel.b / 255.0f, 1};
    }
};

} // namespace

// What is nearer covers what is farther, an order counts more than distance and a layer more than an order.
TEST_F(DrawScene, SortsByLayerOrderAndDistance)
{
    // The camera looks along z from -10, so a smaller z is nearer. The names tell only where the
    // two start: far is moved in front of near below.
    auto& far = Add(red, {0, 0, 2});
    auto& near = Add(green, {0, 0, 1});
    EXPECT_EQ(At(0, 0.5f), green);
    far.object().position({0, 0, 0});
    EXPECT_EQ(At(0, 0.5f), red);
    near.sortingOrder(1);
    EXPECT_EQ(At(0, 0.5f), green);
    far.sortingLayer(*SortingLayer::Find("Effects"));
    EXPECT_EQ(At(0, 0.5f), red);
    far.enabled(false);
    EXPECT_EQ(At(0, 0.5f), green);
}

// A hat with a high order belongs to its wearer: who stands in front covers both.
TEST_F(DrawScene, NothingComesBetweenThePartsOfAGroup)
{
    SceneObject& wearer = NewObject("wearer");
    wearer.position({0, 0, 2});
    Add(blue, {0, 0, 0}, &wearer);
    auto& hat = Add(red, {0, 0, 0}, &wearer);
    hat.sortingOrder(100);
    Add(green, {0, 0, 1});
    // Without a group, the hat's order of 100 counts against the whole scene.
    EXPECT_EQ(At(0, 0.5f), red);

    auto& group = wearer.Add<SortingGroup>();
    // Now the wearer's parts are sorted as one thing at z 2, behind the green at z 1.
    EXPECT_EQ(At(0, 0.5f), green);
    // The group's own order lifts all of it above green. Inside the group the hat is still on top.
    group.sortingOrder(1);
    EXPECT_EQ(At(0, 0.5f), red);
    // The hat keeps its place at z 2 but no longer gains from the group's order, so the blue body
    // is seen.
    hat.object().SetParent(nullptr);
    hat.sortingOrder(0);
    EXPECT_EQ(At(0, 0.5f), blue);
    Destroy(&wearer);
    runtime->Frame(0.1);
    // Blue went with its wearer. The hat is left at z 2, behind green at z 1.
    EXPECT_EQ(At(0, 0.5f), green);
}

// A bowl whose filling, in a group of its own, is cut by the bowl's mask; another bowl's mask is none of its business.
TEST_F(DrawScene, MasksCutWhatIsInTheirGroup)
{
    SceneObject* bowls[2];
    for (int i = 0; i < 2; i++)
    {
        bowls[i] = &NewObject("bowl");
        bowls[i]->position({i * 3 - 2, 0, 0});
        bowls[i]->Add<SortingGroup>();
        SceneObject& filling = NewObject("filling", bowls[i]);
        filling.Add<SortingGroup>();
        // The filling is 2 by 2 units and the mask 1 by 1. Around x -2, the point at height 0.5 is
        // inside both, and the one at 1.5 is in the filling only.
        Add(i ? blue : red, {0, 0, 0}, &filling, {2, 2}).maskInteraction(MaskInteraction::VisibleInside);
        auto& mask = NewObject("mask", bowls[i]).Add<SpriteMask>();
        mask.sprite = square;
    }
    EXPECT_EQ(At(-2, 0.5f), red);
    EXPECT_EQ(At(1, 0.5f), blue);
    EXPECT_EQ(At(-2, 1.5f), Color::black);
    Graphics::ResetCounters();
    Cameras::Draw();
    EXPECT_EQ(Graphics::drawCalls(), 7); // three for each mask, and the world's picture
    // The same two points now change places.
    bowls[0]->GetInChildren<SpriteRenderer>()->maskInteraction(MaskInteraction::VisibleOutside);
    EXPECT_EQ(At(-2, 0.5f), Color::black);
    EXPECT_EQ(At(-2, 1.5f), red);
}

// A mirrored sprite with a border that fills 4 x 2 units: corners keep their size.
TEST_F(DrawScene, SlicedSpritesKeepTheirBorders)
{
    LogCapture log;
    auto folder = std::filesystem::temp_directory_path() / "draw_atlas_test";
    std::filesystem::create_directories(folder);
    Picture page(512, 128);
    for (int y = 0; y < 8; y++)
        for (int x = 0; x < 8; x++)
            page.at(100 + x, 50 + y) = x < 2   ? Pixel{255, 0, 0, 255}
                                       : y < 2 ? Pixel{0, 0, 255, 255}
                                               : Pixel{0, 255, 0, 255};
    page.SavePng(folder / "page.png");
    // The page gone.png is never written. OpenAtlas must succeed all the same and log nothing
    // until the sprite "lost" is asked for.
    std::ofstream(folder / "atlas.json") << R"({"pages": ["page.png", "gone.png"], "textures": {}, "sprites": {
        "frame": {"page": 0, "rect": [100, 50, 8, 8], "pivot": [0.5, 0], "border": [2, 2, 1, 1], "ppu": 4},
        "lost": {"page": 1, "rect": [100, 50, 8, 8], "pivot": [0.5, 0], "border": [0, 0, 0, 0], "ppu": 4}}})";
    ASSERT_TRUE(Sprite::OpenAtlas(folder));

    auto& frame = Add(Color::white, {0, 0, 0});
    frame.sprite(Sprite::Find("frame"));
    frame.fill(SpriteFill::Sliced);
    // At 4 pixels per unit, a border of 2 pixels is half a unit. The frame reaches from x -2 to 2,
    // so -1.7 is in the red edge and -0.8 is not.
    frame.size({4, 3});
    EXPECT_EQ(At(-1.7f, 1), red);
    EXPECT_EQ(At(-0.8f, 1), green);
    EXPECT_EQ(At(0, 2.7f), blue);
    EXPECT_EQ(At(0, 1.8f), green);
    frame.flipX(true);
    EXPECT_EQ(At(1.7f, 1), red);
    EXPECT_EQ(log.lines().size(), 0);

    // What is missing or damaged shows, and is logged once.
    for (const char* name : {"no such", "no such", "lost"})
    {
        frame.fill(SpriteFill::Natural);
        frame.sprite(Sprite::Find(name));
        Color shown = At(0.1f, 0.3f);
        // The checker picture is black and magenta, and either may lie at this point. "no such" is
        // asked for twice to show that it is logged only once.
        EXPECT_TRUE(shown == Color::black || shown == Color(1, 0, 1)) << name << shown.ToText();
    }
    EXPECT_EQ(log.Count("no such"), 1);
    EXPECT_EQ(log.Count("gone.png"), 1);
    std::filesystem::remove_all(folder);
}

TEST_F(DrawScene, CamerasFindPointsOnTheGround)
{
    camera.object().position({3, 10, -7});
    camera.object().angles({45, 0, 0});
    for (Projection kind : {Projection::Perspective, Projection::Orthographic})
    {
        camera.projectionKind = kind;
        // Tilted by 45 degrees, the camera looks one unit forward for each unit down. From height
        // 10 and z -7 its middle meets the ground at z 3.
        Vector3 middle = camera.ScreenToRay({40, 40}).AtHeight();
        EXPECT_NEAR(middle.x, 3, 1e-3f);
        EXPECT_NEAR(middle.z, 3, 1e-3f);
        Vector3 point = camera.ViewportToRay({0.9f, 0.8f}).AtHeight(), back = camera.WorldToScreen(point);
        EXPECT_GT(point.x, 3);
        EXPECT_GT(point.z, 3);
        // 0.9 and 0.8 of 80 pixels. In clip space, which runs from -1 to 1, the same 0.9 becomes
        // 0.8.
        EXPECT_NEAR(back.x, 72, 1e-2f);
        EXPECT_NEAR(back.y, 64, 1e-2f);
        Vector4 clip = camera.toClip() * Vector4(point, 1);
        EXPECT_NEAR(clip.x / clip.w, 0.8f, 1e-3f);
        // This point lies behind the camera, which a negative z tells.
        EXPECT_LT(camera.WorldToViewport({3, 20, -20}).z, 0);
    }
}

// Four tiles of two meshes, each with a colour of its own, one with the material's: two draw calls.
TEST_F(DrawScene, MeshesAlikeShareADrawCallAndKeepTheirValues)
{
    auto material = std::make_shared<Material>();
    // Place hands each object's colour on in blend, so that tiles with different colours can be
    // drawn in one call. ObjectValues names the values that may differ from object to object.
    material->shader = std::make_shared<MeshShader>("tiles",
        MeshShader::Code{.passed = "PASSED vec4 blend;",
            .vertices = "#define MOVES_VERTICES\nvec3 Place(vec3 world) { blend = _BaseColor; return world; }",
            .pixels = "vec4 Paint() { return blend * _Light; }"},
        ObjectValues{"vec4 _BaseColor", "float _Light"});
    material->values.Set("_BaseColor", blue);
    material->values.Set("_Light", 1.0f);
    std::shared_ptr<Mesh> meshes[2];
    for (auto& mesh : meshes)
    {
        mesh = std::make_shared<Mesh>();
        for (Vector3 corner : {Vector3(0, 0, 0), Vector3(1, 0, 0), Vector3(0, 1, 0), Vector3(1, 1, 0)})
            mesh->vertices.push_back({corner});
        mesh->parts.push_back({{0, 1, 2, 2, 1, 3}});
    }
    const Color colors[] = {red, green, blue, red};
    MeshRenderer* tiles[4];
    // Tiles 0 and 2 share one mesh, 1 and 3 the other. Tile 2 sets no colour, so it shows the
    // material's blue.
    for (int i = 0; i < 4; i++)
    {
        tiles[i] = &NewObject("tile").Add<MeshRenderer>();
        tiles[i]->object().position({i - 2, 0, i});
        tiles[i]->mesh(meshes[i % 2]);
        tiles[i]->material(material);
        ShaderValues values;
        if (i != 2)
            values.Set("_BaseColor", colors[i]);
        tiles[i]->values(values);
    }
    for (int i = 0; i < 4; i++)
        EXPECT_EQ(At(i - 1.5f, 0.5f), colors[i]) << i;
    EXPECT_EQ(At(-1.5f, 1.5f), Color::black);
    Graphics::ResetCounters();
    Cameras::Draw();
    EXPECT_EQ(Graphics::drawCalls(), 3); // and the world's picture

    // A value of its own stays with the tile when it moves or the material changes. Only tile 2,
    // which has none, turns green.
    tiles[0]->object().position({0, 3, 0});
    material->values.Set("_BaseColor", green);
    EXPECT_EQ(At(0.5f, 3.5f), red);
    EXPECT_EQ(At(0.5f, 0.5f), green);
}

// Candidates get their numbers when the picking camera begins, and what was hit is known when Draw returns.
TEST_F(DrawScene, PicksWithinOneCall)
{
    auto& far = Add(red, {0, 0, 2}, nullptr, {4, 4});
    auto& near = Add(green, {0, 0, 1});
    Add(blue, {0, 0, 0}); // covers the others but can't be picked
    auto picking = std::make_shared<RenderTarget>(40, 40, TextureFormat::Id);
    auto& picker = NewObject("picker").Add<Camera>();
    // Switched off and drawn by hand, so that only the call to Draw below fills the target.
    picker.enabled(false);
    picker.object().position({0, 4, -10});
    picker.projectionKind = Projection::Orthographic;
    picker.orthographicSize = 4;
    picker.target = picking;

    Connection begin = Camera::drawing().Add(
        [&](Camera& camera)
        {
            // The event is shared by all cameras. The parameter hides the fixture's camera of the
            // same name.
            if (&camera != &picker)
                return;
            // Needs more than 16 bits, so the target must keep larger numbers whole.
            far.pickingId(70000);
            near.pickingId(2);
        });
    picker.Draw();
    DrawInto into(*picking);
    // 40 pixels for 8 units are 5 per unit, counted from the bottom. Row 2 is on the small square,
    // row 8 is above it but on the large one, and row 30 shows nothing, which reads as 0.
    EXPECT_EQ(into.ReadIds({20, 2, 1, 1}), std::vector<uint32_t>{2});
    EXPECT_EQ(into.ReadIds({20, 8, 1, 1}), std::vector<uint32_t>{70000});
    EXPECT_EQ(into.ReadIds({20, 30, 1, 1}), std::vector<uint32_t>{0});
}

// Water drawn by a second camera looks through itself, at a lower resolution than the screen.
TEST_F(DrawScene, LaterCamerasSeeWhatEarlierOnesDrew)
{
    // The scale belongs to all cameras, so it is set back to 1 at the end for the tests that
    // follow.
    Cameras::renderScale(0.5f);
    camera.layers.Set("Water", false);
    camera.lateCopies = true;
    auto& second = NewObject("water camera").Add<Camera>();
    second.object().position(camera.object().position());
    second.projectionKind = Projection::Orthographic;
    second.orthographicSize = 4;
    second.order = 1;
    // Clearing would wipe out what the first camera drew. With its layers emptied and Water added,
    // this camera draws nothing but the water.
    second.clearBefore = ClearBefore::Nothing;
    second.layers.bits = 0;
    second.layers.Set("Water", true);

    Add(red, {0, 0, 0}, nullptr, {2, 2});
    auto& water = Add(Color::white, {0, 1, 0}, nullptr, {4, 2});
    water.object().layer = RenderLayer::Of("Water");
    auto material = std::make_shared<Material>();
    // Takes red from the picture below and adds blue. Over the red square this gives magenta,
    // beside it blue. Texels are fetched by pixel position, so the copy must be as large as the
    // picture being drawn.
    material->shader = std::make_shared<SpriteShader>("water", R"(
        uniform sampler2D _CameraOpaqueTexture;
        vec4 Paint(vec2 uv, vec4 color)
        {
            vec4 below = texelFetch(_CameraOpaqueTexture, ivec2(gl_FragCoord.xy), 0);
            return vec4(below.r, 0, 1, 1);
        })");
    water.material(material);
    EXPECT_EQ(At(0, 0.5f), red);
    EXPECT_EQ(At(0, 1.5f), Color(1, 0, 1));
    EXPECT_EQ(At(1.5f, 1.5f), blue);
    Cameras::renderScale(1);
}

// Each renderer hears when it comes into view and leaves it, also when it is switched off.
TEST_F(DrawScene, TellsWhoIsSeen)
{
    auto& sprite = Add(red, {0, 0, 0});
    std::string news;
    Connection connection = sprite.visibleChanged.Add([&](bool seen) { news += seen ? "+" : "-"; });
    // The second Draw changes nothing and must bring no news.
    Cameras::Draw();
    Cameras::Draw();
    sprite.object().position({20, 0, 0});
    Cameras::Draw();
    EXPECT_EQ(news, "+-");
    sprite.object().position({0, 0, 0});
    Cameras::Draw();
    // The news must come at once, without another Draw.
    sprite.object().active(false);
    EXPECT_EQ(news, "+-+-");
    // Switched on again, the sprite still isn't seen, because the camera leaves out its layer. Its
    // bounds are known all the same.
    camera.layers.Set("Default", false);
    sprite.object().active(true);
    Cameras::Draw();
    EXPECT_FALSE(sprite.visible());
    EXPECT_NEAR(sprite.bounds().size().x, 1, 1e-4f);
}

// An upright sprite throws its shadow on the ground before it, under what stands there; parts darken it only once.
TEST_F(DrawScene, ShadowsLieOnTheGroundOnce)
{
    camera.object().position({0, 10, -10});
    camera.object().angles({45, 0, 0});
    camera.shadows = true;
    // Laid flat, the square reaches from its pivot at z -10 to z 10.
    auto& ground = Add(Color::white, {0, 0, -10}, nullptr, {20, 20});
    ground.object().angles({90, 0, 0});
    ground.sortingLayer(*SortingLayer::Find("Ground"));
    for (int i = 0; i < 2; i++)
    {
        // Two equal parts in one place, tilted to face the camera. If each darkened the ground,
        // 0.7 to 0.8 would fall to between 0.49 and 0.64.
        auto& part = Add(red, {0, 0, 0}, nullptr, {1, 2});
        part.object().angles({45, 0, 0});
        part.shadowMode(ShadowMode::On);
    }
    Color shadow = At(0.4f, 3.7f); // the foot stands in the middle of the picture
    EXPECT_GT(shadow.r, 0.7f);
    EXPECT_LT(shadow.r, 0.8f);
    EXPECT_EQ(At(0, 4.5f), red);
    EXPECT_EQ(At(-1, 3.7f), Color::white);
    camera.shadows = false;
    // White again without shadows, so the darker spot was the shadow and not the sprite.
    EXPECT_EQ(At(0.4f, 3.7f), Color::white);
}
