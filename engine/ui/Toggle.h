#pragma once

#include "engine/ui/Control.h"

namespace engine
{

class ToggleGroup;

// On or off. In a group only one is on.
//     <Toggle on="true" mark="check" changed="../music SwitchOn"/>
class Toggle : public Control, public virtual IPointerClick, public virtual ISubmit
{
public:
    void Describe(Fields& fields) override;

    bool isOn() const { return on; }
    void isOn(bool value, Notify notify = Notify::Yes);
    AuthoredEvent<bool> changed;
    AuthoredEvent<> switchedOn; // for pages and tabs, which templates can bind without a value

    ToggleGroup* group() const { return ownGroup.get(); }
    void group(ToggleGroup* value);

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;
    void OnPointerClick(const Pointer& pointer) override;
    void OnSubmit() override;

private:
    friend class ToggleGroup;
    void Show();

    bool on = false;
    Ref<ToggleGroup> ownGroup;
    Ref<SceneObject> mark, offMark; // shown while it is on, and while it is off
    Ref<SceneObject> page;          // of a tab: the same as mark
};

} // namespace engine
