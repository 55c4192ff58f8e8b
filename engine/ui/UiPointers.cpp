/*
 * Turns raw pointer events into hovering, presses, drags, clicks, drops and scrolling. OnPointer
 * finds what is hit, brings the hovering up to date and passes the event to the press of its
 * button. PressDown settles who can get the press and the click, Move may turn it into a drag, and
 * Release ends it. Handlers can remove objects at any step, so targets are kept as Refs and called
 * through Tell.
 */
#include "engine/base/Guarded.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

namespace engine
{

// The element itself or its nearest parent with a component of this kind.
template <typename Handler>
static SceneObject* HandlerOf(SceneObject* object)
{
    // The interface knows nothing of Component, so the cast goes across to it. A handler that is
    // no Component makes it throw.
    Handler* handler = object ? object->GetInParents<Handler>() : nullptr;
    return handler ? &dynamic_cast<Component*>(handler)->object() : nullptr;
}

// Calls all components of this kind on the object, which may go meanwhile.
template <typename Handler, typename Call>
static void Tell(const Ref<SceneObject>& object, Call call)
{
    if (!object)
        return;
    // Collected first, because a handler may change the object's components during the loop. Each
    // part is then checked again right before its call.
    std::vector<Ref<Component>> parts;
    for (auto& part : object->components())
        if (SceneObject::Cast<Handler>(part.get()))
            parts.emplace_back(part.get());
    for (auto& part : parts)
        if (part && part->activeAndEnabled())
            Guarded(part->object().name, [&] { call(*SceneObject::Cast<Handler>(part.get())); });
}

// The nearest one that has such a component and wants this event.
template <typename Handler>
static SceneObject* TakerOf(SceneObject* hit, bool (Handler::*wants)(const Pointer&) const, const Pointer& pointer)
{
    // Unlike HandlerOf, this goes on to the parent when a handler declines, so a text without a
    // link under the pointer leaves the click to its button.
    for (SceneObject* object = hit; object; object = object->parent())
        if (auto* handler = object->Get<Handler>(); handler && (handler->*wants)(pointer))
            return object;
    return nullptr;
}
static SceneObject* ClickTarget(SceneObject* hit, const Pointer& pointer)
{
    return TakerOf(hit, &IPointerClick::WantsClick, pointer);
}

void Ui::OnPointer(const PointerEvent& event)
{
    Tracked& tracked = pointers[event.pointer];
    SceneObject* hit = ElementAt(event.position);
    Pointer pointer;
    pointer.number = event.pointer;
    pointer.button = event.button;
    pointer.position = event.position;
    pointer.delta = event.position - tracked.position;
    pointer.hit = hit;
    tracked.position = event.position;
    Hover(tracked, pointer, hit);

    Press& press = tracked.presses[size_t(event.button)];
    switch (event.action)
    {
        case PointerAction::Moved:
            // One movement concerns every button that is held, not just the one named in the
            // event.
            for (Press& held : tracked.presses)
                if (held.down)
                    Move(held, event.position, hit);
            break;
        case PointerAction::Pressed:
            press.pointer = pointer;
            PressDown(press);
            break;
        case PointerAction::Released:
        case PointerAction::Canceled:
            if (press.down)
            {
                // Brings the drag to the place of release before it ends; this can even begin one.
                Move(press, event.position, hit);
                Release(tracked, press, hit, event.action == PointerAction::Canceled);
            }
            if (event.pointer != PointerEvent::mouse) // the finger is gone
            {
                // Leaves everything that the finger was over. Erasing its entry ends tracked and
                // press, so neither may be used afterwards.
                Hover(tracked, pointer, nullptr);
                pointers.erase(event.pointer);
            }
            break;
        case PointerAction::Scrolled:
            pointer.scroll = event.scroll / Input::notch;
            Tell<IPointerScroll>(
                TakerOf(hit, &IPointerScroll::WantsScroll, pointer), [&](auto& handler) { handler.OnScroll(pointer); });
            break;
    }
}

void Ui::Hover(Tracked& tracked, const Pointer& pointer, SceneObject* hit)
{
    // An object that is gone looks like no hit. If the list still has entries then, the work goes
    // on, so that its living parents hear that the pointer left.
    if ((tracked.hovered.empty() ? nullptr : tracked.hovered.front().get()) == hit && (hit || tracked.hovered.empty()))
        return;
    std::vector<Ref<SceneObject>> now;
    for (SceneObject* object = hit; object; object = object->parent())
        now.emplace_back(object);
    auto before = std::exchange(tracked.hovered, now);
    auto isIn = [](const auto& list, const auto& object)
    { return std::find(list.begin(), list.end(), object) != list.end(); };
    // Parents common to both lists hear nothing: going from one child to its sibling, the first
    // gets an exit and the second an enter.
    for (auto& object : before)
        if (object && !isIn(now, object))
            Tell<IPointerHover>(object, [&](auto& handler) { handler.OnPointerExit(pointer); });
    for (auto& object : now)
        if (object && !isIn(before, object))
            Tell<IPointerHover>(object, [&](auto& handler) { handler.OnPointerEnter(pointer); });
}

void Ui::CountClicks(Press& press)
{
    static constexpr double doubleClick = 0.35;
    static constexpr float sameSpot = 20; // pixels
    const Pointer& pointer = press.pointer;
    const double now = Runtime::Current().timeline.clock.realTime();
    // Remembers the target before it may be dropped below. hadTarget tells a target that has
    // vanished from a press that had none.
    const Click last =
        std::exchange(lastClick, {now, pointer.position, press.clickTarget, press.clickTarget != nullptr});
    const bool soon = now - last.time < doubleClick;
    const bool again = soon && press.clickTarget && last.target == press.clickTarget;
    // Each press is compared with the one before: at 0, 0.2 and 0.5 seconds on one target they
    // count 1, 2 and 3, and another at 1.0 starts again at 1.
    lastClick.count = press.pointer.clicks = again ? last.count + 1 : 1;

    // Who clicks twice to close something doesn't mean what comes to light behind it.
    const bool hasGone = last.hadTarget && !(last.target && last.target->activeInTree());
    if (soon && hasGone && glm::distance(last.position, pointer.position) < sameSpot)
        press.clickTarget = nullptr;
}

void Ui::PressDown(Press& press)
{
    Pointer& pointer = press.pointer;
    press.down = true;
    pointer.dragged = nullptr;
    pointer.dragging = false;
    pointer.pressPosition = pointer.position;
    SceneObject* hit = pointer.hit.get();
    pointer.pressed = HandlerOf<IPointerPress>(hit);
    press.hit = hit;
    press.clickTarget = ClickTarget(hit, pointer);

    // Needs the click target from above, and must come before the handlers are told, as they get
    // the count in the pointer.
    CountClicks(press);

    // Whoever was edited hears of its end before the click does anything.
    byKeys = false;
    // A press where nothing can be selected clears the selection.
    Select(HandlerOf<ISelectable>(hit));
    Tell<IPointerPress>(pointer.pressed, [&](auto& handler) { handler.OnPointerDown(pointer); });
}

void Ui::Move(Press& press, Vector2 position, SceneObject* hit)
{
    Pointer& pointer = press.pointer;
    // The position stays at the press until a drag begins, so the first delta holds the whole way
    // since then and nothing is lost to the slack.
    pointer.delta = position - pointer.position;
    pointer.hit = hit;
    if (pointer.delta == Vector2(0))
        return;
    if (!pointer.dragging)
    {
        // A finger is never quite still.
        glm::ivec2 screen = Screen::size();
        // On a screen of 1920 by 1080 the mouse has to go 1080 / 120 = 9 pixels and a finger 1080
        // / 50 = 21.6.
        float slack = float(std::min(screen.x, screen.y)) / (pointer.number == PointerEvent::mouse ? 120 : 50);
        if (glm::distance(position, pointer.pressPosition) < slack)
            return;
        Pointer begun = pointer;
        begun.position = position;
        // Searched from what was hit at the press, not from what is there now. If nobody wants the
        // drag, the next movement asks again.
        pointer.dragged = TakerOf(press.hit.get(), &IPointerDrag::WantsDrag, begun);
        if (!pointer.dragged)
            return;
        pointer.dragging = true;
        // A drag takes the click away, unless the dragged object is the click target itself.
        if (press.clickTarget != pointer.dragged.get())
            press.clickTarget = nullptr;
        Tell<IPointerDrag>(pointer.dragged, [&](auto& handler) { handler.OnBeginDrag(pointer); });
    }
    pointer.position = position;
    Tell<IPointerDrag>(pointer.dragged, [&](auto& handler) { handler.OnDrag(pointer); });
}

void Ui::Release(Tracked& tracked, Press& press, SceneObject* hit, bool canceled)
{
    press.down = false;
    Pointer pointer = press.pointer; // handlers may start something new with this button
    pointer.position = tracked.position;
    pointer.hit = hit;
    Ref<SceneObject> target = press.clickTarget;

    Tell<IPointerPress>(pointer.pressed, [&](auto& handler) { handler.OnPointerUp(pointer); });
    // A click needs the release to lead to the same taker as the press; sliding off and coming
    // back still counts.
    if (!canceled && target && ClickTarget(hit, pointer) == target.get())
        Tell<IPointerClick>(target,
            [&](auto& handler)
            {
                if (handler.WantsClick(pointer))
                    handler.OnPointerClick(pointer);
            });
    // A drop is told before OnEndDrag, so the receiver acts while the drag is not yet ended. When
    // canceled, there is neither click nor drop, but OnPointerUp and OnEndDrag still come.
    if (pointer.dragging && !canceled)
        Tell<IPointerDrop>(HandlerOf<IPointerDrop>(hit), [&](auto& handler) { handler.OnDrop(pointer); });
    if (pointer.dragging)
        Tell<IPointerDrag>(pointer.dragged, [&](auto& handler) { handler.OnEndDrag(pointer); });
}

void Ui::Select(SceneObject* object)
{
    if (selection == object)
        return;
    // Exchanged before anyone is told, so whoever is deselected already sees the new selection and
    // can select something else.
    Ref<SceneObject> before = std::exchange(selection, Ref<SceneObject>(object));
    Tell<ISelectable>(before, [](auto& handler) { handler.OnDeselect(); });
    if (selection == object) // else the one who left has chosen another
        Tell<ISelectable>(selection, [](auto& handler) { handler.OnSelect(); });
}

} // namespace engine
