#pragma once

#include "client/contracts/SelectionTarget.h"
#include "client/core/legacy/TransitionManager.h"
#include "engine/ui/Text.h"

// Tells in the gallery what a click does by the older rules, which know nothing of actions.
class OlderClick : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Click(const std::string& whoAndThing); // "1 stone", by the id of whom one plays; "1 tile", "1" on nothing

    // Of the own character, on what the pointer has selected.
    static TransitionManager::DefaultAction getDefaultActionDeprecated(const SelectionTarget& selected);

private:
    engine::Ref<engine::Text> answer;
};
