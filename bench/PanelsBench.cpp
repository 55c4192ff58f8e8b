#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/hud/PCUIController.h"
#include "client/panels/SlideoutViewController.h"
#include "engine/base/Log.h"
#include "tests/play/Client.h"

#include <benchmark/benchmark.h>

namespace
{

// A life on the practice island, with its interface.
struct Life
{
    engine::LogCapture quiet;
    practice::PracticeServer server{PracticeSettings()};
    Client client;

    Life()
    {
        client.Enter(server);
        client.UntilJoined();
        client.Frames(1);
    }
    void Frame() { client.program.runtime.Frame(0.016); }
};

} // namespace

// The page of each thing that there is, until it is on the screen; "longest" is the one with the most to say.
static void HintBookOpens(benchmark::State& state)
{
    Life life;
    auto& side = SlideoutViewController::Current();
    side.Show(ISideUI::View::ICB);
    life.client.Frames(1);
    const auto things = DataObjectManager::Current().allObjects();
    size_t next = 0;
    double longest = 0;
    for (auto _ : state)
    {
        const auto start = std::chrono::steady_clock::now();
        side.book().SetObjectID(Data::StringManager::StringId(things[next++ % things.size()]->fullname()));
        life.Frame();
        const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
        longest = std::max(longest, taken.count());
    }
    state.counters["longest"] = longest;
}
BENCHMARK(HintBookOpens)->Unit(benchmark::kMillisecond)->Iterations(400);

static void TechnologyTreeOpens(benchmark::State& state)
{
    Life life;
    for (auto _ : state)
    {
        PCUIController::Current().showTechNodeGraphView(true);
        life.Frame();
        PCUIController::Current().showTechNodeGraphView(false);
    }
}
BENCHMARK(TechnologyTreeOpens)->Unit(benchmark::kMillisecond)->Iterations(50);
