#pragma once

#include "client/hud/ITechnologyGraph.h"
#include "client/panels/technology/GraphViewSubgraphController.h"
#include "engine/ui/ScrollView.h"

// The technology tree: template "panels/technology/Tree". It shows one age at a time, at first the present one, and
// what the tribe has earned and not yet used.
class GraphViewMainController : public engine::Component, public virtual ITechnologyGraph
{
public:
    bool isShowing() const override { return contentRoot->active(); }
    void Show() override;
    void ShowPresent() override;
    void Show(const Data::TechNodeDef& node) override;
    void Close() override { contentRoot->active(false); }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void ShowLevel(TechLevel level);
    void ActivateSubgraph(int index);
    void ShowHeader();
    void ShowUnusedScores();
    static bool IsHidden(const TechNodeInstanceCollection& graph);

    // Of the template
    engine::Ref<engine::SceneObject> contentRoot, subgraphRoot;
    engine::Ref<GraphViewSubgraphController> subgraphTemplate;
    engine::Ref<engine::Button> forwardTechLevelButton, backwardTechLevelButton, closeButton;
    engine::Ref<engine::Text> techLevelLabel, unusedScoreSurvivalValue, unusedScoreProsperityValue,
        unusedScoreCultureValue;
    engine::Ref<engine::ScrollView> scrollRect;

    TechnologyViewModel* model = nullptr;
    std::map<int, engine::Ref<GraphViewSubgraphController>>
        subgraphs; // those that were shown, by their place in the model
    int currIndex = -1;
};
