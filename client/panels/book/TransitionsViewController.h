#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/panels/book/FullTransitionView.h"

// A list of ways to make something. What they need besides is added: a holder for what hands can't carry, a container
// for water and grain.
class TransitionsViewController : public engine::Component
{
public:
    using Action = FullTransitionView::Action;
    using Player = FullTransitionView::Player;

    void Init(const Player& player, HintBookPreviewButton::Clicked onObjectClick);
    void Clear();
    void AddTransition(const Action& transition);
    // Only the one, for a certain thing; what the player doesn't know is shown unless `currentTech` is set.
    void AddSimpleTransition(const Action& transition, uint32_t item, bool currentTech);
    int count() const { return int(entries.size()); }
    void Show(bool shown) { object().active(shown); }

    void Describe(engine::Fields& fields) override;

private:
    using SingleTargetAction = Data::Actions::SingleTargetAction;

    void AddEntry(const Action& transition, uint32_t onlyObject = 0, bool currentTech = true);
    void AddContainerTransitions(const SingleTargetAction& transition);
    void AddHolderTransition(uint32_t item);
    void ToggleSimpleDescription();
    void RefreshSimpleDescription();

    engine::Ref<engine::SceneObject> transitionsView, separatorPrefab;
    engine::Ref<FullTransitionView> transitionViewPrefab;
    engine::Ref<SkinnableButton> simpleDescriptionToggle;

    const Player* player = nullptr;
    HintBookPreviewButton::Clicked onObjectClick;
    std::vector<engine::Ref<FullTransitionView>> entries;
    bool showSimpleDescriptionText = true;
};
