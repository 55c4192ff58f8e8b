/*
 * Opens the packaged definitions as a serialized server message and initializes the given
 * catalogue from it; bytes that open as no message, or as one of another kind, leave the catalogue
 * as it was.
 */
#include "client/objects/registry/PackagedCatalogue.h"

#include "client/core/wire/ObjectDefinitionsSerializer.h"
#include "engine/content/Resources.h"
#include "schema/Message.h"
#include "schema/Messages.h"

void PackagedCatalogue::ReadInto(DataObjectManager& catalogue)
{
    // A flatbuffer is read in place, so this string must outlive the message.
    std::string bytes = engine::Resources::Current().Read("Flatbuffer/objectDefintions").value_or("");
    auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    if (auto* definitions = message ? message->msg_as_zell_objdef_ObjectDefinitions() : nullptr)
        catalogue.Initialize(Protocol::Serialization::ObjectDefinitionsSerializer::Deserialize(*definitions));
}
