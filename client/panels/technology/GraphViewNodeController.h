#pragma once

#include "client/hud/models/TechnologyViewModel.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/panels/chat/AvatarView.h"
#include "client/panels/technology/NodeProgressBarController.h"

// Something that the tribe can discover: what it lets them make, what it costs, and who works on it. A tap joins them.
class GraphViewNodeController : public engine::Component
{
public:
    void Initialize(TechNodeInstance& data, const TechNodeInstanceCollection& graph);
    void RefreshProgress(); // the scaler has changed
    const TechNodeInstance& data() const { return *node; }
    void Flash();

    engine::Ref<engine::Element> in_0, in_1, out_0, out_1; // where lines end and begin

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void Refresh();
    void SetupBars();
    void SetupPreviews();
    void UpdateAvatars();
    bool IsSelectedBySelf() const;
    void Select();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Text> headerText, invitation;
    engine::Ref<engine::Image> backgroundImage;
    engine::Ref<engine::SceneObject> previewRoot, previewTemplate, barRoot, avatarRoot, avatarTemplate, moreTemplate;
    engine::Ref<NodeProgressBarController> barTemplate;
    float layoutMinWidth = 236;

    TechNodeInstance* node = nullptr;
    const TechNodeInstanceCollection* graph = nullptr; // that it belongs to
    int leastCost = 1;                                 // in there
    std::map<Data::CurrencyCategory, engine::Ref<NodeProgressBarController>> bars;
    engine::Color activeTextColor;
    engine::Tweens::Id flashing = 0;
};
