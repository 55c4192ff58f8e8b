#include "engine/ui/Layout.h"

#include "engine/base/Guarded.h"
#include "engine/base/Log.h"

namespace engine
{

static std::vector<Element*> waitingElements; // none where one was switched off meanwhile
static std::vector<Element*> lateElements;    // asked while others were laid out: they get another round
static bool updating = false;
static int64_t arrangedElements = 0;

int64_t Layout::arranged() { return arrangedElements; }

void Layout::Add(Element& element)
{
    if (!std::exchange(element.waiting, true))
        waitingElements.push_back(&element);
}

bool Layout::Postpone(Element& element)
{
    if (updating)
        lateElements.push_back(&element);
    return updating;
}

void Layout::Remove(Element& element)
{
    std::replace(lateElements.begin(), lateElements.end(), &element, static_cast<Element*>(nullptr));
    if (std::exchange(element.waiting, false))
        std::replace(waitingElements.begin(), waitingElements.end(), &element, static_cast<Element*>(nullptr));
}

static int DepthOf(const Element& element)
{
    int depth = 0;
    for (const SceneObject* object = element.object().parent(); object; object = object->parent())
        depth++;
    return depth;
}

void Layout::Run()
{
    static constexpr int mostRounds = 10; // listeners and groups may ask for more, but not without end
    static std::vector<std::pair<int, Element*>> round;
    static bool running = false;
    if (std::exchange(running, true))
        return; // asked by a listener: what it has changed gets its own round
    for (int i = 0; !waitingElements.empty(); i++)
    {
        if (i == mostRounds)
        {
            Log::Error(
                "The layout of '{}' never comes to rest", waitingElements[0] ? waitingElements[0]->object().name : "");
            for (Element* element : waitingElements)
                if (element)
                    element->waiting = false;
            waitingElements.clear();
            break;
        }
        // Outer elements first: they often settle the inner ones too.
        round.clear();
        for (Element* element : waitingElements)
            if (element)
            {
                element->waiting = false;
                round.emplace_back(DepthOf(*element), element);
            }
        waitingElements.clear();
        std::stable_sort(round.begin(), round.end(), [](auto& a, auto& b) { return a.first < b.first; });
        for (auto& [depth, element] : round)
            Update(*element);
    }
    running = false;
}

void Layout::Update(Element& element)
{
    if (!element.activeAndEnabled())
        return;
    if (element.placedByGroup()) // the group came into force after the element had asked
    {
        if (element.marked)
            element.MarkForLayout();
        return;
    }
    updating = true;
    Guarded(element.object().name, // groups of the game's own may fail
        [&]
        {
            for (Axis axis : {Axis::Horizontal, Axis::Vertical})
            {
                element.PlaceByAnchors(axis);
                element.Arrange(axis);
            }
        });
    Settle(element);
    updating = false;

    for (Element* late : std::exchange(lateElements, {}))
        if (late)
            late->MarkForLayout();
}

// From now on nothing in here wants arranging; whoever waits for another size hears of it.
void Layout::Settle(Element& element)
{
    if (!std::exchange(element.marked, false))
        return;
    arrangedElements++;
    if (std::exchange(element.resized, false) && element.sizeChanged.count() > 0)
        Guarded(element.object().name, [&] { element.sizeChanged(); });
    element.ForEachInner([](Element& inner) { Settle(inner); });
}

} // namespace engine
