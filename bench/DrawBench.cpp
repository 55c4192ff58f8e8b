/*
 * Times the way from scene objects through the drawing order and the renderers into a draw pass,
 * with all sprites moved before each step or none. BareSortAndFill sorts keys and fills quads in
 * plain arrays, which gives the figure to compare with. PlaceOf feeds both, so they work on the
 * same depths.
 */
#include "engine/draw/DrawingOrder.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/Runtime.h"

#include <benchmark/benchmark.h>

using namespace engine;

// A frame's work for 5,000 sprites up to the draw call, beside a plain loop that does the same without scene objects.
// Aim: at most twice the time when everything moves.

namespace
{

constexpr int count = 5000;
enum class Moving
{
    None,
    All
};

// Scattered, and somewhere else each time.
Vector3 PlaceOf(int index, int step)
{
    // Unsigned arithmetic may wrap, and the upper 16 bits give z from 0 to 65.535. Index 0 at step
    // 1 yields 40503, so z is 40.503.
    uint32_t mixed = (uint32_t(index) * 7919 + uint32_t(step)) * 2654435761u;
    return {index % 71, 0, float(mixed >> 16) * 0.001f};
}

struct Scene
{
    std::string error;
    // Declared before the runtime, so the window is there first and goes last of the two.
    std::unique_ptr<Window> window = Window::Open({.width = 64, .height = 64, .kind = WindowKind::Offscreen}, error);
    Runtime runtime;
    Sprite sprite{std::make_shared<Texture>(8, 8)};
    std::shared_ptr<Material> material = std::make_shared<Material>();
    std::vector<SceneObject*> objects;

    Scene()
    {
        material->shader = std::make_shared<Shader>("never drawn", "", "");
        for (int i = 0; i < count; i++)
        {
            objects.push_back(&NewObject("sprite"));
            auto& renderer = objects.back()->Add<SpriteRenderer>();
            renderer.sprite(sprite);
            renderer.material(material);
            objects.back()->position(PlaceOf(i, 0));
        }
    }
};

void Sprites(benchmark::State& state, Moving moving)
{
    Scene scene;
    auto& camera = NewObject("camera").Add<Camera>();
    DrawingOrder& order = DrawingOrder::Current();
    // Starts at 1 because the scene was built with the places of step 0.
    for (int step = 1; auto _ : state)
    {
        if (moving == Moving::All)
            for (int i = 0; i < count; i++)
                scene.objects[size_t(i)]->position(PlaceOf(i, step));
        step++;
        order.Update();
        // The material has no variant for picking, so this pass gathers everything and draws nothing.
        DrawPass pass(camera, DrawPass::Kind::Ids);
        for (Renderer* renderer : order.renderers())
            renderer->Draw(pass);
        pass.Flush();
    }
}
BENCHMARK_CAPTURE(Sprites, AllMove, Moving::All)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Sprites, NoneMoves, Moving::None)->Unit(benchmark::kMicrosecond);

void BareSortAndFill(benchmark::State& state)
{
    struct Entry
    {
        uint64_t key;
        int index;
    };
    std::vector<Vector3> places(count);
    std::vector<Entry> entries(count);
    std::vector<SpriteQuad> quads;
    for (int step = 1; auto _ : state)
    {
        for (int i = 0; i < count; i++)
        {
            places[size_t(i)] = PlaceOf(i, step);
            // Greater z gets a smaller key and comes first; 40.503 gives 989631. With z below 66
            // the difference stays positive, as the unsigned key needs.
            entries[size_t(i)] = {uint64_t(1e6f - places[size_t(i)].z * 256), i};
        }
        step++;
        // Equal keys fall back on the index, since std::sort keeps no order among equals.
        std::sort(entries.begin(), entries.end(),
            [](auto& a, auto& b) { return a.key != b.key ? a.key < b.key : a.index < b.index; });
        // Keeps the capacity, so later rounds needn't allocate.
        quads.clear();
        for (const Entry& entry : entries)
            quads.emplace_back().origin = places[size_t(entry.index)] - Vector3(0.5f, 0.5f, 0);
        benchmark::DoNotOptimize(quads.data());
    }
}
BENCHMARK(BareSortAndFill)->Unit(benchmark::kMicrosecond);

} // namespace
