#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/wings/views/ControlledObjectController.h"
#include "engine/ui/Text.h"

// What a tame animal can be told to do, and how full it is. There is no server that the commands could go to: they are
// only said.
class PetCommandsUIController : public engine::Component
{
public:
    static constexpr int kStayCmdId = 1, kFollowCmdId = 2, kProtectCmdId = 3;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    ControlledObjectController* Target() const { return target.get(); }
    void Target(ControlledObjectController* animal);

    int CommandCount() const { return int(buttonRoot->children().size()); }
    bool ShowCommandList() const { return commandList->active(); }
    void ShowCommandList(bool shown) { commandList->active(shown); }
    void ToggleCommandList() { ShowCommandList(!ShowCommandList()); }
    void UpdateHungerIndicator(int amount, int capacity);

private:
    void RebuildCommandList();
    void AddButton(const std::string& cmdName, int cmdId, const std::string& speech);
    void InvokeCommand(int id, const std::string& speech);

    engine::Ref<SkinnableButton> button;
    engine::Ref<engine::SceneObject> commandList, buttonRoot;
    engine::Ref<SkinnableButton> commandButton; // template
    engine::Ref<engine::Image> hungerIndicator;
    engine::Ref<engine::Text> said;

    engine::Ref<ControlledObjectController> target;
    std::array<engine::Connection, 3> changes;
};
