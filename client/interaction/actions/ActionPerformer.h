#pragma once

#include "client/interaction/actions/ActionContext.h"

class HumanoidController;
struct IClientCmdHandler;

// Turns a chosen action into commands to the server: first the way there, where one is needed, then the deed.
//     ActionPerformer performer(session.commands);
//     performer.Perform(offers.DefaultAction());
class ActionPerformer
{
public:
    explicit ActionPerformer(IClientCmdHandler& commands) : commands(commands) {}

    // What the own character says while it gives somebody or something a name.
    std::function<void(HumanoidController& speaker, const std::string& text)> say = [](auto&, auto&) {};

    // Whether the target is done with, so that it needn't be selected any longer.
    enum class Selection
    {
        Keep,
        Clear
    };
    Selection Perform(const ActionContext& action);

private:
    void PerformDefined(const Data::Actions::IAction& action, ISelectableObject& target);

    // --- Getting there
    void Approach(ISelectableObject& target); // a neighbouring tile will do, also across a corner
    void StandBeside(const IObject& object);

    // --- What the hands do
    void Drop(ISelectableObject& at, IObject* held);
    void Deposit(IObject& into, IObject* held);
    void Withdraw(IObject& thing, IObject& from);
    void WithdrawFirst(IObject& from);
    void Eat(IObject& eater, IObject* food);

    // --- Names
    void NameSelf(const ActionContext& action);
    void NameObject(const ActionContext& action);

    IClientCmdHandler& commands;
};
