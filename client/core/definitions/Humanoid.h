#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IHoldableData.h"

namespace zell::objdef
{
struct HumanoidDef;
}

namespace Data
{

struct HumanoidSharedParameters
{
    bool holdable = false; // a baby is
    zell::objdef::EHoldMode hold_mode{};
    int hairCount = 0;
    std::vector<std::string> allowed_holding_playables;
    bool isMale = false;
};

struct HumanoidState : ObjectState
{
    HumanoidSharedParameters sharedParams;
};

// A person, in one state for each age and sex.
class Humanoid final : public DataObjectOf<Humanoid, HumanoidState>, public virtual IHoldableData
{
public:
    static constexpr std::string_view kindName = "Humanoid";
    using Table = zell::objdef::HumanoidDef;

    bool isMale() const { return shared().isMale; }

    bool isHoldable() const override { return shared().holdable; }
    HoldMode getHoldMode() const override { return ObjectData::ConvertHoldMode(shared().hold_mode); }
    const std::vector<std::string>& allowed_holding_playables() const override
    {
        return shared().allowed_holding_playables;
    }
};

using HumanoidData = ObjectDataOf<Humanoid>;

} // namespace Data
