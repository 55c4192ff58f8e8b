#pragma once

#include "client/core/tools/Utilities.h"
#include "engine/ui/Element.h"

// Hops about at random, without leaving what it lies in.
class Wanderer : public engine::Component
{
public:
    void OnStart() override
    {
        Utilities::Frames::SkipOne([self = engine::Ref(this)] { Hop(self); }); // it has its place by then
    }

private:
    static void Hop(engine::Ref<Wanderer> self)
    {
        if (!self)
            return;
        engine::Element& element = engine::Element::Of(*self);
        const engine::Vector2 room = self->object().parent()->Get<engine::Element>()->rectangle().size() / 2.f - 30.f;
        element.offset(glm::clamp(element.offset() + 40.f * Utilities::Vector::Random2(), -room, room));
        Utilities::Timer::In(0.4, [self] { Hop(self); });
    }
};
