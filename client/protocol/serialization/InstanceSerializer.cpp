/*
 * Checks the record that opens an object's message and turns its name id into the name, refusing a
 * missing record, an unknown name or a parent tile outside the world.
 */
#include "client/protocol/serialization/InstanceSerializer.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/core/text/StringManager.h"
#include "client/protocol/serialization/Wire.h"
#include "schema/InstanceRecord.h"

namespace Protocol::Serialization
{

Changes::InstanceUpdate InstanceSerializer::Deserialize(const zell::servermsg::Instance* dto)
{
    auto record = schema::InstanceRecord::FromWire(Required(dto, "its Instance"));
    const std::string& name = Data::StringManager::GetString(record.nameId);
    if (name.empty())
        throw std::invalid_argument(fmt::format("object {} has the unknown name {}", record.id, record.nameId));
    // Only a parent id that decodes to a tile is checked against the world; other ids are passed
    // on as they came.
    if (auto tile = IdentifierUtils::Decode(record.parentId); tile && !IsInWorld(*tile))
        throw std::out_of_range(fmt::format("object {} is not in the world", record.id));
    return {name, record.id, record.parentId};
}

} // namespace Protocol::Serialization
