#pragma once

#include "client/kit/widgets/ChoiceUIController.h"
#include "client/kit/widgets/ToggleSettingUIController.h"
#include "client/map/view/RenderSettings.h"
#include "engine/ui/Dropdown.h"

// The part of the settings that says how the world is drawn. In the lobby there is no viewer: what is chosen there
// counts from the next life on.
class GraphicsSettingsViewController : public engine::Component
{
public:
    void Show(WorldViewer* viewer);
    void ReadSettings();

    static int MapResolutionToIndex(float resolution); // the first when there is no such

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    static constexpr std::array resolutions{1.f, 0.7f, 0.5f, 0.375f};

    engine::Ref<engine::Dropdown> resolutionDropdown;
    engine::Ref<ChoiceUIController> cameraSizeController; // near, medium, far
    engine::Ref<ToggleSettingUIController> fpsController, damageFlashController;
    std::optional<RenderSettings> renderSettings;
};
