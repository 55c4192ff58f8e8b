#pragma once

#include "client/panels/blessings/BlessingOptionViewController.h"

// The blessings of the tribe, or the traits of the own character: what is in force, what can be had, and what one can
// pay with.
class BlessingListViewController : public engine::Component
{
public:
    enum class BlessableTarget
    {
        Tribe,
        Player
    };

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    using Option = BlessingViewModel::Option;

    BlessingViewModel::Side& side();
    void Refresh(const Option& option);
    void ShowTribe();
    void ShowTribeTime();

    BlessableTarget target = BlessableTarget::Tribe;
    engine::Ref<engine::Text> tribeDescription, tribeTime, soulPointText,
        karmaText; // those of the tribe may be missing
    engine::Ref<engine::SceneObject> optionRoot, emptyNote;
    engine::Ref<BlessingOptionViewController> optionTemplate;

    BlessingViewModel* model = nullptr;
    std::vector<engine::Ref<BlessingOptionViewController>> rows; // in the order in which they came
};
