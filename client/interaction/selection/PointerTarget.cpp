/*
 * Decides in each frame what the pointer means: the thing that an element of the interface stands
 * for, or what is picked from the world. Follow stores a new target, refreshes the highlights and
 * only then fires `changed`, so listeners find both up to date. Highlights are sent as differences
 * from `lit`, the pair of the last round.
 */
#include "client/interaction/selection/PointerTarget.h"

#include "client/interaction/GameInputEventHandler.h"
#include "client/interaction/selection/INameOfThing.h"
#include "client/objects/InstancedObject.h"
#include "engine/ui/Ui.h"

void PointerTarget::OnCreate() { input = Get<GameInputEventHandler>(); }

static SelectionTarget NamedUnderPointer()
{
    const engine::Ui& ui = engine::Ui::Current();
    const engine::SceneObject* element = ui.ElementAt(ui.input.pointerPosition());
    const auto* name = element ? element->GetInParents<INameOfThing>() : nullptr;
    return name ? name->thing() : SelectionTarget();
}

// A moving pointer is followed at once; under a resting one the world moves more slowly.
void PointerTarget::OnFrame()
{
    constexpr double restingInterval = 0.1;
    SelectionContext& selection = input->selection();
    if (!selection.device())
        return;
    engine::Vector2 pointer = selection.pointerPosition();
    if (!input->pointsAtWorld() || pointer.x < 0)
        return Follow(NamedUnderPointer());
    // Picking is costly, so a resting pointer looks again only after 0.1 seconds of unscaled time.
    // LightUp still runs, since the selection can change meanwhile.
    if (pointer == seenPointer && clock().unscaledTime() < nextLook)
        return LightUp();
    seenPointer = pointer;
    nextLook = clock().unscaledTime() + restingInterval;
    Follow(selection.getObjectAtMousePosition());
}

void PointerTarget::OnDisable() { Follow(nullptr); }

void PointerTarget::Follow(const SelectionTarget& value)
{
    bool isNew = !(target == value);
    if (isNew)
        target = value;
    LightUp();
    if (isNew)
        changed(target);
}

void PointerTarget::LightUp()
{
    const SelectionTarget& selected = input->selection().device()->selected();
    std::array<IObject*, 2> wanted{target.object(), selected.object()};
    auto highlight = [](IObject* obj, bool on)
    {
        if (obj)
            obj->highlightModeChanged(*obj, on);
    };
    // Both loops need the old `lit`, so it is overwritten last. With A under the pointer and S
    // selected, moving on to B turns A off and B on, while S hears nothing.
    for (auto& before : lit)
        if (!std::ranges::count(wanted, before.get()))
            highlight(before.get(), false);
    for (IObject* now : wanted)
        if (!std::ranges::count(lit, now))
            highlight(now, true);
    std::ranges::copy(wanted, lit.begin());
}
