#pragma once

#include "client/head/records/TribeRecords.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// After a part of the tutorial: on to the next one, or back to the lobby.
class ContinueToNextPartPopupController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;

    // Without a next part, all are done. The player may press again when the start has failed.
    void Show(const std::optional<BeginnerPart>& next, std::function<void(const std::string&)> start,
        std::function<void()> toLobby);

private:
    engine::Ref<engine::Text> mainText, rewardText;
    engine::Ref<engine::SceneObject> rewardSection;
    engine::Ref<engine::Button> okButton, cancelButton;
};
