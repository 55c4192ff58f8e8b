/*
 * Runs a routine that keeps the object at the height of the terrain bottom. OnStart finds the view
 * around it and starts the routine; enabling it or a change of the view to GROUND starts it
 * afresh, and disabling stops it. After each Apply the routine chooses its next wait by the
 * result.
 */
#include "client/objects/parts/AttachToTerrainBottom.h"

#include "client/map/TerrainHeightUtils.h"
#include "client/objects/InstancedObject.h"

using Map::TerrainHeightUtils;

void AttachToTerrainBottom::Describe(engine::Fields& fields) { fields(NAMED(regularUpdate)); }

void AttachToTerrainBottom::OnStart()
{
    instance = object().GetInParents<InstancedObject>();
    if (!instance)
        return;
    Listen(instance->onVisModeChanged,
        [this](InstancedObject&, VisualisationMode mode)
        {
            if (mode == VisualisationMode::GROUND && activeAndEnabled()) // somewhere else
                OnEnable();
        });
    OnEnable();
}

void AttachToTerrainBottom::OnEnable()
{
    // This is also called while a routine runs, which must end first, or two would move the same
    // object. Before OnStart there is no instance yet, and nothing starts.
    adjusting.Stop();
    if (instance)
        adjusting = Start(regularlyAdjustHeight());
}

AttachToTerrainBottom::Ground AttachToTerrainBottom::Apply()
{
    if (!instance->worldMap())
        return Ground::Unknown;
    engine::Vector3 place = object().worldPosition();
    switch (TerrainHeightUtils::tryAttachToTerrainBottom(place, *instance->worldMap()))
    {
        case TerrainHeightUtils::Attached::Unknown: return Ground::Unknown;
        case TerrainHeightUtils::Attached::Unchanged: return Ground::Level;
        case TerrainHeightUtils::Attached::Moved: object().worldPosition(place); return Ground::Changed;
    }
    return Ground::Level;
}

engine::Routine AttachToTerrainBottom::regularlyAdjustHeight()
{
    for (;;)
    {
        bool isCarried = instance->parent() != nullptr;
        // A carried part counts as level, so one that looks only once ends here; the change to
        // GROUND starts it again.
        Ground ground = isCarried ? Ground::Level : Apply();
        if (ground == Ground::Unknown)
        {
            co_await engine::Seconds(0.1);
            continue;
        }
        if (!regularUpdate)
            co_return;
        co_await engine::Seconds(ground == Ground::Changed ? 0.03 : 0.2);
    }
}
