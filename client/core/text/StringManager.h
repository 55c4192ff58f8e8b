#pragma once

#include "engine/base/Standard.h"

namespace Data
{

// The server's table of names: the name at an index has the id at the same index.
struct UniqueNameIds
{
    std::vector<std::string> names;
    std::vector<int32_t> ids;
};

// Turns the names of objects, their states, categories and actions into numbers, and back. The ids of the server's
// messages come from its own table; other names get ids above all of those.
//
// Both ends of a game session empty the table, and an id from before then names something else. So keep names, not
// ids, in whatever outlives a session, and look up no name between the start of a session and the server's table.
class StringManager
{
public:
    static uint32_t StringId(std::string_view name); // 0 for the empty name, a new id for one not seen before
    static uint32_t Id(std::string_view name) { return StringId(name); }

    // The empty text for an id that names nothing. Holds until the table is emptied.
    static const std::string& GetString(uint32_t id);

    static void Initialize(const UniqueNameIds& nameIds);
    static void Purge();
    static uint32_t MaxId();
    static int Epoch(); // grows each time the table is emptied: ids from before are worth nothing
};

} // namespace Data
