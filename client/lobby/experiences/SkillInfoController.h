#pragma once

#include "client/lobby/experiences/LevelRow.h"

class LifeExperiencesController;

// A skill, and when opened the things that it makes: those never made are pale.
class SkillInfoController : public LevelRow
{
public:
    void Init(SkillInfo skill, LifeExperiencesController& panel);
    void UpdateInfo(SkillInfo skill); // the things stay as they are
    const SkillInfo& skillInfo() const { return info; }

    void Describe(engine::Fields& fields) override;

private:
    void OnUpgradeClicked() override;
    void OnExpanded() override;

    engine::Ref<engine::SceneObject> itemsRoot, itemTemplate;
    engine::Ref<LifeExperiencesController> panel;
    SkillInfo info;
};
