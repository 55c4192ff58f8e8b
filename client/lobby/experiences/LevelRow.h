#pragma once

#include "client/lobby/experiences/SkillGroups.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// A level with the experience in it, what the next one costs, and more to read for whoever opens the row.
class LevelRow : public engine::Component
{
public:
    void ToggleExpansion();
    void CollapseExpansion() { expansionRoot->active(false); }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override { Listen(upgradeButton->clicked, &LevelRow::OnUpgradeClicked); }
    void OnEnable() override { CollapseExpansion(); }

protected:
    void ShowProgress(int level, int experience, std::pair<int, int> range, bool upgradable);
    virtual void OnUpgradeClicked() = 0;
    virtual void OnExpanded() {}

    engine::Ref<engine::Text> titleField, description;

private:
    engine::Ref<engine::SceneObject> expansionRoot;
    engine::Ref<engine::Text> progressText, levelText;
    engine::Ref<engine::Image> progressBar, charging; // the latter glimmers over it while the next level can be had
    engine::Ref<engine::Button> upgradeButton;
};
