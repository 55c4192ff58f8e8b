/*
 * Defines a kind of object that adds no parameters of its own to the common ObjectState and
 * reports its content type as Empty.
 */
#pragma once

#include "client/core/definitions/DataObject.h"

namespace zell::objdef
{
struct ObjectTeleporterDef;
}

namespace Data
{

// Takes objects to another place.
class ObjectTeleporter final : public DataObjectOf<ObjectTeleporter, ObjectState>
{
public:
    static constexpr std::string_view kindName = "ObjectTeleporter";
    using Table = zell::objdef::ObjectTeleporterDef;

    ContentType contentType() const override { return ContentType::Empty; }
};

} // namespace Data
