/*
 * Turns each kind of world object message into its own update struct. Most overloads begin with
 * InstanceSerializer, which reads id, name and parent and throws if they don't hold up, and then
 * add the few values of their kind. Animals take the same step inside PathSerializer, as they also
 * walk. ObjectRemoved and SelfPosition read no Instance and skip it.
 */
#include "client/protocol/serialization/ObjectSerializer.h"

#include "client/protocol/serialization/InstanceSerializer.h"
#include "client/protocol/serialization/PathSerializer.h"
#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

using namespace Changes;

GenericObjectUpdate ObjectSerializer::Deserialize(const zell::servermsg::GenericObject& dto)
{
    // The braces fill the update by position and from left to right, so a bad Instance throws
    // before the counts are read, and the order must follow the members of the struct.
    return {InstanceSerializer::Deserialize(dto.instance()), dto.curr_count_as_source(), dto.curr_count_in_stack(),
        dto.durability(), dto.color_sequence()};
}

GenericContainerUpdate ObjectSerializer::Deserialize(const zell::servermsg::GenericContainer& dto)
{
    return {InstanceSerializer::Deserialize(dto.instance()), ToList(dto.contained()), dto.curr_count_as_source(),
        dto.durability(), dto.color_sequence()};
}

GenericFluidUpdate ObjectSerializer::Deserialize(const zell::servermsg::GenericFluid& dto)
{
    return {InstanceSerializer::Deserialize(dto.instance()), dto.curr_volume()};
}

GenericHeatStationUpdate ObjectSerializer::Deserialize(const zell::servermsg::GenericHeatStation& dto)
{
    return {InstanceSerializer::Deserialize(dto.instance()), dto.contained_heat_source(), dto.contained_heat_target()};
}

GenericHolderUpdate ObjectSerializer::Deserialize(const zell::servermsg::GenericHolder& dto)
{
    return {InstanceSerializer::Deserialize(dto.instance()), dto.held_object()};
}

AnimalUpdate ObjectSerializer::Deserialize(const zell::servermsg::Animal& dto)
{
    AnimalUpdate update;
    // Sets the InstanceUpdate part as well as the walk, so no separate call to InstanceSerializer
    // is needed.
    PathSerializer::Read(update, dto);
    update.speed = dto.curr_speed();
    update.riderIds = ToList(dto.riders());
    update.containedIds = ToList(dto.contained());
    return update;
}

TribeAccessorUpdate ObjectSerializer::Deserialize(const zell::servermsg::TribeAccessor& dto)
{
    // The name must be present: Required throws before ToText is handed a null.
    return {InstanceSerializer::Deserialize(dto.instance()), dto.curr_count_as_source(),
        ToText(&Required(dto.geo_name(), "its name"))};
}

ObjectTeleporterUpdate ObjectSerializer::Deserialize(const zell::servermsg::ObjectTeleporter& dto)
{
    return {InstanceSerializer::Deserialize(dto.instance()), dto.attached()};
}

ProgressiveCreationContextUpdate ObjectSerializer::Deserialize(const zell::servermsg::ProgressiveCreationContext& dto)
{
    return {InstanceSerializer::Deserialize(dto.instance()), dto.attached(), ToText(dto.result()), dto.total_cost(),
        dto.progress()};
}

// The id alone is enough, so an object can be removed without looking up its name.
ObjectRemoved ObjectSerializer::Deserialize(const zell::servermsg::ObjectRemoved& dto) { return {dto.id()}; }

SelfPositionUpdate ObjectSerializer::Deserialize(const zell::servermsg::SelfPosition& dto)
{
    return {ToTile(Required(dto.pos(), "its position"))};
}

} // namespace Protocol::Serialization
