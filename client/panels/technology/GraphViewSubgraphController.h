#pragma once

#include "client/panels/technology/GraphViewNodeController.h"
#include "engine/ui/Connector.h"

// What a tribe can discover in one age: the nodes in rows, each below those that it builds on.
class GraphViewSubgraphController : public engine::Component
{
public:
    void Initialize(const TechNodeInstanceCollection& graph);
    void RefreshNodeProgressScaler();
    GraphViewNodeController* FindNode(const Data::TechNodeDef& def) const; // or none

    void Describe(engine::Fields& fields) override;

private:
    void Connect(GraphViewNodeController& parent, GraphViewNodeController& node);

    engine::Ref<engine::SceneObject> rootForRows, rowTemplate, rootForEdges;
    engine::Ref<GraphViewNodeController> nodeTemplate;
    engine::Ref<engine::Connector> connectorTemplate;
    std::vector<engine::Ref<GraphViewNodeController>> nodes;
};
