#pragma once

#include "client/contracts/IInstanced.h"

// What the handlers of one commit know in common: which world objects it has left without a place. Those that no
// later record of the commit takes in are recycled when it ends.
class MessageContext
{
public:
    void AddDanglingInstance(const Game::IInstanced& instance) { AddDanglingInstance(instance.instanceId()); }
    void AddDanglingInstance(uint64_t id)
    {
        if (std::find(ids.begin(), ids.end(), id) == ids.end())
            ids.push_back(id);
    }
    bool RemoveDanglingInstance(const Game::IInstanced& instance)
    {
        return RemoveDanglingInstance(instance.instanceId());
    }
    bool RemoveDanglingInstance(uint64_t id) { return std::erase(ids, id) > 0; } // whether it was there
    const std::vector<uint64_t>& danglingInstances() const { return ids; }
    void Clear() { ids.clear(); }

private:
    std::vector<uint64_t> ids; // few, in the order in which they lost their places
};
