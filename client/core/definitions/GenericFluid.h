#pragma once

#include "client/core/definitions/Capabilities.h"

namespace zell::objdef
{
struct GenericFluidDef;
}

namespace Data
{

struct GenericFluidSharedParameters : ParameterGroups<StowParameters, FoodParameters>
{
    zell::objdef::EContainable contained_type{};
};

struct GenericFluidInstanceParameters
{
    int currVolume = 0; // in hundredths
};

struct GenericFluidState : ObjectState
{
    GenericFluidSharedParameters sharedParams;
    GenericFluidInstanceParameters instanceParams;
};

// What fills containers: a liquid, or grain and the like that can be poured.
class GenericFluid final : public Eatable<Stowable<DataObjectOf<GenericFluid, GenericFluidState>>>
{
public:
    static constexpr std::string_view kindName = "GenericFluid";
    using Table = zell::objdef::GenericFluidDef;

    ContentType contentType() const override;
    int volume() const override { return instanceParameters.currVolume; }
    void SetVolume(int volume) { instanceParameters.currVolume = volume; }
    int weight() const override; // of all of it
    bool isFluid() const override { return true; }
};

} // namespace Data
