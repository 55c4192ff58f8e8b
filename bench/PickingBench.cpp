/*
 * Measures how long SelectionContext takes to find the object under the pointer. An offscreen
 * window, a camera and a second camera with the SelectionController stand in for the running game,
 * and the objects arrive as updates, the way a server would send them. The timed loop only moves
 * the pointer and asks, while CountedSelection counts how many candidates each question reaches.
 */
#include "client/contracts/IdentifierUtils.h"
#include "client/interaction/selection/SelectionContext.h"
#include "client/interaction/selection/SelectionController.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/registry/InstanceManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/Window.h"
#include "tools/world/ReceivedThings.h"

#include <benchmark/benchmark.h>

namespace
{

struct CountedSelection : SelectionContext
{
    // Mutable because the overridden check is const.
    mutable int asked = 0;
    bool IsValidCandidate(ISelectableObject& selectable) const override
    {
        asked++;
        return SelectionContext::IsValidCandidate(selectable);
    }
};

} // namespace

// Looks for the thing under the pointer among 300 that lie across each other, as each frame does while the pointer
// moves. Aim: less than 2 ms.
static void ObjectsPicked(benchmark::State& state)
{
    engine::LogCapture quiet;
    std::string error;
    auto window = engine::Window::Open({.width = 1280, .height = 720, .kind = engine::WindowKind::Offscreen}, error);
    ReceivedThings things{"content", BUILT_CONTENT "/content"};
    auto& eye = engine::NewObject("eye");
    eye.position({0, 20, -20});
    eye.Add<engine::Camera>().fieldOfView = 20;
    eye.Add<WorldViewer>();

    auto& picking = engine::NewObject("picking", &eye);
    picking.Add<engine::Camera>();
    auto& device = picking.Add<SelectionController>();

    const char* kinds[] = {"bush_berries", "tree_oak", "stone", "grass", "table"};
    MessageContext context;
    things.worldMap().AddAwaredChunk({0, 0});
    for (uint64_t id = 1; id <= 300; id++)
    {
        Protocol::Changes::GenericObjectUpdate update;
        // Fills only the InstanceUpdate part of the record; the other fields keep their defaults.
        static_cast<Protocol::Changes::InstanceUpdate&>(update) = {kinds[id % std::size(kinds)], id, 0};
        things.changes().Apply(update, context);
        auto* view = Game::InstanceManager::Current().Find<InstancedObject>(id);
        // Rows of twenty, 0.1 apart, so that neighbours overlap. The division by 20 is one of
        // integers: id 45 lies at x = -0.5 and z = -0.8.
        view->SetPosition({float(id % 20) * 0.1f - 1, 0, float(id / 20) * 0.1f - 1});
    }

    CountedSelection selection;
    selection.enableSelectionHistory(false);
    selection.device(&device);
    selection.pointerPosition({640, 360});
    selection.getObjectAtMousePosition(); // loads pictures and shaders
    int found = 0, step = 0;
    selection.asked = 0;
    for (auto _ : state)
    {
        // 80 and 41 share no factor, so the pointer visits all 3280 places before one comes again.
        // Step 100 looks at (620, 358).
        selection.pointerPosition({600 + step % 80, 340 + step % 41});
        found += bool(selection.getObjectAtMousePosition());
        step++;
    }
    state.counters["found"] = double(found) / step;
    state.counters["asked"] = double(selection.asked) / step; // things that took part
}
BENCHMARK(ObjectsPicked)->Unit(benchmark::kMicrosecond)->MinTime(0.3);
