#pragma once

#include "client/hud/status/StatusBarController.h"
#include "client/interaction/menu/ActionButton.h"
#include "client/services/IProgressiveCreationService.h"

// Over something that is made step by step: how far it is, and a button to go on with it. It keeps its size against the
// world when the player zooms.
class ProgressiveCreationContextUIController : public engine::Component, public virtual IProgressiveCreationPanel
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void SetupPreview(const std::string& result);
    void SetupSize(const IObject* host, float totalCost) override;
    void UpdateWorldPosition(engine::Vector3 position) override;
    void UpdateProgress(float progress) override;
    void SetExpanded(bool expanded) override;
    void SetInteractable(bool interactable) override;
    void SetEfficiencyPercent(int percent) override;
    void Close() override;

private:
    void ShowEfficiency();

    engine::Ref<StatusBarController> statusBar;
    engine::Ref<ActionButton> createButton;
    engine::Ref<engine::SceneObject> tools; // what grows with the world around it: the button
    engine::Ref<engine::SceneObject> efficiencyIndicator, upArrow, downArrow;
    engine::Ref<engine::Text> efficiencyText;

    engine::Vector3 offset{0, 0, 0}; // over the host's position
    float totalCost = 0, progress = 0, scale = 1;
    float tallness = 1; // what upright screens add to the heights
    int efficiency = 0;
};
