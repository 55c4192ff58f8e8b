/*
 * Moves the content by adding to its offset, measured in the coordinates of the view. A drag sets
 * the offset at once, while the wheel fills wheelWay, which Settle plays out over the next frames
 * together with velocity and the way back from over the end. OnAfterFrame drives this, then
 * compares position and hidden size with the last frame and, if either differs, updates the bars
 * and raises changed. The bars in turn lead back to position().
 */
#include "engine/ui/ScrollView.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine
{

void ScrollView::Describe(Fields& fields)
{
    fields("content", moved);
    fields(NAMED(horizontal, vertical, limit, inertia));
    fields.Optional(NAMED(bar, horizontalBar));
    fields(NAMED(changed));
}

void ScrollView::OnCreate()
{
    Element::Of(*this);
    // Each bar sets its own axis and keeps the other one as it is now.
    if (bar)
        Listen(bar->changed, [this](float place) { position({position().x, place}); });
    if (horizontalBar)
        Listen(horizontalBar->changed, [this](float place) { position({place, position().y}); });
}

void ScrollView::OnDisable()
{
    dragging = false;
    Stop();
}

// --- Where the content lies

Element& ScrollView::view() const
{
    // Without content, or when that has no parent, the element of this object counts as the view.
    Element* outer = moved ? moved->outer() : nullptr;
    return outer ? *outer : Element::Of(*this);
}

// The content's rectangle in the coordinates of the view, from its place and scale. It needs
// content: callers check `moved` first.
Rectangle ScrollView::Content() const
{
    Rectangle area = moved->rectangle();
    Vector2 place = moved->object().position(), scale = moved->object().scale();
    return {place + area.min * scale, place + area.max * scale};
}

// Negative on an axis where the content is smaller than the view, so callers clamp it or compare
// it with a small threshold.
Vector2 ScrollView::Hidden() const { return Content().size() - view().size(); }

Vector2 ScrollView::Excess() const
{
    Rectangle seen = view().rectangle(), area = Content();
    Vector2 way(0);
    for (int axis = 0; axis < 2; axis++)
    {
        float low = seen.min[axis] - area.min[axis], high = seen.max[axis] - area.max[axis];
        bool fits = area.size()[axis] <= seen.size()[axis];
        if (fits) // it hangs at the upper left
            way[axis] = axis == 0 ? low : high;
        else
            way[axis] = std::min(low, 0.0f) + std::max(high, 0.0f);
    }
    return way * Vector2(horizontal, vertical);
}

Vector2 ScrollView::position() const
{
    if (!moved)
        return {0, 1};
    Vector2 hidden = Hidden(), out = view().rectangle().min - Content().min;
    // With 200 hidden and 50 of it below the view this is 0.25. Where nothing is hidden it answers
    // the left and upper end instead of dividing by zero.
    return {hidden.x > 0.01f ? out.x / hidden.x : 0, hidden.y > 0.01f ? out.y / hidden.y : 1};
}

void ScrollView::position(Vector2 value)
{
    if (!moved)
        return;
    Vector2 hidden = glm::max(Vector2(0), Hidden());
    // A higher place moves the content the other way: from 0.25 to 1 with 200 hidden is -150,
    // which brings its top into view.
    MoveContent((position() - value) * hidden * Vector2(horizontal, vertical));
    Stop();
}

void ScrollView::MoveContent(Vector2 way)
{
    if (way != Vector2(0))
        moved->offset(moved->offset() + way);
}

void ScrollView::Reveal(const Element& element, float margin)
{
    Layout::Run();
    if (!moved)
        return;
    // The way over the screen allows the element to lie at any depth within the content.
    Vector2 low = Canvas::ScreenToLocal(view(), Canvas::LocalToScreen(element, element.rectangle().min)) - margin;
    Vector2 high = Canvas::ScreenToLocal(view(), Canvas::LocalToScreen(element, element.rectangle().max)) + margin;
    Rectangle seen = view().rectangle();
    Vector2 way(0);
    for (int axis = 0; axis < 2; axis++)
        if (low[axis] < seen.min[axis])
            way[axis] = seen.min[axis] - low[axis];
        else if (high[axis] > seen.max[axis])
            way[axis] = std::max(seen.max[axis] - high[axis], seen.min[axis] - low[axis]);
    Stop();
    MoveContent(way * Vector2(horizontal, vertical));
}

// --- The pointer

Vector2 ScrollView::PointIn(const Pointer& pointer) const { return Canvas::ScreenToLocal(view(), pointer.position); }

void ScrollView::OnBeginDrag(const Pointer& pointer)
{
    dragging = moved && pointer.button == PointerButton::Left;
    if (!dragging)
        return;
    Stop();
    dragStart = PointIn(pointer);
    // lastPlace starts here too, so that the first speed measured in OnAfterFrame covers the drag
    // alone.
    contentStart = lastPlace = moved->offset();
}

void ScrollView::OnDrag(const Pointer& pointer)
{
    if (!dragging || !moved)
        return;
    Vector2 way = (PointIn(pointer) - dragStart) * Vector2(horizontal, vertical);
    // Counted from the start of the drag and not from the last event, so the pull back below does
    // not add up.
    moved->offset(contentStart + way);
    if (limit == ScrollLimit::None)
        return;
    // Over the end it follows less and less.
    Vector2 excess = Excess(), back = excess;
    // What stays over the end is excess / (1 + 2 * excess / size): pulled 100 over in a view of
    // 200 it shows 50, and it never gets past half the view. With a hard limit all of the excess
    // goes back.
    if (limit == ScrollLimit::Elastic)
        for (int axis = 0; axis < 2; axis++)
            back[axis] -= excess[axis] / (1 + 2 * std::abs(excess[axis]) / std::max(1.0f, view().size()[axis]));
    MoveContent(back);
}

Vector2 ScrollView::WheelWay(const Pointer& pointer) const
{
    static constexpr float notch = 90;
    Vector2 notches = pointer.scroll;
    // A list that only goes sideways also follows an upright wheel: scroll.y of 1 moves the
    // content 90 to the right, towards its start.
    if (horizontal && !vertical && notches.x == 0)
        notches = {-notches.y, 0};
    return -notches * notch * Vector2(horizontal, vertical);
}

void ScrollView::OnScroll(const Pointer& pointer)
{
    wheelWay += WheelWay(pointer);
    // Otherwise an earlier roll would go on beside the wheel.
    velocity = {0, 0};
}

// In a list within a list each takes its own direction, and what fits into its view leaves the drag to the outer one.
bool ScrollView::WantsDrag(const Pointer& pointer) const
{
    // The longer direction of the pointer decides, and a tie counts as upright.
    Vector2 way = glm::abs(pointer.position - pointer.pressPosition), hidden = moved ? Hidden() : Vector2(0);
    return way.x > way.y ? horizontal && hidden.x > 0.5f : vertical && hidden.y > 0.5f;
}

// At its end the outer list goes on.
bool ScrollView::WantsScroll(const Pointer& pointer) const
{
    if (!moved || limit == ScrollLimit::None)
        return moved.get() != nullptr;
    Vector2 way = WheelWay(pointer);
    Rectangle seen = view().rectangle(), area = Content();
    for (int axis = 0; axis < 2; axis++)
        if ((way[axis] > 0 && area.min[axis] < seen.min[axis] - 0.5f) ||
            (way[axis] < 0 && area.max[axis] > seen.max[axis] + 0.5f))
            return true;
    return false;
}

// --- Each frame

void ScrollView::OnAfterFrame()
{
    if (!moved)
        return;
    float seconds = clock().unscaledDelta();
    // A running average, at 60 frames a second with a fifth of the newest speed. Holding still
    // before letting go thus lets the roll die down.
    if (dragging && seconds > 0)
        velocity = glm::mix(velocity, (moved->offset() - lastPlace) / seconds, std::min(1.0f, seconds * 12));
    else if (seconds > 0)
        Settle(seconds);
    lastPlace = moved->offset();

    Vector2 now = position(), hidden = Hidden();
    if (now == lastPosition && hidden == lastHidden)
        return;
    // Stored before the calls below: what they move shows up as a difference in the next frame.
    lastPosition = now;
    lastHidden = hidden;
    UpdateBars();
    changed(now);
}

void ScrollView::Settle(float seconds)
{
    if (wheelWay != Vector2(0))
    {
        // The exponential makes the speed independent of the frame rate: about 26% of the rest in
        // 1/60 second. The last half unit goes at once, or it would never end.
        Vector2 way = glm::length(wheelWay) < 0.5f ? wheelWay : wheelWay * (1 - std::exp(-seconds * 18));
        wheelWay -= way;
        MoveContent(way);
        // The wheel stops hard at the end, even with an elastic limit.
        if (limit != ScrollLimit::None)
            MoveContent(Excess());
    }
    if (velocity != Vector2(0))
    {
        MoveContent(velocity * seconds);
        // Without inertia the speed lasts for this one frame.
        velocity *= inertia ? std::exp(-seconds * 2.2f) : 0.0f;
        if (glm::length(velocity) < 4)
            velocity = {0, 0};
    }
    Vector2 excess = limit == ScrollLimit::None ? Vector2(0) : Excess();
    for (int axis = 0; axis < 2; axis++)
    {
        if (excess[axis] == 0)
            continue;
        // The elastic way back takes about 21% in 1/60 second; a hard limit or a small rest is
        // made up in one step.
        if (limit == ScrollLimit::Elastic && std::abs(excess[axis]) > 0.3f)
        {
            excess[axis] *= 1 - std::exp(-seconds * 14);
            velocity[axis] *= std::exp(-seconds * 20);
        }
        else
            velocity[axis] = 0;
    }
    MoveContent(excess);
}

void ScrollView::UpdateBars()
{
    auto update = [&](Ref<Scrollbar>& bar, int axis)
    {
        if (!bar)
            return;
        bar->size(std::clamp(view().size()[axis] / std::max(1.0f, Content().size()[axis]), 0.0f, 1.0f));
        // With a notification the bar would call position(), whose Stop() ends the roll.
        bar->value(position()[axis], Notify::No);
        bar->object().active(Hidden()[axis] > 0.5f);
    };
    update(bar, 1);
    // Between the two bars, since it can change the width of the view, which the lower bar shows.
    UseRoomOfBar();
    update(horizontalBar, 0);
}

// What is seen gets the same margin on both sides while there is no bar on the right.
void ScrollView::UseRoomOfBar()
{
    Element& seen = view();
    const bool needsBar = Hidden().y > 0.5f;
    // Goes on in two cases: a bar is needed while its room is in use, or none is needed and the
    // room is still free.
    if (!bar || seen.anchors().min.x == seen.anchors().max.x || needsBar != edgeBesideBar.has_value())
        return;
    Layout::Run();
    const Vector2 low = seen.offsetMin(), high = seen.offsetMax();
    if (needsBar)
        return seen.offsets(low, {*std::exchange(edgeBesideBar, {}), high.y});
    // With 10 on the left and 40 on the right this is 30.
    const float room = -high.x - low.x;
    const float growth = Content().size().y * room / std::max(1.0f, seen.size().x); // of pictures as wide as the view
    // Content that would no longer fit after growing stays as it is; else the bar would come and
    // go in turns.
    if (room <= 0 || Hidden().y > -growth)
        return;
    edgeBesideBar = high.x;
    seen.offsets(low, {-low.x, high.y});
}

} // namespace engine
