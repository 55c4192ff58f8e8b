/*
 * Holds size wishes for both axes and hands them to the layout through Measure. Setters go through
 * Set, which asks for a new layout only if the value differs; enabling, disabling and changed
 * fields ask for it regardless.
 */
#pragma once

#include "engine/ui/Element.h"

namespace engine
{

// Tells the layout group of the parent what this element wants, over what its contents say. Below zero: no opinion.
//     <LayoutElement flexibleWidth="1" minHeight="48"/>
class LayoutElement : public Component, public virtual ILayoutContent
{
public:
    void Describe(Fields& fields) override;

    bool ignoreLayout() const { return ignores; } // the group leaves it alone; anchors place it
    void ignoreLayout(bool value) { Set(ignores, value); }
    float minWidth() const { return wishes[0].min; }
    float minHeight() const { return wishes[1].min; }
    float preferredWidth() const { return wishes[0].preferred; }
    float preferredHeight() const { return wishes[1].preferred; }
    float flexibleWidth() const { return wishes[0].flexible; }
    float flexibleHeight() const { return wishes[1].flexible; }
    void minWidth(float value) { Set(wishes[0].min, value); }
    void minHeight(float value) { Set(wishes[1].min, value); }
    void preferredWidth(float value) { Set(wishes[0].preferred, value); }
    void preferredHeight(float value) { Set(wishes[1].preferred, value); }
    void flexibleWidth(float value) { Set(wishes[0].flexible, value); }
    void flexibleHeight(float value) { Set(wishes[1].flexible, value); }

    // Wishes nobody has set stay at -1, so that contents of lower priority can still answer for
    // them.
    LayoutWish Measure(Axis axis) override { return wishes[size_t(axis)]; }
    int layoutPriority() const override { return priority; }

    void OnCreate() override;
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }
    void OnFieldsChanged() override { Changed(); }

private:
    // Returning early on an equal value lets callers set the same size every frame without causing
    // a layout each time.
    template <typename Value>
    void Set(Value& place, Value value)
    {
        if (place == value)
            return;
        place = value;
        Changed();
    }
    void Changed();

    std::array<LayoutWish, 2> wishes;
    // One above the default of ILayoutContent, so these wishes win over contents that keep that
    // default.
    int priority = 1;
    bool ignores = false;
};

} // namespace engine
