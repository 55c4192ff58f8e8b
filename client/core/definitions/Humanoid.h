#pragma once

#include "client/core/definitions/Capabilities.h"

namespace zell::objdef
{
struct HumanoidDef;
}

namespace Data
{

struct HumanoidSharedParameters : ParameterGroups<HoldParameters> // babies are held
{
    int hairCount = 0;
    bool isMale = false;
};

struct HumanoidState : ObjectState
{
    HumanoidSharedParameters sharedParams;
};

// A person, in one state for each age and sex.
class Humanoid final : public Holdable<DataObjectOf<Humanoid, HumanoidState>>
{
public:
    static constexpr std::string_view kindName = "Humanoid";
    using Table = zell::objdef::HumanoidDef;

    bool isMale() const { return shared().isMale; }
};

} // namespace Data
