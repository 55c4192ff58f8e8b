#pragma once

#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/lobby/life/DailyQuestUIController.h"
#include "client/lobby/life/QuestReward.h"
#include "client/lobby/life/SoulFragmentDepotTargetController.h"
#include "engine/draw/Screen.h"
#include "engine/ui/CanvasGroup.h"

// Tells how the life went that has just ended, lets the player claim the rewards for the quests that it fulfilled, and
// leads back to the lobby.
class DeathUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;

    void MoveToNextStage();
    static void QuitToLobby();

private:
    enum class EStage
    {
        initializing,
        showing_stats,
        showing_quests
    };
    using Quest = DailyQuestUIController::Quest;

    void OnOrientationChanged();
    void SetupStatsPanel();
    void AddCauseOfDeath();
    void AddStatsLine(const std::string& text, std::string_view icon);
    engine::Routine ShowOneByOne();
    void AddCreations();
    void SetupQuestsPanel();
    void AddQuest(const Quest& quest);
    engine::Routine ClaimReward(Quest quest, engine::Ref<DailyQuestUIController> row);
    engine::Routine ReplaceQuest(Quest quest, engine::Ref<DailyQuestUIController> row, bool adWatched);
    void UpdateOKButton();
    void FadeIn(engine::CanvasGroup& panel);

    engine::Ref<engine::Element> panel;
    engine::Vector2 landscapeCorner{0}, portraitCorner{0}; // of the panel, from the upper left one of the screen
    engine::Ref<engine::SceneObject> statsHorizLayout, statsVertLayout;
    engine::Ref<engine::AudioSource> sounds;
    engine::SoundClip farewell, tick;
    engine::Ref<engine::Text> titleText, okText;
    engine::Ref<engine::Button> okButton;
    engine::Ref<engine::CanvasGroup> statsPanel, questsPanel;
    engine::Ref<engine::SceneObject> statsElementRoot, creationElementRoot, dailyQuestsRoot;
    engine::Ref<engine::Text> lineTemplate;
    engine::Ref<HintBookPreviewButton> creationTemplate;
    engine::Ref<DailyQuestUIController> questTemplate;
    engine::Ref<SoulFragmentDepotTargetController> depot;
    engine::Ref<WatchAdToDoubleSoulPointsPopupController> adPopup;

    EStage stage = EStage::initializing;
    int claimableQuests = 0;
    int ongoingRequests = 0; // for the quests that take the place of those claimed
};
