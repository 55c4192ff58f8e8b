/*
 * Turns keys and pad buttons into moves of the selection and submits. The selected object's own
 * key target hears a key first, and only what it leaves unused goes on. Arrows look for the
 * nearest usable element in their direction, while tab walks through them in tree order.
 */
#include "engine/base/Guarded.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"

namespace engine
{

bool Ui::KeysMoveSelection() const { return keysMoveSelection || CanvasGroup::Window(); }

void Ui::OnKey(const KeyEvent& event)
{
    bool used = false;
    // The target gets its keys even when they may not move the selection, so that is checked only
    // afterwards.
    if (auto* target = selection ? selection->Get<IKeyTarget>() : nullptr)
        Guarded(selection->name, [&] { used = target->OnKey(event); });
    if (used || !KeysMoveSelection())
        return;
    // Tab comes before the check for a selection because it can start one; MoveSelection and
    // Submit need one to exist.
    if (event.key.path() == "keyboard/tab")
        return SelectNext(event.shift ? -1 : 1);
    if (!selection)
        return;

    static const std::map<std::string_view, MoveDirection> arrows = {{"keyboard/left", MoveDirection::Left},
        {"keyboard/right", MoveDirection::Right}, {"keyboard/up", MoveDirection::Up},
        {"keyboard/down", MoveDirection::Down}};
    const std::string& key = event.key.path();
    if (auto arrow = arrows.find(key); arrow != arrows.end())
        MoveSelection(arrow->second);
    else if (key == "keyboard/enter" || key == "keyboard/numpadEnter" || key == "keyboard/space")
        Submit();
}

void Ui::PollPad()
{
    if (!KeysMoveSelection())
        return;
    static const std::pair<const char*, MoveDirection> buttons[] = {{"pad/left", MoveDirection::Left},
        {"pad/right", MoveDirection::Right}, {"pad/up", MoveDirection::Up}, {"pad/down", MoveDirection::Down}};
    // With nothing selected, whichever direction is pressed selects the first usable element.
    for (auto& [path, direction] : buttons)
        if (input.FindControl(path)->pressedThisFrame())
            selection ? MoveSelection(direction) : SelectNext(1);
    if (selection && input.FindControl("pad/south")->pressedThisFrame())
        Submit();
}

void Ui::Submit()
{
    if (auto* target = selection->Get<ISubmit>())
        Guarded(selection->name, [&] { target->OnSubmit(); });
}

// The elements that keys can reach, in tree order.
static std::vector<Element*> Usable()
{
    std::vector<Element*> usable;
    const CanvasGroup* window = CanvasGroup::Window();
    // While a window is open, only its own object and what is below it can be reached.
    auto isBehind = [&](const SceneObject& object)
    { return window && &object != &window->object() && !object.IsBelow(window->object()); };
    // Only root canvases are walked, since their trees contain the inner ones, whose elements
    // would be listed twice otherwise.
    for (Canvas* canvas : Canvas::FromBack())
        if (&canvas->root() == canvas)
            canvas->object().ForEach<Element>(Inactive::Leave,
                [&](Element& element)
                {
                    auto* taker = element.Get<ISelectable>();
                    if (taker && taker->TakesKeys() && !isBehind(element.object()))
                        usable.push_back(&element);
                });
    return usable;
}

static Vector2 Center(const Element& element) { return Canvas::LocalToScreen(element, element.rectangle().center()); }

static void Reveal(const Element& element)
{
    if (auto* scroll = element.object().GetInParents<ScrollView>())
        scroll->Reveal(element, 8);
}

// Two steps forward count as much as one aside.
void Ui::MoveSelection(MoveDirection direction)
{
    // The selected object may use the step itself, as a slider can. Its handler may also clear the
    // selection, hence the second check.
    if (auto* mover = selection->Get<IMoveKeys>())
    {
        bool used = false;
        Guarded(selection->name, [&] { used = mover->OnMove(direction); });
        if (used || !selection)
            return;
    }
    auto* from = selection->Get<Element>();
    if (!from)
        return;
    // Indexed by the direction, so the rows must stand in the order of the enum.
    static constexpr Vector2 ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    Vector2 way = ways[size_t(direction)], start = Center(*from);
    Element* best = nullptr;
    float shortest = std::numeric_limits<float>::max();
    for (Element* element : Usable())
    {
        Vector2 apart = Center(*element) - start;
        // Going right, an element 30 ahead and 10 aside counts 30 + 2 * 10 = 50 and loses to one
        // straight ahead at 45. One 10 ahead and 40 aside is left out, as 40 is more than 3 * 10.
        // At a tie the earlier in tree order stays.
        float forward = glm::dot(apart, way), aside = std::abs(apart.x * way.y - apart.y * way.x);
        if (element == from || forward < 1 || forward + 2 * aside >= shortest || aside > 3 * forward)
            continue;
        shortest = forward + 2 * aside;
        best = element;
    }
    if (!best)
        return;
    // Set before Select, so that OnSelect already sees that keys did it.
    byKeys = true;
    Select(&best->object());
    Reveal(*best);
}

void Ui::SelectNext(int step)
{
    auto elements = Usable();
    if (elements.empty())
        return;
    int count = int(elements.size());
    auto place = std::find_if(
        elements.begin(), elements.end(), [&](Element* element) { return selection == &element->object(); });
    // Adding the count keeps the remainder from going negative: of 5 elements, a step back from 0
    // gives (0 - 1 + 5) % 5 = 4. A selection that isn't among them leads to the first, whatever
    // the step.
    int next = place == elements.end() ? 0 : (int(place - elements.begin()) + step + count) % count;
    byKeys = true;
    Select(&elements[size_t(next)]->object());
    Reveal(*elements[size_t(next)]);
}

} // namespace engine
