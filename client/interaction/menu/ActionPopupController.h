#pragma once

#include "client/interaction/InputAction.h"
#include "client/interaction/actions/ActionContext.h"
#include "client/interaction/menu/ActionItemViewController.h"

// The list that opens at a slot of the radial menu when it holds several actions. An entry is chosen by a click or by
// its number.
class ActionPopupController : public engine::Component
{
public:
    using Chosen = std::function<void(const ActionContext&)>;

    void Describe(engine::Fields& fields) override;

    void Show(const std::vector<ActionContext>& actions, Chosen callback);
    void ActivateAction(Interaction::InputAction input); // CraftingAlternative1 to 9
    void Hide() { object().active(false); }

private:
    void FitToScreen();

    engine::Ref<engine::Element> contents; // of the rows
    engine::Ref<ActionItemViewController> itemTemplate;
    std::vector<engine::Ref<ActionItemViewController>> items; // kept for the next time
    size_t itemCount = 0;
};
