#pragma once

#include "client/kit/theme/SkinnableComponent.h"
#include "engine/ui/Image.h"

// A filled box with a frame. What derives from it says how thick the frame is.
class SkinnablePanelBase : public SkinnableComponent
{
public:
    enum PanelMode : int
    {
        Background,
        Panel
    };
    enum PanelBorder : int
    {
        None,
        Thin,
        Thick
    };

    void Describe(engine::Fields& fields) override;
    void OnSkinComponent(const ThemeData& theme) override;

    virtual PanelBorder BorderType() const = 0;
    virtual engine::Color OnBackgroundColor(const ThemeData& theme) const;
    virtual engine::Sprite OnBackgroundImage(const ThemeData& theme) const;

protected:
    PanelMode panelMode = Panel;
    engine::Ref<engine::Image> border, background; // each may be missing
};
