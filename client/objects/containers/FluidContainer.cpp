/*
 * Shows a liquid or grain as a child of one marked object in the template and reads all amounts
 * back from that child. No separate record of the contents is kept, so attaching or detaching the
 * view is what fills or empties the container. SetContents also sets the mask according to the
 * type and to whether the container is full.
 */
#include "client/objects/containers/FluidContainer.h"

#include "client/objects/InstancedObject.h"
#include "client/objects/Placing.h"
#include "client/objects/containers/ContainerItemController.h"
#include "client/objects/containers/VolumeVisualMaskController.h"

using Data::ContentType;
using Data::IContainable;

static constexpr float looseGrainHeight = -0.05f; // while there is room above it

FluidContainer::FluidContainer(const IContainerData& dataObject, ContentType fluidType, InstancedObject& mainObject)
    : ContainerImpl(dataObject, mainObject), fluidType(fluidType)
{
    // Without a marker contentHolder stays none, and the container then counts as empty whatever
    // it is given.
    if (auto* marker = mainObject.object().GetInChildren<ContainerItemController>(engine::Inactive::Include))
        contentHolder = &marker->object();
}

bool FluidContainer::full() const
{
    Sum sum = SumContents();
    // Either limit is enough: 50 of 100 in volume is still full when the weight has reached its
    // own limit. The test for empty keeps a container with a capacity of 0 from being full with
    // nothing in it.
    return !empty() && (sum.volume >= dataObject.volumeCapacity() || sum.weight >= dataObject.weightCapacity());
}

ContainerImpl::Sum FluidContainer::SumContents() const
{
    IContainable* fluid = FirstItem();
    return fluid ? Sum{fluid->volume(), fluid->weight()} : Sum{};
}

IContainable* FluidContainer::FirstItem(bool) const
{
    return empty() ? nullptr : ContainableOf(*contentHolder->children().front());
}

ContainerImpl::Contents FluidContainer::items() const
{
    IContainable* fluid = FirstItem();
    return fluid ? Contents{fluid} : Contents{};
}

void FluidContainer::Clear()
{
    if (contentHolder)
        DetachChildren(*contentHolder);
}

void FluidContainer::RemoveChild(InstancedObject& child)
{
    // A child that hangs elsewhere is left alone, so a late call can't tear it from its new
    // parent.
    if (contentHolder && child.object().parent() == contentHolder.get())
        child.object().SetParent(nullptr);
}

void FluidContainer::SetContents(const Contents& contents, const std::string&)
{
    for (IContainable* fluid : contents)
    {
        InstancedObject* view = ViewOf(fluid);
        if (!view || !contentHolder)
            continue;
        AttachTo(view->object(), *contentHolder);
        view->parent(&mainObject);
        view->SetSortingOverride(0);
        view->nextSpriteInteractMode = maskController ? maskController->maskMode : engine::MaskInteraction::None;
        view->visualisationMode(VisualisationMode::CONTAINER);
        // This must follow AttachTo, because both calls read the children of the holder. Grain of
        // 60 in a container for 100 is lowered by 0.05, unless its weight already fills it; full
        // grain isn't moved here.
        if (CurrentContentType() == ContentType::Grain && !full())
            view->object().position({0, looseGrainHeight, 0});
    }
    // With nothing shown, the mask keeps the state it had.
    if (!maskController || empty())
        return;
    if (fluidType == ContentType::Liquid)
        maskController->ActivateLiquidType(full());
    else
        maskController->ActivateGrainType();
}

bool FluidContainer::CanTransferTo(const Data::IContainer& target) const
{
    IContainable* fluid = FirstItem();
    if (!fluid || !target.SupportsContentType(fluid->contentType()) || target.full() ||
        !target.SupportsContentObject(*fluid))
        return false;
    // Fluids don't mix: a target with something in it must hold the same fullName, while an empty
    // one takes any fluid that passed the tests above.
    InstancedObject* there = ViewOf(target.FirstItem(false));
    return target.empty() || (there && there->fullName() == ViewOf(fluid)->fullName());
}
