#pragma once

#include "client/hud/models/BlessingViewModel.h"
#include "client/hud/status/BlessingIconConfiguration.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/kit/widgets/ButtonWithSoulPointCost.h"
#include "engine/content/Templates.h"

// A blessing or trait in a list: what it does, how long it still lasts, and the button that asks the server for it.
class BlessingOptionViewController : public engine::Component
{
public:
    void Show(const BlessingViewModel::BlessingAggregate& entry);
    int definitionId() const { return shown.option->def->id; }
    void OnPlayerEatsNewFood(uint32_t nameId);

    // What the button says, if there is one.
    struct ButtonLook
    {
        bool shown = true, cost = true;
        std::string_view label;
        bool operator==(const ButtonLook&) const = default;
    };
    static ButtonLook LookOfButton(const BlessingViewModel::BlessingAggregate& entry);

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void OnWatchAdClicked();
    void RefreshButton();
    void RefreshTimer();
    void ShowTime(const std::string& text, bool running);
    void SetupFoodPreviews();

    engine::Ref<engine::Image> iconImage, timeImage;
    engine::Ref<engine::Text> title, description, timeText;
    engine::Ref<ButtonWithSoulPointCost> acceptButton;
    engine::Ref<engine::Button> watchAdButton;
    engine::Asset<BlessingIconConfiguration> iconConfig;
    engine::Ref<engine::SceneObject> foodBlessingSection, foodPreviewListRoot, foodPreviewTemplate;

    BlessingViewModel::BlessingAggregate shown;
    engine::Tweens::Id timer = 0;
};
