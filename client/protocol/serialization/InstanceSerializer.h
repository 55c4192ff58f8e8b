#pragma once

#include "client/protocol/changes/InstanceUpdate.h"

namespace zell::servermsg
{
class Instance;
}

namespace Protocol::Serialization
{

// Reads what every update of a world object begins with, and looks its name up in the server's table.
struct InstanceSerializer
{
    // Throws when there is no such record, or when the table doesn't know the name.
    static Changes::InstanceUpdate Deserialize(const zell::servermsg::Instance* dto);
};

} // namespace Protocol::Serialization
