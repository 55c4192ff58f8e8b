/*
 * Describes a decoration whose one chance entry is the gateroom biome, with the given weight.
 */
#include "client/customanim/gateroom/LocalCommandHandler.h"

#include "schema/Messages.h"

namespace GateRoom
{

DeprecatedObjectDefinition LocalCommandHandler::CreateDecorationObject(int id, float weight)
{
    return {.id = id, .isDecoration = true, .chances = {{zell::data::BiomeId::gateroom, weight}}};
}

} // namespace GateRoom
