#pragma once

#include "engine/ui/Element.h"

// Content that hangs on a parent near the left edge: it moves to the right, so that all of it can be seen.
class OrganizerContentController : public engine::Component
{
public:
    engine::Event<float, float> sizeChangedEvent; // width and height

    void OnCreate() override { Listen(Get<engine::Element>()->sizeChanged, &OrganizerContentController::OnSize); }

private:
    void OnSize()
    {
        auto& element = *Get<engine::Element>();
        engine::Vector2 size = element.size();
        if (engine::Element* parent = element.outer(); parent && parent->offset().x < size.x / 2)
            element.offset({size.x / 2 - parent->offset().x, element.offset().y});
        sizeChangedEvent(size.x, size.y);
    }
};
