/*
 * Keeps one table between names and numeric ids for the whole program. Initialize enters the
 * server's pairs and raises maxId to the highest of them, and StringId numbers unknown names from
 * there on. Purge starts over, so ids and references taken earlier must be dropped.
 */
#include "client/core/text/StringManager.h"

#include "client/core/tools/OrderedMap.h"
#include "engine/base/Log.h"

using namespace engine;

namespace Data
{

static constexpr uint32_t firstMaxId = 1; // 1 itself is left to the server

// The maps are no strict inverses: several ids may lead to one name, but a name has one id.
struct Names
{
    std::unordered_map<std::string, uint32_t, TextHash, std::equal_to<>> ids{512};
    std::unordered_map<uint32_t, std::string> names;
    uint32_t maxId = firstMaxId;
};
static Names table;
static int epoch = 0;

uint32_t StringManager::StringId(std::string_view name)
{
    if (name.empty())
        return 0;
    if (auto found = table.ids.find(name); found != table.ids.end())
        return found->second;
    // One more would wrap to 0, the id of the empty name.
    if (table.maxId == std::numeric_limits<uint32_t>::max())
        throw std::length_error("no id is left for the name '" + std::string(name) + "'");

    uint32_t id = ++table.maxId;
    table.ids.emplace(name, id);
    table.names.emplace(id, name);
    return id;
}

const std::string& StringManager::GetString(uint32_t id)
{
    static const std::string none;
    auto found = table.names.find(id);
    return found == table.names.end() ? none : found->second;
}

void StringManager::Initialize(const UniqueNameIds& nameIds)
{
    if (nameIds.names.size() != nameIds.ids.size())
        Log::Error("the name table has {} names and {} ids", nameIds.names.size(), nameIds.ids.size());

    for (size_t i = 0; i < std::min(nameIds.names.size(), nameIds.ids.size()); i++)
    {
        const std::string& name = nameIds.names[i];
        uint32_t id = uint32_t(nameIds.ids[i]);
        if (id == 0)
        {
            Log::Error("the name '{}' has no id in the name table", name);
            continue;
        }
        // Raised for a repeated name too, so its second id isn't given to a new name. With "Tree"
        // at 5 and again at 9 in an empty table, StringId gives 5, GetString(9) still gives
        // "Tree", and the next new id is 10.
        table.maxId = std::max(table.maxId, id);
        if (table.ids.emplace(name, id).second)
            table.names[id] = name;
        else
        {
            // The name keeps its id, but the server goes on using its own, which must still be understood.
            Log::Error("the name '{}' has already appeared", name);
            table.names.emplace(id, name);
        }
    }
}

void StringManager::Purge()
{
    // This also sets maxId back to 1, so the same numbers soon stand for other names.
    table = {};
    epoch++;
}

int StringManager::Epoch() { return epoch; }

uint32_t StringManager::MaxId() { return table.maxId; }

} // namespace Data
