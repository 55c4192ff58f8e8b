#pragma once

#include "client/contracts/ContentType.h"
#include "client/core/definitions/HoldMode.h"
#include "client/core/definitions/ObjectState.h"
#include "client/core/definitions/WearMode.h"
#include "client/core/definitions/WireEnums.h"

namespace Data
{

class DataObject;

// The definition of one object name: its states, the first of which is that of a fresh object. All objects of the
// name share it, and nothing changes it once it is loaded.
class ObjectData
{
public:
    using States = std::vector<std::unique_ptr<const ObjectState>>;

    std::string layer; // "object", "floor", "wall_h", "wall_v", ...
    std::string name;

    virtual ~ObjectData() = default;

    virtual std::string_view kind() const { return "Unknown"; }               // "GenericObject", ...
    virtual std::unique_ptr<DataObject> NewObject() const { return nullptr; } // of that kind, still without data

    const States& states() const { return ownStates; }
    void SetStates(std::vector<std::unique_ptr<ObjectState>> states);

    bool isWall() const { return layer == "wall_h" || layer == "wall_v"; }
    bool isFloor() const { return layer == "floor"; }

    static HoldMode ConvertHoldMode(zell::objdef::EHoldMode holdMode);
    static WearMode ConvertWearMode(zell::objdef::EWearMode wearMode);
    static zell::objdef::EContainable ConvertContentType(ContentType contentType);

    void DebugPrintCategories() const; // to the log, in development builds only

private:
    // A "+" among the tags has done its work when the definitions were written.
    static void CleanUpCategories(std::span<const std::unique_ptr<ObjectState>> states);

    States ownStates;
};

// The definition of an object of one kind; Kind is the class of its copies.
template <typename Kind>
class ObjectDataOf final : public ObjectData
{
public:
    ObjectDataOf() = default;
    // Throws std::out_of_range for an age that there is not.
    explicit ObjectDataOf(const typename Kind::Table& table, const IObjectDataDependencies* dependencies = nullptr);

    std::string_view kind() const override { return Kind::kindName; }
    std::unique_ptr<DataObject> NewObject() const override { return std::make_unique<Kind>(); }
};

} // namespace Data
