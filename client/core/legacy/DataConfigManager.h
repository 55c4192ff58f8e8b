#pragma once

#include "client/core/legacy/DataConfiguration.h"

// Holds the older model's data and hands its transitions to the TransitionManager of the scene.
class DataConfigManager
{
public:
    // Numbers above those of plain objects stand for an object that is partly used up, or for a variant of it.
    static inline std::function<int(int)> GetOriginalObjectId = [](int id) { return id; };

    static DataConfigManager& Current();

    void Initialize() { Update({}); }
    void Update(DataConfiguration config);

    int MinKidAge() const { return ownConfig.minKidAge; }
    const DeprecatedObjectDefinition* GetObjectDefinition(int id) const;
    int PickDecorationObject(zell::data::BiomeId, float, float) const { return 0; } // the ground decorates itself today

private:
    DataConfiguration ownConfig;
};
