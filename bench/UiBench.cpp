/*
 * Measures frames of a long scrolling list built straight from the engine's components. List sets
 * up window, runtime and interface and fills the rows; ListFrame applies one change before each
 * frame and reports time, allocations, draw calls and layouts per frame. The three variants at the
 * end differ only in that change, so comparing them with the still list shows what scrolling or a
 * new text adds.
 */
#include "bench/Allocations.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Masks.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

// A list of 200 rows, each with a picture, a name and a number, on a screen that shows ten of them.
struct List
{
    std::string error;
    std::unique_ptr<Window> window = Window::Open({.kind = WindowKind::Offscreen}, error);
    Resources resources;
    Templates templates;
    std::optional<Runtime> runtime{std::in_place};
    Input input;
    std::optional<Ui> ui{std::in_place, input};
    ScrollView* scroll;
    std::vector<Text*> names;

    List()
    {
        SceneObject& canvas = NewObject("canvas");
        canvas.Add<Canvas>();
        SceneObject& view = NewObject("view", &canvas);
        view.Add<Element>().Stretch();
        view.Add<RectangleMask>();
        scroll = &view.Add<ScrollView>();
        SceneObject& content = NewObject("content", &view);
        auto& area = content.Add<Element>();
        // Spans the width of the view and hangs from its upper edge, so the list grows downwards.
        // Its 200 rows of 68 with gaps of 4 come to a height of 14396.
        area.anchors({{0, 1}, {1, 1}});
        area.pivot({0.5f, 1});
        content.Add<VerticalLayout>().spacing(4);
        scroll->content(&area);
        for (int i = 0; i < 200; i++)
            AddRow(content, i);
        runtime->Frame(0.016);
    }
    ~List()
    {
        // The interface goes before the runtime, and the runtime before the window. The optionals
        // make this order possible: left to the members alone, the input would go before the
        // runtime, and the resources before the window.
        ui.reset();
        runtime.reset();
        window.reset();
    }

    void AddRow(SceneObject& content, int number)
    {
        SceneObject& row = NewObject(fmt::format("row {}", number), &content);
        row.Add<Element>().height(68);
        row.Add<Image>().color({0.9f, 0.8f, 0.6f});
        row.Add<HorizontalLayout>().spacing(10);
        NewObject("picture", &row).Add<Image>();
        for (std::string text : {fmt::format("第{}号村民 Villager", number), std::to_string(number * 7)})
        {
            Text& label = NewObject("label", &row).Add<Text>();
            label.text(text);
            // Takes only the first label of each row, so that names[i] is the name in row i. This
            // relies on the rows being added in order from 0: after the name of row 0 the size is
            // 1, and its number is passed over.
            if (names.size() < size_t(number) + 1)
                names.push_back(&label);
        }
    }
};

} // namespace

// A frame in which nothing happens; one in which the list moves; one in which a text changes. The items are frames.
static void ListFrame(benchmark::State& state, void (*change)(List&, int))
{
    List list;
    int frame = 0;
    for (int i = 0; i < 100; i++) // glyphs are drawn once
        change(list, i), list.runtime->Frame(0.016);
    // The warm-up has already added to these totals, so they are noted or set back just before
    // timing starts.
    int64_t allocations = Allocations::count(), arranged = Layout::arranged();
    Graphics::ResetCounters();
    for (auto _ : state)
    {
        change(list, frame++);
        list.runtime->Frame(0.016);
    }
    // The 1 avoids a division by zero if no frame was run.
    auto perFrame = [&](int64_t count) { return double(count) / double(std::max(1, frame)); };
    state.counters["allocations"] = perFrame(Allocations::count() - allocations);
    state.counters["draw calls"] = perFrame(Graphics::drawCalls());
    state.counters["laid out"] = perFrame(Layout::arranged() - arranged);
}
BENCHMARK_CAPTURE(ListFrame, Still, [](List&, int) {});
BENCHMARK_CAPTURE(ListFrame, Scrolled,
    [](List& list, int frame) {
        list.scroll->position({0, 1 - std::abs(float(frame % 400) / 200 - 1)});
    });
// Changes one of the first ten names in each frame. Frames 0 to 9 write "another", frames 10 to 19
// "one", and so on, so a label never gets the text it already has. That holds at the start too,
// because the 100 frames of warm-up end with "one".
BENCHMARK_CAPTURE(ListFrame, TextChanged,
    [](List& list, int frame) { list.names[size_t(frame) % 10]->text(frame / 10 % 2 ? "one" : "another"); });
