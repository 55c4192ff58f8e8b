#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IHoldableData.h"

struct IObject;
namespace zell::objdef
{
struct GenericHolderDef;
}

namespace Data
{

struct GenericHolderSharedParameters
{
    bool holdable = false;
    zell::objdef::EHoldMode hold_mode{};
    bool containable = false;
    int unit_weight = 0;
    int unit_volume = 0;
    std::vector<std::string> allowed_held_types; // names or categories; empty: holds nothing
    std::vector<std::string> allowed_containers;
    std::vector<std::string> allowed_holding_playables;
    float carry_efficiency = 0;
};

struct GenericHolderState : ObjectState
{
    GenericHolderSharedParameters sharedParams;
};

// Carries one thing that bare hands can't: tongs, a stretcher.
class GenericHolder final : public DataObjectOf<GenericHolder, GenericHolderState>, public virtual IHoldableData
{
public:
    static constexpr std::string_view kindName = "GenericHolder";
    using Table = zell::objdef::GenericHolderDef;

    bool canHold(const IObject& content) const;
    bool canHold(const DataObject& item) const; // here an entry with a rank admits nothing

    bool containable() const override { return shared().containable; }
    int volume() const override { return shared().unit_volume; }
    int weight() const override { return shared().unit_weight; }
    const std::vector<std::string>& allowed_containers() const override { return shared().allowed_containers; }

    bool isHoldable() const override { return shared().holdable; }
    HoldMode getHoldMode() const override { return ObjectData::ConvertHoldMode(shared().hold_mode); }
    const std::vector<std::string>& allowed_holding_playables() const override
    {
        return shared().allowed_holding_playables;
    }
};

using GenericHolderData = ObjectDataOf<GenericHolder>;

} // namespace Data
