#pragma once

#include "engine/draw/Sprite.h"
#include "engine/event/Event.h"
#include "engine/scene/Fields.h"

namespace engine
{
class Graphic;
class Image;
} // namespace engine

struct ThemeColors
{
    engine::Color backgroundDefault, panelDefault, borderDefault, borderHighlighted, buttonDefault, buttonPressed,
        textDefault, tooltipBackground, tooltipTextAndBorder;
    void Describe(engine::Fields& fields);
};

// The colours and frames that give all screens one look. The pictures are drawn in greys, for the colours to tint.
// See content/themes.xml.
struct ThemeData
{
    enum ButtonType : int
    {
        ActionButton,
        FlatButton,
        FloatingButton
    };
    enum SeparatorThickness : int
    {
        Thin,
        Thick
    };

    mutable engine::Event<> onChange; // a tool has changed it
    ThemeColors colors;
    engine::Sprite thickFrame, thickFill, thinFrame, thinFill, floatingButtonShape, floatingButtonShadow,
        actionMenuCenter;

    void SkinText(engine::Graphic& text) const;
    static void SetSprite(engine::Image& image, const engine::Sprite& sprite);
    static float GetSeparatorThickness(SeparatorThickness thickness) { return thickness == Thick ? 4 : 2; }

    void Describe(engine::Fields& fields);
};
