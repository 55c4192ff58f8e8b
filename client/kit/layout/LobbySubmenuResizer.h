/*
 * Chooses between two stored pairs of position and height, once at creation and again whenever the
 * screen reports a change.
 */
#pragma once

#include "engine/draw/Screen.h"
#include "engine/ui/Element.h"

// Gives an element another place and height when the screen is turned.
class LobbySubmenuResizer : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(portraitPos, portraitHeight, landscapePos, landscapeHeight));
    }
    void OnCreate() override
    {
        Listen(engine::Screen::changed, &LobbySubmenuResizer::Arrange);
        // Places the element at once, without waiting for the first change.
        Arrange();
    }

private:
    void Arrange()
    {
        bool upright = engine::Screen::upright();
        auto& element = *Get<engine::Element>();
        // Only the vertical offset is replaced; the horizontal one stays as the layout set it.
        element.offset({element.offset().x, upright ? portraitPos : landscapePos});
        element.height(upright ? portraitHeight : landscapeHeight);
    }

    float portraitPos = 0, portraitHeight = 0, landscapePos = 0, landscapeHeight = 0;
};
