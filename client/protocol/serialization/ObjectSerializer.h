/*
 * Offers one overload of Deserialize for each kind of object message, so the type of the argument
 * picks the decoder and the type of the result. The struct holds no state, and the calls can come
 * in any order.
 */
#pragma once

#include "client/protocol/changes/ObjectUpdates.h"

namespace zell::servermsg
{
// Declared but not defined: the functions take the messages by reference, so users of this header
// needn't include the wire definitions. Code that reads a message's fields does need them.
struct GenericObject;
struct GenericContainer;
struct GenericFluid;
struct GenericHeatStation;
struct GenericHolder;
struct Animal;
struct TribeAccessor;
struct ObjectTeleporter;
struct ProgressiveCreationContext;
struct ObjectRemoved;
struct SelfPosition;
} // namespace zell::servermsg

namespace Protocol::Serialization
{

// Decodes the updates of world objects. Throws when one lacks what it can't do without.
struct ObjectSerializer
{
    static Changes::GenericObjectUpdate Deserialize(const zell::servermsg::GenericObject& dto);
    static Changes::GenericContainerUpdate Deserialize(const zell::servermsg::GenericContainer& dto);
    static Changes::GenericFluidUpdate Deserialize(const zell::servermsg::GenericFluid& dto);
    static Changes::GenericHeatStationUpdate Deserialize(const zell::servermsg::GenericHeatStation& dto);
    static Changes::GenericHolderUpdate Deserialize(const zell::servermsg::GenericHolder& dto);
    // Unlike the others, an animal also brings a walk, and steps that can't be unpacked throw.
    static Changes::AnimalUpdate Deserialize(const zell::servermsg::Animal& dto);
    static Changes::TribeAccessorUpdate Deserialize(const zell::servermsg::TribeAccessor& dto);
    static Changes::ObjectTeleporterUpdate Deserialize(const zell::servermsg::ObjectTeleporter& dto);
    static Changes::ProgressiveCreationContextUpdate Deserialize(
        const zell::servermsg::ProgressiveCreationContext& dto);
    static Changes::ObjectRemoved Deserialize(const zell::servermsg::ObjectRemoved& dto);
    static Changes::SelfPositionUpdate Deserialize(const zell::servermsg::SelfPosition& dto);
};

} // namespace Protocol::Serialization
