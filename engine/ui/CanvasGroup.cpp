#include "engine/ui/CanvasGroup.h"

#include "engine/ui/Control.h"

namespace engine
{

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
}

void CanvasGroup::OnDisable() { OnEnable(); }
void CanvasGroup::OnFieldsChanged() { Refresh(*this); }

} // namespace engine
