#pragma once

#include "client/interaction/selection/INameOfThing.h"
#include "engine/event/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Text.h"

// The name over a thing of the world. It stands for the thing: what the pointer does to it, it does to that.
class HelperLabelController : public engine::Component,
                              public virtual INameOfThing,
                              public virtual engine::IPointerClick
{
public:
    SelectionTarget target;
    engine::Event<const SelectionTarget&, engine::Vector2> clicked;

    void Describe(engine::Fields& fields) override { fields(NAMED(text, background)); }
    void Show(const std::string& name, engine::Color color)
    {
        text->text(name);
        background->color(color);
    }
    const SelectionTarget& thing() const override { return target; }
    void OnPointerClick(const engine::Pointer& pointer) override { clicked(target, pointer.position); }

private:
    engine::Ref<engine::Text> text;
    engine::Ref<engine::Image> background;
};
