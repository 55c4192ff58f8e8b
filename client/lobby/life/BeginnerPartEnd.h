#pragma once

#include "client/lobby/life/ContinueToNextPartPopupController.h"
#include "client/lobby/life/InGameSimpleDeathController.h"

// What follows a part of the tutorial while its world is still there: its reward, then the way on.
class BeginnerPartEnd : public engine::Component
{
public:
    using StartPart = std::function<void(const std::string& part)>;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    engine::Routine Reward(std::string part, StartPart startNext, std::function<void()> toLobby);
    static std::optional<BeginnerPart> After(const std::string& part);

    engine::Ref<InGameSimpleDeathController> reward; // templates
    engine::Ref<ContinueToNextPartPopupController> question;
};
