/*
 * Holds an on or off state, shows it by activating objects and keeps a group to one toggle that is
 * on. Clicks and submits both go through OnSubmit to isOn, which tells the listeners.
 */
#include "engine/ui/Toggle.h"

#include "engine/ui/ToggleGroup.h"

namespace engine
{

void Toggle::Describe(Fields& fields)
{
    Control::Describe(fields);
    fields(NAMED(on));
    fields.Optional("group", ownGroup);
    fields.Optional(NAMED(mark, offMark, page));
    fields(NAMED(changed, switchedOn));
}

void Toggle::Show()
{
    if (mark)
        mark->active(on);
    if (page)
        page->active(on);
    if (offMark)
        offMark->active(!on);
}

void Toggle::isOn(bool value, Notify notify)
{
    if (on == value)
        return;
    on = value;
    Show();
    if (on && ownGroup)
    {
        // A copy, because listeners of the others may enable or disable toggles and so change the
        // list. The others go off before this one reports that it is on.
        auto others = ownGroup->members;
        for (Toggle* other : others)
            if (other != this)
                other->isOn(false, notify);
    }
    if (notify == Notify::No)
        return;
    changed(on);
    if (on)
        switchedOn();
}

void Toggle::group(ToggleGroup* value)
{
    // Leaving first keeps a toggle from being listed twice when OnEnable passes the group it
    // already has.
    if (ownGroup)
        std::erase(ownGroup->members, this);
    ownGroup = value;
    if (value && activeAndEnabled())
        value->members.push_back(this);
}

void Toggle::OnEnable()
{
    Control::OnEnable();
    group(ownGroup.get());
    Show();
}

void Toggle::OnDisable()
{
    if (ownGroup)
        std::erase(ownGroup->members, this);
    Control::OnDisable();
}

void Toggle::OnFieldsChanged()
{
    Control::OnFieldsChanged();
    Show();
}

void Toggle::OnPointerClick(const Pointer& pointer)
{
    if (pointer.button == PointerButton::Left)
        OnSubmit();
}

void Toggle::OnSubmit()
{
    // In a group without allowNone the toggle that is on can't be switched off by hand, only by
    // choosing another.
    bool last = on && ownGroup && !ownGroup->allowNone;
    if (CanBeUsed() && !last)
        isOn(!on);
}

Toggle* ToggleGroup::current() const
{
    for (Toggle* toggle : members)
        if (toggle->isOn())
            return toggle;
    return nullptr;
}

} // namespace engine
