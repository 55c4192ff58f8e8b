#pragma once

#include "client/core/definitions/ObjectCategory.h"
#include "client/core/definitions/TechNodeDef.h"

namespace Data
{

class TechNodeDefBank;

// One state that an object can be in. Each kind of object adds what holds for all objects in that state
// (sharedParams) and, where objects have values of their own, what a fresh one starts with (instanceParams).
struct ObjectState
{
    std::string name; // full name: object name, "." and state name; the object name alone for the default state
    std::vector<ObjectCategory> categories;
    bool showSteps = false; // the hint book may show how it is made
    std::string showState;  // full name of the state whose name and look stand for this one, often itself
    TechLevel techLevel = TechLevel::stone_age_1;
    std::shared_ptr<const TechNodeDef> techNodeDef; // unlocks the state; may be none
    bool showTech = false;                          // is listed with its technology node

    virtual ~ObjectState() = default;
};

// What a state may be linked to while it is read.
struct IObjectDataDependencies
{
    virtual ~IObjectDataDependencies() = default;
    virtual const TechNodeDefBank* techNodeDefBank() const = 0; // may be none
};

// Links the state to its node, if it names one, and lists it there.
void InitTechNodeDefInObjectState(const TechNodeDefBank& bank, ObjectState& state, std::string_view defId);

} // namespace Data
