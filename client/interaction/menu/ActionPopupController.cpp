#include "client/interaction/menu/ActionPopupController.h"

#include "engine/scene/Runtime.h"

using namespace engine;
using Interaction::InputAction;

void ActionPopupController::Describe(Fields& fields)
{
    fields("contents", contents);
    fields("itemTemplate", itemTemplate);
    fields.Operation("Hide", &ActionPopupController::Hide);
}

void ActionPopupController::Show(const std::vector<ActionContext>& actions, Chosen callback)
{
    itemCount = actions.size();
    while (items.size() < itemCount)
        items.emplace_back(Copy(itemTemplate->object(), contents.get()).Get<ActionItemViewController>());
    for (size_t i = 0; i < items.size(); i++)
    {
        items[i]->object().active(i < itemCount);
        if (i < itemCount)
            items[i]->Init(actions[i], std::to_string(i + 1), callback);
    }
    object().active(true);
}

void ActionPopupController::ActivateAction(InputAction input)
{
    const auto place = size_t(input) - size_t(InputAction::CraftingAlternative1);
    if (input >= InputAction::CraftingAlternative1 && place < itemCount)
        items[place]->Activate();
}
