#pragma once

#include "client/contracts/IKnowledge.h"
#include "client/core/actions/ActionManager.h"
#include "client/puppet/DeprecatedObjectController.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

// Tells what can be heated and worked with, by the names of what the hands hold and of the target:
//     torch.lit nothing campfire
class HandsShow : public engine::Component, public virtual IKnowledge
{
public:
    void Describe(engine::Fields& fields) override;
    void Submit(); // what stands in the field

    bool HasKnowledgeOf(uint32_t) const override { return true; }

private:
    void ReadActions();

    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Text> answer;
    engine::Ref<DeprecatedObjectController> hand; // the view of what the main hand holds
    std::unique_ptr<Game::ActionManager> actions; // from the first question on
};
