#pragma once

#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/protocol/changes/ObjectUpdates.h"

struct IObject;
class HumanoidController;
class MessageContext;
class WorldMap;

// Puts the server's records on world objects into force: makes the views, and sets their values, places and contents.
// An object whose place isn't known is left dangling in the commit's context, until a later record takes it in.
//     WorldChanges changes(map);      changes.Apply(message.What, message.Context);
class WorldChanges
{
public:
    explicit WorldChanges(WorldMap& map) : map(map) {}

    void Apply(const Protocol::Changes::GenericObjectUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::GenericContainerUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::GenericHeatStationUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::GenericFluidUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::GenericHolderUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::ObjectTeleporterUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::TribeAccessorUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::ProgressiveCreationContextUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::AnimalUpdate& update, MessageContext& context);
    void Apply(const Protocol::Changes::ObjectRemoved& update);

    // All that concerns the view of a character; none when it can't be shown. What the interface shows of it, and what
    // it says, is the caller's.
    HumanoidController* Apply(const Protocol::Changes::HumanoidUpdate& update, MessageContext& context);

    void UpdateParent(IObject& obj, uint64_t parentId, MessageContext& context);

private:
    template <typename View>
    View* ViewFor(const Protocol::Changes::InstanceUpdate& update);
    bool TryAddToMap(IObject& obj, uint64_t parentId, MessageContext& context);
    void PlaceCharacter(HumanoidController& character, uint64_t parentId, MessageContext& context);

    WorldMap& map;
};
