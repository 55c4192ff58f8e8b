#pragma once

#include "engine/scene/Component.h"

// Colours the skin and the eyes of a body, all sprites that carry the markers below.
class PlayerRigSpecializer : public engine::Component
{
public:
    static constexpr engine::Color usualSkin{0.953f, 0.749f, 0.584f, 1},
        usualEyes{0.6792453f, 0.4516919f, 0.2338911f, 1};
    engine::Color color = usualSkin;
    engine::Color eyeColor = usualEyes;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void SetColors(engine::Color skin, engine::Color eyes);
    void SetBodyHeat(int heat);
    static engine::Color SkinAt(int heat, engine::Color normal);

private:
    void ColorSkin(engine::Color value);

    int shownHeat = 0;
};

class PlayerSkinController : public engine::Component
{
};
class PlayerEyeController : public engine::Component
{
};
