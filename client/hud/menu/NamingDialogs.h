#pragma once

#include "client/interaction/actions/ActionContext.h"
#include "client/kit/dialogs/PopUpController.h"

// Asks the player for names: for the own character and its family, for children, and for places. What won't do is asked
// for again.
class NamingDialogs : public engine::Component
{
public:
    engine::Event<const ActionContext&> named; // the names are in it

    void Ask(const SelectionTarget& target);

private:
    struct Question
    {
        std::string text, placeholder;
        bool ofFamily = false;
    };
    // The name stays empty when the player would rather not.
    engine::Routine AskForName(Question question, std::string& name);
    engine::Routine AskForPerson(SelectionTarget target);
    engine::Routine AskForChild(SelectionTarget target);
    engine::Routine AskForPlace(SelectionTarget target);
    engine::Routine ShowMessage(std::string text);
    static PopUpController& popUp();

    engine::RoutineHandle asking; // one at a time
};
