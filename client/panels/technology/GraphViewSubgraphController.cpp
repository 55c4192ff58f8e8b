/*
 * Builds the page of one age in a single walk over its instances: a row for each new depth, a node
 * in it, and lines to the node's parents. The nodes list then serves the lookups and the scaler
 * updates.
 */
#include "client/panels/technology/GraphViewSubgraphController.h"

#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"

void GraphViewSubgraphController::Describe(engine::Fields& fields)
{
    fields(NAMED(rootForRows, rowTemplate, rootForEdges, nodeTemplate, connectorTemplate));
}

// The nodes come by depth, parents before children.
void GraphViewSubgraphController::Initialize(const TechNodeInstanceCollection& graph)
{
    engine::SceneObject* row = nullptr;
    int depth = -1;
    for (auto& instance : graph.instances)
    {
        // Starting from -1, depth 0 opens the first row. Depths 0, 0, 1, 3 make three rows, with
        // none for the gap.
        if (instance->def->depth() > depth)
        {
            depth = instance->def->depth();
            row = &engine::Copy(*rowTemplate, rootForRows.get());
        }
        GraphViewNodeController& node = engine::Copy(*nodeTemplate, row);
        node.Initialize(*instance, graph);
        nodes.emplace_back(&node);
        // Parents are looked up among the nodes made so far; one that comes later is logged and
        // gets no line.
        for (auto& parent : instance->def->parents())
            if (GraphViewNodeController* found = parent ? FindNode(*parent) : nullptr)
                Connect(*found, node);
            else
                engine::Log::Error("fail to find a referenced parent");
    }
}

void GraphViewSubgraphController::Connect(GraphViewNodeController& parent, GraphViewNodeController& node)
{
    engine::Connector& line = engine::Copy(*connectorTemplate, rootForEdges.get());
    line.points = {parent.out_0, parent.out_1, node.in_0, node.in_1};
}

GraphViewNodeController* GraphViewSubgraphController::FindNode(const Data::TechNodeDef& def) const
{
    // Definitions are compared by address, not by id.
    for (auto& node : nodes)
        if (node->data().def.get() == &def)
            return node.get();
    return nullptr;
}

void GraphViewSubgraphController::RefreshNodeProgressScaler()
{
    for (auto& node : nodes)
        node->RefreshProgress();
}
