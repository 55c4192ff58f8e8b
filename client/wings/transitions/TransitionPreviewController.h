#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/wings/transitions/TransQuaterController.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/ScrollView.h"

// Slides in beside or below what else there is, and tells of an object of the older model what it is used for, or how
// it is made. A click on an object leads on to that one, and there is a way back.
class TransitionPreviewController : public engine::Component
{
public:
    enum class EPickedLocation
    {
        HandHeld,
        OnGround,
        Ingredient
    };

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override { PopulateDelayedQueue(); }
    void OnFrame() override;

    void Display(int objectId, EPickedLocation location);
    void GoBack();
    void visible(bool value);

private:
    struct HistoryPoint
    {
        int objectId = 0; // 0: none
        EPickedLocation location = EPickedLocation::HandHeld;
    };
    void Show(HistoryPoint point);
    void ShowHowMade(int objectId); // after a click on it
    void PopulateDelayedQueue();
    void ShowHeader();
    void AddCard();
    void Arrange(bool lying);
    void Slide();

    engine::Ref<TransQuaterController> transQuaterPrefab;
    engine::Ref<engine::GridLayout> activeQuaterRoot;
    engine::Ref<engine::Element> uiPanel;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Text> headerText;
    engine::Ref<TransElementController> subjectElement;
    engine::Ref<SkinnableButton> goBackButton;
    engine::Ref<engine::AudioSource> clickAudio;

    HistoryPoint subject;
    std::vector<HistoryPoint> history;
    std::deque<TransitionManager::Transition> delayed; // one card a frame
    bool isVisible = false;
    float hidden = 1; // 0: it is there, 1: beyond the edge
    std::optional<bool> landscape;
};
