/*
 * Finds the topmost object under a point by going against the drawing order: canvases from the
 * front, children from the last, and an object's own graphics after its children. The first
 * graphic that catches the point wins, while groups and masks can close a whole branch.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Masks.h"
#include "engine/ui/Ui.h"

namespace engine
{

// Whether the object lets the pointer through to what is in it.
static bool IsOpen(const SceneObject& object, Vector2 pixels)
{
    for (auto& part : object.components())
    {
        if (!part->activeAndEnabled())
            continue;
        // An invisible group closes its branch too, even if it blocks the pointer.
        if (auto* group = SceneObject::Cast<CanvasGroup>(part.get());
            group && (!group->blocksPointer || group->alpha <= 0))
            return false;
        // For both kinds of mask the element's rectangle decides, not the shape of a picture.
        if (SceneObject::Cast<RectangleMask>(part.get()) || SceneObject::Cast<PictureMask>(part.get()))
            if (auto* element = object.Get<Element>())
                if (!element->rectangle().Contains(Canvas::ScreenToLocal(*element, pixels)))
                    return false;
    }
    return true;
}

// What is drawn last lies on top.
static SceneObject* FindIn(const SceneObject& object, Vector2 pixels)
{
    if (!object.activeInTree() || !IsOpen(object, pixels))
        return nullptr;
    for (size_t i = object.children().size(); i-- > 0;)
    {
        const SceneObject& child = *object.children()[i];
        // A canvas inside another has its own place in the order, and ElementAt searches it there.
        if (auto* inner = child.Get<Canvas>(); inner && inner->activeAndEnabled())
            continue;
        if (SceneObject* found = FindIn(child, pixels))
            return found;
    }
    for (auto& part : object.components())
        if (auto* graphic = SceneObject::Cast<Graphic>(part.get()))
            if (part->activeAndEnabled() && graphic->Catches(Canvas::ScreenToLocal(graphic->element(), pixels)))
                return const_cast<SceneObject*>(&object);
    return nullptr;
}

static bool IsOpenAbove(const Canvas& canvas, Vector2 pixels)
{
    // The search in an inner canvas starts at its own object, so the groups and masks above it
    // have to be asked here. A root canvas skips this.
    for (const SceneObject* above = canvas.object().parent(); above && &canvas != &canvas.root();
         above = above->parent())
        if (!IsOpen(*above, pixels))
            return false;
    return true;
}

SceneObject* Ui::ElementAt(Vector2 pixels) const
{
    const auto& canvases = Canvas::FromBack();
    for (size_t i = canvases.size(); i-- > 0;)
        if (IsOpenAbove(*canvases[i], pixels))
            if (SceneObject* found = FindIn(canvases[i]->object(), pixels))
                return found;
    return nullptr;
}

} // namespace engine
