#pragma once

#include "client/wings/pointers/InputController.h"
#include "engine/ui/Element.h"
#include "engine/ui/Text.h"

// Shows what an InputController tells, and tells it of the mouse.
class PointerShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(pointers, mark, text)); }
    void OnCreate() override;

private:
    using Vector2 = engine::Vector2;
    void OnPointer(const engine::PointerEvent& event);
    void Tell(const std::string& what, Vector2 place);

    engine::Ref<InputController> pointers;
    engine::Ref<engine::Element> mark; // lies where the pointer is held
    engine::Ref<engine::Text> text;
    Vector2 mouse{0, 0};
};
