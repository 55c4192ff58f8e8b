#pragma once

#include "client/core/definitions/TechNodeDef.h"

namespace Data
{

// All nodes of the technology tree, by level. It only grows.
class TechNodeDefBank
{
public:
    using Nodes = std::vector<std::shared_ptr<TechNodeDef>>;

    void AddTechNodeDef(std::shared_ptr<TechNodeDef> def);

    std::shared_ptr<TechNodeDef> FindTechNodeDef(TechLevel level, std::string_view id, bool missingAsError) const;
    const Nodes* GetTechNodeDefs(TechLevel level) const; // in the order of adding; none when the level has no node

private:
    struct Level
    {
        Nodes nodes;
        std::map<std::string, std::shared_ptr<TechNodeDef>, std::less<>> byId;
    };
    std::map<TechLevel, Level> levels;
};

} // namespace Data
