/*
 * Pages through the technology tree one age at a time. ShowLevel turns an age into a place in the
 * model's list, and ActivateSubgraph goes there: it copies and fills a page on the first visit,
 * keeps it in subgraphs for later ones, and ends with the header. The place is kept in currIndex,
 * where -1 means that none is chosen. OnCreate fetches the model, so it has to run before the tree
 * is shown.
 */
#include "client/panels/technology/GraphViewMainController.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/PCUIController.h"
#include "client/panels/SlideoutViewController.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"

void GraphViewMainController::Describe(engine::Fields& fields)
{
    fields(
        NAMED(contentRoot, subgraphRoot, subgraphTemplate, forwardTechLevelButton, backwardTechLevelButton, closeButton,
            techLevelLabel, unusedScoreSurvivalValue, unusedScoreProsperityValue, unusedScoreCultureValue, scrollRect));
}

void GraphViewMainController::OnCreate()
{
    // ActivateSubgraph clamps the index, so a step past either end stays on the end page.
    Listen(forwardTechLevelButton->clicked, [this] { ActivateSubgraph(currIndex + 1); });
    Listen(backwardTechLevelButton->clicked, [this] { ActivateSubgraph(currIndex - 1); });
    Listen(closeButton->clicked, [this] { Close(); });
    // What is narrower than the screen stands in its middle.
    engine::Element& view = *scrollRect->content()->outer();
    Listen(view.sizeChanged,
        [this, &view] { scrollRect->content()->Get<engine::LayoutElement>()->minWidth(view.size().x); });
    model = PCUIController::Current().technologyModel();
    Listen(model->onUnusedScoreChanged, [this](Data::GeneralCurrency) { ShowUnusedScores(); });
    Listen(model->onTechNodeProgressScalerChanged,
        [this](float)
        {
            // Only pages built so far need telling: a new one reads the scaler while its nodes are
            // initialized.
            for (auto& [index, subgraph] : subgraphs)
                subgraph->RefreshNodeProgressScaler();
        });
    Listen(model->onTechLevelChanged,
        [this](TechLevel)
        {
            currIndex = -1; // the next look is at the present
            if (isShowing())
                tweens().After(*this, 0, [this] { ShowLevel(model->currLevel()); });
        });
}

void GraphViewMainController::Show()
{
    contentRoot->active(true);
    SlideoutViewController::Current().Hide();
    ShowUnusedScores();
    // A page chosen earlier stays when the tree is shown again; only -1 leads to the present age.
    if (currIndex < 0)
        ShowLevel(model->currLevel());
}

void GraphViewMainController::ShowPresent()
{
    Show();
    ShowLevel(model->currLevel());
}

void GraphViewMainController::Show(const Data::TechNodeDef& def)
{
    Show();
    // This comes before the search, since only the page at currIndex is searched, and before
    // Reveal, since it resets the scroll position.
    ShowLevel(def.level());
    auto shown = subgraphs.find(currIndex);
    if (shown == subgraphs.end())
        return;
    if (GraphViewNodeController* node = shown->second->FindNode(def))
    {
        scrollRect->Reveal(*node->Get<engine::Element>(), 20);
        node->Flash();
    }
}

// --- The age that is shown

void GraphViewMainController::ShowLevel(TechLevel level)
{
    const auto& graphs = model->nodeCollections();
    auto found = std::ranges::find(graphs, level, &TechNodeInstanceCollection::level);
    if (found != graphs.end())
        ActivateSubgraph(int(found - graphs.begin()));
}

void GraphViewMainController::ActivateSubgraph(int index)
{
    const auto& graphs = model->nodeCollections();
    if (graphs.empty())
        return;
    // An empty list has to be ruled out before, as the upper bound would be -1. With 4 ages, 4
    // becomes 3 and -1 becomes 0.
    currIndex = std::clamp(index, 0, int(graphs.size()) - 1);
    auto& shown = subgraphs[currIndex];
    if (!shown)
    {
        shown = &engine::Copy(*subgraphTemplate, subgraphRoot.get());
        shown->Initialize(graphs[size_t(currIndex)]);
    }
    for (auto& [place, subgraph] : subgraphs)
        subgraph->object().active(place == currIndex);
    // Another page can have another size, so the layout is brought up to date before the scroll
    // position is set.
    engine::Layout::Run();
    scrollRect->position({0, 1});
    ShowHeader();
}

// The bonus age isn't shown before it has begun.
bool GraphViewMainController::IsHidden(const TechNodeInstanceCollection& graph)
{
    const TechNodeInstance& first = *graph.instances.front();
    return first.isBonusStage() && first.def->bonusStageLevel() == 0;
}

void GraphViewMainController::ShowHeader()
{
    const auto& graphs = model->nodeCollections();
    const TechLevel level = graphs[size_t(currIndex)].level, now = model->currLevel();
    const std::string age = fmt::format("{} ({})", CultureManager::Localize(level),
        CultureManager::Tr::ui(level > now   ? "Future"
                               : level < now ? "Past"
                                             : "Present"));
    techLevelLabel->text(level > now ? fmt::format("<color=grey>{}</color>", age) : age);
    const size_t next = size_t(currIndex) + 1;
    // The bounds are tested first: on the last of 4 ages next is 4, and graphs[4] is not read.
    forwardTechLevelButton->interactable(next < graphs.size() && !IsHidden(graphs[next]));
    backwardTechLevelButton->interactable(currIndex > 0);
}

void GraphViewMainController::ShowUnusedScores()
{
    const Data::GeneralCurrency scores = model->unusedScores();
    unusedScoreSurvivalValue->text(std::to_string(scores.survival));
    unusedScoreProsperityValue->text(std::to_string(scores.prosperity));
    unusedScoreCultureValue->text(std::to_string(scores.culture));
}
