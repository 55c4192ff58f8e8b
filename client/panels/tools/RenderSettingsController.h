#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/kit/widgets/SliderUIController.h"
#include "client/kit/widgets/ToggleSettingUIController.h"
#include "client/map/view/RenderSettings.h"

// For developers: switches what is drawn of the world, and tells what a frame takes. `--developer` offers it in the
// settings of a life.
class RenderSettingsController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

    void OnTargetFPSClicked();
    void OnToggleVisibility(); // slides over the upper edge of the screen, and back

private:
    static std::string GetTargetFPSText();

    engine::Ref<ToggleSettingUIController> shadowToggle, lowResToggle, biomeToggle, lowTexToggle, objectsToggle,
        waterToggle, postProcessingToggle;
    engine::Ref<SliderUIController> cameraFollowSpeed;
    engine::Ref<SkinnableButton> targetFPSButton;
    engine::Ref<engine::Text> targetFPS, fps;

    std::optional<RenderSettings> settings;
    float deltaTime = 0, elapsedTime = 0; // seconds; the first one smoothed
    int frames = 0;
    float heightOffset = 0; // where the panel rests
};
