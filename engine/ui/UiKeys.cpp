#include "engine/base/Guarded.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Control.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"

namespace engine
{

bool Ui::KeysMoveSelection() const { return keysMoveSelection || CanvasGroup::Window(); }

void Ui::OnKey(const KeyEvent& event)
{
    bool used = false;
    if (auto* target = selection ? selection->Get<IKeyTarget>() : nullptr)
        Guarded(selection->name, [&] { used = target->OnKey(event); });
    if (used || !KeysMoveSelection())
        return;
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

static std::vector<Control*> Usable()
{
    std::vector<Control*> controls;
    const CanvasGroup* window = CanvasGroup::Window();
    auto isBehind = [&](const Control& control)
    { return window && &control.object() != &window->object() && !control.object().IsBelow(window->object()); };
    for (Canvas* canvas : Canvas::FromBack())
        if (&canvas->root() == canvas)
            canvas->object().ForEach<Control>(Inactive::Leave,
                [&](Control& control)
                {
                    if (control.CanBeUsed() && !isBehind(control) && !SceneObject::Cast<Scrollbar>(&control))
                        controls.push_back(&control);
                });
    return controls;
}

static Vector2 Center(const Control& control)
{
    Element& element = Element::Of(control);
    return Canvas::LocalToScreen(element, element.rectangle().center());
}

static void Reveal(const Control& control)
{
    if (auto* scroll = control.object().GetInParents<ScrollView>())
        scroll->Reveal(Element::Of(control), 8);
}

// Two steps forward count as much as one aside.
void Ui::MoveSelection(MoveDirection direction)
{
    if (auto* mover = selection->Get<IMoveKeys>())
    {
        bool used = false;
        Guarded(selection->name, [&] { used = mover->OnMove(direction); });
        if (used || !selection)
            return;
    }
    auto* from = selection->Get<Control>();
    if (!from)
        return;
    static constexpr Vector2 ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    Vector2 way = ways[size_t(direction)], start = Center(*from);
    Control* best = nullptr;
    float shortest = std::numeric_limits<float>::max();
    for (Control* control : Usable())
    {
        Vector2 apart = Center(*control) - start;
        float forward = glm::dot(apart, way), aside = std::abs(apart.x * way.y - apart.y * way.x);
        if (control == from || forward < 1 || forward + 2 * aside >= shortest || aside > 3 * forward)
            continue;
        shortest = forward + 2 * aside;
        best = control;
    }
    if (!best)
        return;
    byKeys = true;
    Select(&best->object());
    Reveal(*best);
}

void Ui::SelectNext(int step)
{
    auto controls = Usable();
    if (controls.empty())
        return;
    int count = int(controls.size());
    auto place = std::find_if(
        controls.begin(), controls.end(), [&](Control* control) { return selection == &control->object(); });
    int next = place == controls.end() ? 0 : (int(place - controls.begin()) + step + count) % count;
    byKeys = true;
    Select(&controls[size_t(next)]->object());
    Reveal(*controls[size_t(next)]);
}

} // namespace engine
