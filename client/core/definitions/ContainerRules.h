/*
 * Holds the parameters of containers, the rules that answer from them, and the layer that joins
 * both to a kind of object. ContainerRules knows neither the object nor its record: it asks
 * contents() and container(), which Containing implements with the object itself. The same rules
 * therefore serve every kind built on that layer.
 */
#pragma once

#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IContainerData.h"

namespace Data
{

// What a state says of the things that can be put into the object.
struct ContainerParameters
{
    // Must name a type before anything of it can go in; an empty list admits none.
    std::vector<zell::objdef::EContainable> allowed_contained_types;
    std::vector<std::string> allowed_contained_objects; // names or categories; empty: any
    // Applies to solid things in canHold; liquid and grain skip the size limits.
    int max_allowed_unit_vol = 0;                       // of a single thing
    int max_contained_volume = 0;
    int max_contained_weight = 0;
    // Reported as itemCapacity but not consulted by canHold.
    int max_contained_count = 0;
    bool allow_deposit = false;
    bool allow_withdraw = false;
    bool allow_swap_clothes = false;
};

// Answers what fits into a container or onto an animal.
class ContainerRules : public virtual IContainerData
{
public:
    bool canHold(const DataObject& item) const override;
    bool SupportsContentType(ContentType contentType) const override;
    bool SupportsAnyValidContentType() const override;
    bool SupportsContentObject(const IContainable& item) const override;
    bool SupportsContentObject(const DataObject& dataObject) const override;
    const std::vector<std::string>& AllowedContentObjects() const override
    {
        return contents().allowed_contained_objects;
    }

    bool allowWithdraw() const override { return contents().allow_withdraw; }
    bool allowDeposit() const override { return contents().allow_deposit; }
    bool allowSwapClothes() const override { return contents().allow_swap_clothes; }
    int itemCapacity() const override { return contents().max_contained_count; }
    int volumeCapacity() const override { return contents().max_contained_volume; }
    int weightCapacity() const override { return contents().max_contained_weight; }
    int slotVolumeCapacity() const override { return contents().max_allowed_unit_vol; }

protected:
    // Asked anew at each call, so the answers follow whatever record the object returns at that
    // time.
    virtual const ContainerParameters& contents() const = 0;
    virtual const DataObject& container() const = 0;

private:
    // Tests the thing's own list of containers against this container's name and categories.
    bool IsAmong(const std::vector<std::string>& allowedContainers) const;
};

// The layer of a kind that answers by its ContainerParameters.
template <typename Base>
class Containing : public Base, public ContainerRules
{
public:
    // These three forward to Base explicitly, so that its answer stands for the whole object, its
    // container side included.
    const std::string& fullname() const override { return Base::fullname(); }
    int weight() const override { return Base::weight(); }
    bool isHoldable() const override { return Base::isHoldable(); }

private:
    // Compiles only if the kind's shared parameters include ContainerParameters, as through
    // ParameterGroups.
    const ContainerParameters& contents() const override { return this->shared(); }
    const DataObject& container() const override { return *this; }
};

} // namespace Data
