#pragma once

#include "client/interaction/InputAction.h"
#include "client/interaction/actions/ActionModel.h"
#include "client/interaction/actions/Situation.h"

// Decides what the own character is offered to do with a target. It looks again only when something has changed that
// the rules go by, so it can be asked in each frame. The pointer, the open menu and the labels have one each.
//     if (offers.Update(pointedAt, self, actions)) Show(offers.DefaultAction());
// What it offers holds until the next change; whoever needs an action for longer copies it.
class ContextController
{
public:
    using Input = Interaction::InputAction;

    ContextController();

    // None of them: the rules that need one are skipped.
    void SetServices(const Game::Services::ITribeService* tribe, const Game::Services::IPlayerService* player);

    // Whether the offers have changed. Without actions, those given before stay.
    bool Update(const SelectionTarget& target, HumanoidController* actor,
        const std::shared_ptr<const Game::IActionProvider>& actions = nullptr);
    bool Clear(); // whether anything was offered

    const SelectionTarget& currentTarget() const { return selected; }
    const ActionModel& model() const { return offers; }

    const ActionContext& DefaultAction() const;         // of a plain click
    const ActionContext* GetPickAction() const;         // any of these may be none
    const ActionContext* GetBiomeAction() const;        // works the ground
    const ActionContext* GetModificationAction() const; // changes the target
    bool IsTargetHintable() const;                      // the hint book knows everything but players

    // By the keys of the menu's slots; throws for other keys.
    static ActionSlot InputToIndex(Input input);
    const ActionContext* GetActionForInput(Input input) const { return offers.GetAction(InputToIndex(input)); }
    const ActionModel::Actions& GetActionsForInput(Input input) const { return offers.GetActions(InputToIndex(input)); }
    bool HasMultipleActions(Input input) const { return GetActionsForInput(input).size() > 1; }

    // Tells the pointer once to look again.
    bool forcePointerUpdate() { return std::exchange(pointerIsOld, false); }
    void forcePointerUpdate(bool raise) { pointerIsOld |= raise; }

private:
    // An object and its state when the rules last looked.
    struct Seen
    {
        engine::Lease<IObject> object;
        std::string state;
        bool LookAt(IObject* now); // whether it is another one, or has changed
    };
    static constexpr size_t seenObjects = 15;

    bool UpdateState(const SelectionTarget& target, const HumanoidController& actor);
    void Offer(const SelectionTarget& target, HumanoidController& actor);

    ActionModel offers;
    ActionContext move;
    SelectionTarget selected;
    std::shared_ptr<const Game::IActionProvider> actions;
    const Game::Services::ITribeService* tribe = nullptr;
    const Game::Services::IPlayerService* player = nullptr;
    bool pointerIsOld = false;

    // What the rules saw last time
    std::array<Seen, seenObjects> seen;
    engine::Lease<IObject> actedOn; // the object that the rules act on
    std::optional<TilePosition> seenTile;
    engine::Ref<WorldMap> seenMap;
    bool wasHome = false;
    bool neverLooked = true;
};
