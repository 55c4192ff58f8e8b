/*
 * Works out the rectangle of a UI element and from it the object's position. MarkForLayout drops
 * stored wishes on the way up to the first element that no group places, and hands that one to
 * Layout. Arrange goes down again for one axis at a time: it places the inner elements, by a group
 * or by their anchors, and then goes on inside them. `placement` holds what was asked for,
 * `length` the size in force. `placed` is the last position given, by which AdoptMove recognises a
 * move from outside; setters call it before they change the placement.
 */
#include "engine/ui/Element.h"

#include "engine/ui/AspectRatio.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"

namespace engine
{

void Element::Describe(Fields& fields)
{
    fields("rect", placement); // the whole in short; what follows changes parts of it
    fields("anchor", placement.anchors);
    fields("pivot", placement.pivot);
    fields("offset", placement.offset);
    fields("size", placement.size);
    // Single numbers, for animations above all.
    fields("x", placement.offset.x);
    fields("y", placement.offset.y);
    fields("width", placement.size.value.x);
    fields("height", placement.size.value.y);
    fields.Operation("Show", &Element::Show);
    fields.Operation("Hide", &Element::Hide);
}

Element& Element::Of(const Component& component)
{
    Element* element = component.Get<Element>();
    return element ? *element : component.object().Add<Element>();
}

void Element::OnEnable()
{
    lastOuter = outer();
    MarkForLayout();
}

void Element::OnDisable()
{
    Layout::Remove(*this);
    // The outer element is marked instead of this one, since MarkForLayout returns at once for an
    // element that is switched off.
    if (placedByGroup())
        outer()->MarkForLayout();
}

void Element::OnParentChanged()
{
    // outer() already finds the new parent; only `lastOuter` still leads to the group that was
    // left.
    if (lastOuter && lastOuter->group())
        lastOuter->MarkForLayout();
    lastOuter = outer();
    MarkForLayout();
}

// --- The tree

Element* Element::outer() const
{
    SceneObject* parent = object().parent();
    while (parent && !parent->Get<Element>())
        parent = parent->parent();
    return parent ? parent->Get<Element>() : nullptr;
}

LayoutGroup* Element::group() const
{
    for (auto& part : object().components())
        if (auto* found = SceneObject::Cast<LayoutGroup>(part.get()); found && found->activeAndEnabled())
            return found;
    return nullptr;
}

bool Element::ignoresLayout() const
{
    auto* element = Get<LayoutElement>();
    return element && element->enabled() && element->ignoreLayout();
}

bool Element::placedByGroup() const
{
    // Only the direct parent counts, while outer() skips objects without an element. So whenever
    // this is true, outer() is that parent and not null, which the callers rely on.
    SceneObject* parent = object().parent();
    Element* outer = parent ? parent->Get<Element>() : nullptr;
    return outer && outer->group() && !isRoot && !ignoresLayout();
}

// --- What it wishes

static bool HasOpinion(const LayoutWish& wish) { return wish.min >= 0 || wish.preferred >= 0; }

bool Element::keepsOwnSize(Axis axis) const
{
    int i = int(axis);
    // On a stretched axis the size is a difference to the anchors' span and not a length of its
    // own.
    if (placement.size.value[i] == ElementSize::automatic || placement.anchors.min[i] != placement.anchors.max[i])
        return false;
    for (auto& part : object().components())
        if (auto* content = SceneObject::Cast<ILayoutContent>(part.get()))
            if (part->enabled() && content->layoutPriority() > 0 && HasOpinion(content->Measure(axis)))
                return false;
    return true;
}

LayoutWish Element::wish(Axis axis) const
{
    auto& known = wishes[int(axis)];
    if (known)
        return *known;

    LayoutWish result;
    // The three values are decided apart. The highest priority wins and equal ones take the
    // greater value: preferred 50 and 80 at priority 0 give 80, but 30 at priority 1 beats both.
    // Negative values are no opinion and are skipped.
    int priorities[3] = {INT32_MIN, INT32_MIN, INT32_MIN};
    for (size_t i = 0; i < object().components().size(); i++)
    {
        Component& part = *object().components()[i];
        auto* content = SceneObject::Cast<ILayoutContent>(&part);
        if (!content || !part.enabled())
            continue;
        LayoutWish wish = content->Measure(axis);
        int priority = content->layoutPriority(), kind = 0;
        for (float LayoutWish::*value : {&LayoutWish::min, &LayoutWish::preferred, &LayoutWish::flexible})
        {
            int& best = priorities[kind++];
            if (wish.*value < 0 || priority < best)
                continue;
            result.*value = priority > best ? wish.*value : std::max(result.*value, wish.*value);
            best = priority;
        }
    }
    if (keepsOwnSize(axis))
    {
        result.min = result.preferred = placement.size.value[int(axis)];
        // Content of priority 0 or less can't make an element with a fixed size stretch; a higher
        // priority can.
        if (priorities[2] <= 0)
            result.flexible = 0;
    }
    // The minimum is settled first because the preferred length is raised to it: minimum 40 and
    // preferred 30 give 40 for both.
    result.min = std::max(result.min, 0.0f);
    result.preferred = std::max(result.preferred, result.min);
    result.flexible = std::max(result.flexible, 0.0f);
    known = result;
    return result;
}

void Element::MarkForLayout()
{
    if (!activeAndEnabled())
        return; // it asks again when it is switched on
    if (Layout::Postpone(*this))
        return;
    Element* element = this;
    while (true)
    {
        // A group's wish may rest on those of its children, so each one on the way up is
        // forgotten.
        element->wishes = {};
        element->marked = true;
        if (!element->placedByGroup())
            break;
        element = element->outer();
    }
    Layout::Add(*element);
}

// Mostly an animation that moves it. Only with another size does anything in it have to be laid out.
void Element::OnFieldsChanged()
{
    wishes = {};
    // In a group the neighbours may have to move as well. Otherwise the element is added without
    // being marked, and Arrange passes over its inside unless Place finds a new length.
    if (placedByGroup() || !activeAndEnabled())
        MarkForLayout();
    else if (!Layout::Postpone(*this))
        Layout::Add(*this);
}

// --- Placement by anchors

float Element::AnchorsLength(int axis) const
{
    Element* parent = outer();
    return parent ? (placement.anchors.max[axis] - placement.anchors.min[axis]) * parent->length[axis] : 0;
}

float Element::AnchorsStart(int axis) const
{
    Element* parent = outer();
    if (!parent)
        return 0;
    // The pivot picks the point between the anchors: for anchors 0 and 1, pivot 0.5 and a parent
    // of 400 it lies at 200.
    return glm::mix(placement.anchors.min[axis], placement.anchors.max[axis], placement.pivot[axis]) *
           parent->length[axis];
}

// Whoever sets the object's position moves the element: the offset follows.
void Element::AdoptMove() const
{
    Vector2 position = object().position();
    if (position == placed || isRoot || placedByGroup())
        return;
    Element* parent = outer();
    Vector2 edge = parent ? parent->rectangle().min : Vector2(0);
    // The reverse of Place, in which the pivot's share of the length cancels out. An axis that
    // wasn't moved keeps its offset, which may be newer than the position.
    for (int axis = 0; axis < 2; axis++)
        if (position[axis] != placed[axis])
            placement.offset[axis] = position[axis] - edge[axis] - AnchorsStart(axis) - shifted[axis];
    placed = position;
}

float Element::OwnLength(Axis axis) const
{
    int i = int(axis);
    if (auto* aspect = Get<AspectRatio>(); aspect && aspect->enabled())
        if (Element* parent = outer(); parent && aspect->FollowsParent())
            return aspect->SizeIn(parent->length)[i];

    float size = placement.size.value[i];
    // A span of 200 and a size of -40 give 160; a size of -250 gives 0 and not a negative length.
    if (size != ElementSize::automatic)
        return std::max(0.0f, AnchorsLength(i) + size);
    return placement.anchors.min[i] != placement.anchors.max[i] ? AnchorsLength(i) : wish(axis).preferred;
}

void Element::PlaceByAnchors(Axis axis)
{
    if (isRoot)
        return;
    AdoptMove();
    float length = OwnLength(axis);
    // Place wants the lower or left edge, so the pivot's share is taken off: 200 + 10 - 0.5 * 100
    // = 160.
    Place(axis, AnchorsStart(int(axis)) + placement.offset[int(axis)] - placement.pivot[int(axis)] * length, length);

    // A width that follows from the parent's height is only certain now.
    if (axis == Axis::Vertical && Get<AspectRatio>() && OwnLength(Axis::Horizontal) != this->length.x)
        MarkForLayout();
}

void Element::Place(Axis axis, float start, float newLength)
{
    int i = int(axis);
    if (length[i] != newLength)
    {
        length[i] = newLength;
        resized = true;
        // What waits in here for its turn has missed the horizontal one.
        if (!std::exchange(marked, true) && axis == Axis::Vertical)
            Arrange(Axis::Horizontal);
        // Texts in it may now break into other lines.
        if (axis == Axis::Horizontal)
            for (Element* element = this; element; element = element->placedByGroup() ? element->outer() : nullptr)
                element->wishes[int(Axis::Vertical)].reset();
    }
    Element* parent = outer();
    Vector3 position = object().position();
    // Both get the same number, or AdoptMove would take the layout's own work for a move from
    // outside.
    position[i] = placed[i] =
        (parent ? parent->rectangle().min[i] : 0) + start + placement.pivot[i] * newLength + shifted[i];
    object().position(position);
}

void Element::PlaceAsRoot(Vector2 size)
{
    // Set even when the size stays, because placement by anchors and by groups both leave a root
    // alone.
    isRoot = true;
    if (length == size)
        return;
    length = size;
    resized = true;
    MarkForLayout();
}

void Element::Arrange(Axis axis)
{
    if (!marked)
        return;
    if (LayoutGroup* arranger = group())
        arranger->Arrange(axis);
    // This also reaches those that a group leaves out because they ignore the layout.
    ForEachInner(
        [&](Element& element)
        {
            if (!element.placedByGroup())
                element.PlaceByAnchors(axis);
        });
    // A second pass, so that everything directly inside has its length before anything deeper
    // counts on it.
    ForEachInner([&](Element& element) { element.Arrange(axis); });
}

// --- Properties

Vector2 Element::offset() const
{
    AdoptMove();
    return placement.offset;
}

// The element moves at once, and nothing in it has to be laid out again.
void Element::offset(Vector2 value)
{
    AdoptMove();
    Vector2 change = value - placement.offset;
    if (change == Vector2(0))
        return;
    placement.offset = value;
    // The value is stored all the same and counts once the anchors decide again.
    if (isRoot || placedByGroup())
        return;
    object().position(object().position() + Vector3(change, 0));
    placed = object().position();
}

void Element::shift(Vector2 value)
{
    AdoptMove();
    // Only the difference to the earlier shift is added: asking for -3 twice lowers it by 3, and
    // zero brings it back. AdoptMove subtracts `shifted`, so the offset stays untouched.
    object().position(object().position() + Vector3(value - shifted, 0));
    placed = object().position();
    shifted = value;
}

void Element::Stretch(Margins margins)
{
    AdoptMove();
    placement.anchors = {{0, 0}, {1, 1}};
    // Right and top margins count inwards, hence the minus: 10 on either side gives a size of -20,
    // in a parent of 400 a length of 380.
    offsets({margins.left, margins.bottom}, {-margins.right, -margins.top});
    MarkForLayout();
}

void Element::size(Vector2 value)
{
    size(value, Axis::Horizontal);
    size(value, Axis::Vertical);
}

// The new length is known at once, so that whoever sets it may go on calculating with it.
void Element::size(Vector2 value, Axis axis)
{
    int i = int(axis);
    float added = value[i] - AnchorsLength(i);
    // Both are compared, since the length may lag behind the placement until the layout runs.
    if (placement.size.value[i] == added && length[i] == value[i])
        return;
    AdoptMove();
    placement.size.value[i] = added;
    length[i] = value[i];
    resized = true;
    MarkForLayout();
}

Vector2 Element::offsetMin() const
{
    // Taken from the length in force, as the stored size may be automatic. A length of 100 with
    // pivot 0.5, offset 10 and both anchors in one point reaches from -40 to 60.
    Vector2 added;
    for (int axis = 0; axis < 2; axis++)
        added[axis] = length[axis] - AnchorsLength(axis);
    return offset() - placement.pivot * added;
}

Vector2 Element::offsetMax() const
{
    Vector2 added;
    for (int axis = 0; axis < 2; axis++)
        added[axis] = length[axis] - AnchorsLength(axis);
    return offset() + (Vector2(1) - placement.pivot) * added;
}

void Element::offsets(Vector2 min, Vector2 max)
{
    // The adopted offset is overwritten below, but `placed` catches up with the object, so a later
    // AdoptMove doesn't replace the new offset by the old move.
    AdoptMove();
    placement.size.value = max - min;
    placement.offset = min + placement.pivot * (max - min);
    for (int axis = 0; axis < 2; axis++)
        length[axis] = std::max(0.0f, AnchorsLength(axis) + placement.size.value[axis]);
    resized = true;
    MarkForLayout();
}

} // namespace engine
