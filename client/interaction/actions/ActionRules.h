#pragma once

#include "client/contracts/IStackableData.h"
#include "client/interaction/actions/ActionModel.h"
#include "client/interaction/actions/Situation.h"

// The rules by which actions are offered; ContextController says when each set is asked.
struct ActionRules
{
    using Kind = Game::PlayerAction;

    const Situation& now;
    ActionModel& model;

    void OfferOnTarget(); // with what the hands hold and the body wears
    void OfferMaking();   // what the catalogue makes of the hands and the target
    void OfferOnGround(); // dropping, and what the catalogue knows to do with the ground
    void OfferDismount();
    void OfferPortals(const IObject& from);

private:
    using Slot = ActionSlot;
    struct PutKinds // the same deed by what is put: something held by a holder, a thing, a fluid
    {
        Kind fromHolder, thing, fluid;
    };
    enum class Continue
    {
        No,
        Yes
    };

    ActionContext& Add(
        Slot slot, Kind kind, SelectionTarget selection, const IObject* preview, std::string description);
    ActionContext& Add(Slot slot, Kind kind, const std::shared_ptr<const Data::Actions::IAction>& action,
        SelectionTarget selection, std::string description);

    Continue OfferOnCharacter(HumanoidController& character);
    bool OfferFeeding(HumanoidController& character, IObject* food, Kind eat, Kind heal);
    void OfferDressing();
    void OfferPicking();
    void OfferMounting();
    void OfferHome();
    Continue OfferStacking(); // No: what is held belongs onto the stack, nowhere else
    bool OfferPutOnStack(IObject* held, const IStackableData& stack, Slot slot, PutKinds kinds);
    void OfferContainer(Data::IContainer& container);
    void OfferContents(Data::IContainer& container);
    Kind WayToTake(IObject& item) const;
    void OfferPutInto(Data::IContainer& container, IObject* held, Slot slot, PutKinds kinds);
    void OfferHarvest(IObject& from);
    void OfferDrop();
    bool CanFetch(uint32_t product) const;
    bool IsInRange(const Data::Actions::IAction& action) const;
};
