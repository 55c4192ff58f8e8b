#pragma once

#include "client/core/definitions/ObjectData.h"

namespace zell::objdef
{
struct ObjectDefinitions;
}

namespace Protocol::Serialization
{

// Turns the catalogue of objects, packaged or from the server, into definitions.
struct ObjectDefinitionsSerializer
{
    using Definitions = std::vector<std::shared_ptr<const Data::ObjectData>>;

    // In the catalogue's order, without those of a kind that this program doesn't know. Throws std::out_of_range for
    // an age that there is not.
    static Definitions Deserialize(
        const zell::objdef::ObjectDefinitions& dto, const Data::IObjectDataDependencies* dependencies = nullptr);
};

} // namespace Protocol::Serialization
