#pragma once

#include "engine/base/Standard.h"

namespace zell::servermsg
{
class Instance;
}

namespace schema
{

// What every object update begins with: who it is and where. On the wire it is 18 packed bytes.
struct InstanceRecord
{
    uint16_t nameId = 0; // the full name, in the server's table of names; 0: none
    uint64_t id = 0;
    uint64_t parentId = 0; // a tile, the object that holds this one, or 0: nowhere

    bool operator==(const InstanceRecord&) const = default;

    static InstanceRecord FromWire(const zell::servermsg::Instance& instance);
    zell::servermsg::Instance ToWire() const;
};

} // namespace schema
