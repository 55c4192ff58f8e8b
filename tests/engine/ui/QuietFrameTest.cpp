/*
 * Checks that frames of a running scene allocate nothing once it has settled. The test fills a
 * world with meshes, sprites, masks, tweens and waiting routines, lets some frames pass, and then
 * compares the allocation counter before and after twenty more. Any allocation made in Frame
 * counts, whichever part of the engine makes it.
 */
#include "engine/draw/Cameras.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MeshShader.h"
#include "engine/draw/SortingGroup.h"
#include "engine/draw/SpriteMask.h"
#include "engine/draw/SpriteRenderer.h"
#include "tests/engine/ui/Allocations.h"
#include "tests/engine/ui/UiFixture.h"

using namespace engine;

namespace
{

struct Wanderer : Component
{
    // The condition is never true, so the routine stays suspended and is still waiting in the
    // frames that are counted.
    void OnStart() override { Start(Wait()); }
    void OnFrame() override { object().position(object().position() + Vector3(0.01f, 0, 0.02f)); }
    static Routine Wait()
    {
        co_await Until([] { return false; });
    }
};

std::shared_ptr<const Mesh> Triangle()
{
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{{0, 0, 0}}, {{0, 0, 1}}, {{1, 0, 0}}};
    mesh->parts.push_back({{0, 1, 2}});
    return mesh;
}

} // namespace

// A world in which things move, wait and overtake each other, seen with all that cameras can do.
TEST_F(UiTest, AFrameWithoutNewsTakesNoMemory)
{
    auto cameras = runtime->draw.Add([] { Cameras::Draw(); });
    Camera& camera = NewObject("camera").Add<Camera>();
    camera.object().position({0, 10, -10});
    camera.object().angles({45, 0, 0});
    camera.shadows = camera.postProcessing = camera.lateCopies = true;

    auto ground = std::make_shared<Material>();
    ground->shader =
        std::make_shared<MeshShader>("ground", MeshShader::Code{.pixels = "vec4 Paint() { return vec4(1); }"});
    auto triangle = Triangle();
    Sprite picture(std::make_shared<Texture>(Picture(8, 8, {255, 0, 0, 255})));
    for (int i = 0; i < 30; i++)
    {
        auto& tile = NewObject("tile").Add<MeshRenderer>();
        tile.object().position({i % 6, 0, i / 6});
        tile.mesh(triangle);
        tile.material(ground);

        SceneObject& person = NewObject("person");
        // Since 5 and 7 have no common factor, no two of the 30 people start at the same place.
        person.position({i % 5, 0, i % 7});
        person.Add<SortingGroup>();
        if (i % 2)
            person.Add<Wanderer>();
        auto& body = NewObject("body", &person).Add<SpriteRenderer>();
        body.sprite(picture);
        body.shadowMode(ShadowMode::On);
        if (i % 3 == 0)
        {
            NewObject("mask", &person).Add<SpriteMask>().sprite = picture;
            body.maskInteraction(MaskInteraction::VisibleInside);
        }
        // The callback keeps a reference to body, a child of the person given to the tween, so
        // neither may be destroyed while it runs.
        runtime->timeline.tweens.Move<float>(person, 0, 1, 100, Ease::Linear,
            [&body](float value) {
                body.color({1, 1, 1, value});
            });
    }
    // Lets first-time work happen before counting: components start, and lists and buffers grow to
    // the size they need.
    for (int i = 0; i < 20; i++)
        Frame();
    int64_t before = allocations();
    for (int i = 0; i < 20; i++)
        Frame();
    EXPECT_EQ(allocations(), before);
}
