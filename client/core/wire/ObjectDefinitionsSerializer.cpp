#include "client/core/wire/ObjectDefinitionsSerializer.h"

#include "client/core/definitions/Kinds.h"
#include "schema/Messages.h"

using namespace zell::objdef;

namespace Protocol::Serialization
{

using Definition = std::shared_ptr<const Data::ObjectData>;

template <typename... Kinds>
static Definition Read(
    Data::KindList<Kinds...>, ObjectType type, const void* table, const Data::IObjectDataDependencies* dependencies)
{
    Definition definition;
    auto read = [&]<typename Kind>(Kind*)
    {
        using Table = typename Kind::Table;
        if (ObjectTypeTraits<Table>::enum_value == type)
            definition = std::make_shared<Data::ObjectDataOf<Kind>>(*static_cast<const Table*>(table), dependencies);
    };
    (read(static_cast<Kinds*>(nullptr)), ...);
    return definition;
}

ObjectDefinitionsSerializer::Definitions ObjectDefinitionsSerializer::Deserialize(
    const ObjectDefinitions& dto, const Data::IObjectDataDependencies* dependencies)
{
    Definitions definitions;
    if (!dto.definitions_type() || !dto.definitions())
        return definitions;
    for (uint32_t i = 0; i < std::min(dto.definitions_type()->size(), dto.definitions()->size()); i++)
        if (auto definition = Read(
                Data::Kinds(), dto.definitions_type()->GetEnum<ObjectType>(i), dto.definitions()->Get(i), dependencies))
            definitions.push_back(definition);
    return definitions;
}

} // namespace Protocol::Serialization
