#pragma once

#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/panels/CurrencyVisualConfigurator.h"
#include "client/session/services/IMissionService.h"
#include "engine/content/Templates.h"
#include "engine/ui/GridLayout.h"

// A mission in the list: what it asks for and how far the tribe is, what it brings, and the time that is left.
class MissionViewController : public engine::Component
{
public:
    using Mission = Game::Services::IMissionService::Mission;

    void Init(const Mission& mission, HintBookPreviewButton::Clicked showInHintBook);
    void UpdateGoals();
    const Mission& mission() const { return shown; }

    static int CalculateColumnConstraint(int goals);
    static std::string FormatCount(const Game::MissionSystem::MissionGoal& goal); // "3 / 5"

    void Describe(engine::Fields& fields) override;

private:
    void CreateRewards();
    void UpdateTimeLeft();

    engine::Ref<engine::Text> title, description, timeValue;
    engine::Ref<engine::SceneObject> timeField, rewardsRoot, rewardTemplate;
    engine::Ref<engine::GridLayout> goalRoot;
    engine::Ref<HintBookPreviewButton> goalViewPrefab;
    engine::Asset<CurrencyVisualConfigurator> scoreVisualConfig;

    Mission shown;
    HintBookPreviewButton::Clicked showInHintBook;
    std::vector<engine::Ref<HintBookPreviewButton>> goals;
};
