#pragma once

#include "client/contracts/IThumbnails.h"
#include "client/kit/theme/SkinnablePanelBase.h"

// A large framed picture of a thing, which can't be clicked.
class HintBookPreview : public SkinnablePanelBase
{
public:
    void Init(uint32_t nameId);

    void Describe(engine::Fields& fields) override;
    PanelBorder BorderType() const override { return Thin; }
    engine::Color OnBackgroundColor(const ThemeData& theme) const override;

private:
    engine::Ref<engine::Image> rawImage;
    bool useCustomBackgroundColor = false;
    engine::Color customBackgroundColor;
    engine::Connection picture;
};
