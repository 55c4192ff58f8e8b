/*
 * Turns messages about a village and about portals into updates that own their data.
 */
#include "client/protocol/serialization/TribeSerializer.h"

#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

Changes::TribeUpdate VillageSerializer::Deserialize(const zell::servermsg::Village& dto)
{
    return {dto.id(), ToText(dto.name()), ToTime(dto.time_until_millis()), dto.is_ownerless(), dto.chat_muted(),
        dto.spawn_marker()};
}

Changes::PortalListUpdate PortalListSerializer::Deserialize(const zell::servermsg::PortalList& dto)
{
    return {ToRecords(dto.portals(),
        [](const zell::servermsg::PortalData& portal)
        {
            // One portal without a place or a name, or with a place outside the world, throws out
            // of the whole conversion, so the other portals in the list are lost with it.
            return Game::PortalInfo{portal.id(), ToTile(Required(portal.pos(), "the place of a portal")),
                ToText(portal.state()), ToText(&Required(portal.name(), "the name of a portal"))};
        })};
}

} // namespace Protocol::Serialization
