#pragma once

#include "client/core/definitions/Capabilities.h"

struct IObject;
namespace zell::objdef
{
struct GenericHolderDef;
}

namespace Data
{

struct GenericHolderSharedParameters : ParameterGroups<StowParameters, HoldParameters>
{
    std::vector<std::string> allowed_held_types; // names or categories; empty: holds nothing
    float carry_efficiency = 0;
};

struct GenericHolderState : ObjectState
{
    GenericHolderSharedParameters sharedParams;
};

// Carries one thing that bare hands can't: tongs, a stretcher.
class GenericHolder final : public Holdable<Stowable<DataObjectOf<GenericHolder, GenericHolderState>>>
{
public:
    static constexpr std::string_view kindName = "GenericHolder";
    using Table = zell::objdef::GenericHolderDef;

    bool canHold(const IObject& content) const;
    bool canHold(const DataObject& item) const; // here an entry with a rank admits nothing
};

} // namespace Data
