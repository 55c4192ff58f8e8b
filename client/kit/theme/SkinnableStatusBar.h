#pragma once

#include "client/kit/theme/SkinnableComponent.h"
#include "engine/ui/Image.h"

// The frame around a value of the player, such as his health.
class SkinnableStatusBar : public SkinnableComponent
{
public:
    void Describe(engine::Fields& fields) override;
    void OnSkinComponent(const ThemeData& theme) override;

private:
    engine::Ref<engine::Image> background, frame, disabled;
};
