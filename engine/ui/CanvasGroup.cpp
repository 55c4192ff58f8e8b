/*
 * Keeps a list of the open modal groups and answers whether the groups around an object permit its
 * use. Controls store the look that follows from this answer, so a change of `usable` is pushed to
 * those inside by Refresh.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"

namespace engine
{

static std::vector<const CanvasGroup*>& OpenWindows()
{
    static std::vector<const CanvasGroup*> windows;
    return windows;
}
const CanvasGroup* CanvasGroup::Window() { return OpenWindows().empty() ? nullptr : OpenWindows().back(); }

bool CanvasGroup::Allows(const SceneObject& object)
{
    // One active group that forbids use is enough, however far up; groups that are switched off
    // have no say.
    for (const SceneObject* above = &object; above; above = above->parent())
        if (auto* group = above->Get<CanvasGroup>(); group && group->activeAndEnabled() && !group->usable)
            return false;
    return true;
}

static void Refresh(const CanvasGroup& group)
{
    group.object().ForEach<Control>(Inactive::Leave, [](Control& control) { control.Refresh(); });
}

void CanvasGroup::interactable(bool value)
{
    if (std::exchange(usable, value) != value)
        Refresh(*this);
}

void CanvasGroup::OnEnable()
{
    if (!usable)
        Refresh(*this);
    if (!modal)
        return;
    OpenWindows().push_back(this);
    if (Ui::exists()) // whoever had the keys lies behind it now
        Ui::Current().Select(nullptr);
}

void CanvasGroup::OnDisable()
{
    // Removed by value, as windows may close in another order than they opened. For a group that
    // never got in, this does nothing.
    std::erase(OpenWindows(), this);
    if (!usable)
        Refresh(*this);
}
void CanvasGroup::OnFieldsChanged() { Refresh(*this); }

} // namespace engine
