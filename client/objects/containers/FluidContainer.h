/*
 * Keeps one fluid under a holder object and derives its count, type and sums from the holder's
 * children. The type is fixed at construction, so another fluid type needs a new object.
 */
#pragma once

#include "client/objects/containers/ContainerImpl.h"
#include "engine/scene/SceneObject.h"

// The liquid or grain in a container: one body, shown at the marked place of the template.
class FluidContainer final : public ContainerImpl
{
public:
    FluidContainer(const IContainerData& dataObject, Data::ContentType fluidType, InstancedObject& mainObject);

    bool empty() const override { return count() == 0; }
    // The other queries lean on this count: without a holder it is 0, which makes the container
    // empty and its content type Empty.
    int count() const override { return contentHolder ? int(contentHolder->children().size()) : 0; }
    bool full() const override;
    Data::ContentType CurrentContentType() const override { return empty() ? Data::ContentType::Empty : fluidType; }
    Sum SumContents() const override;
    Data::IContainable* FirstItem(bool holdable = false) const override;
    Contents items() const override;
    Contents contained_items() const override { return items(); }
    void Clear() override;
    void RemoveChild(InstancedObject& child) override;
    void SetContents(const Contents& contents, const std::string& rowSorting) override;
    bool CanTransferTo(const Data::IContainer& target) const override;

private:
    engine::Ref<engine::SceneObject> contentHolder;
    // Still set when the fluid is gone, so callers should ask CurrentContentType instead.
    Data::ContentType fluidType;
};
