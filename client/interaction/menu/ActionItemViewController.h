#pragma once

#include "client/interaction/actions/ActionContext.h"
#include "client/interaction/menu/ActionButton.h"

// One entry of the list of actions: its number, its picture and what it does.
class ActionItemViewController : public engine::Component
{
public:
    using Chosen = std::function<void(const ActionContext&)>;

    void Describe(engine::Fields& fields) override;

    void Init(const ActionContext& action, const std::string& shortcut, Chosen callback);
    void Activate() { button->RunAction(); }

private:
    engine::Ref<ActionButton> button;
    engine::Ref<engine::Text> description, number;
    engine::Connection clicked;
};
