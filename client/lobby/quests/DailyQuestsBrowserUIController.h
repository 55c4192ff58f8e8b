#pragma once

#include "client/head/HeadService.h"
#include "client/lobby/LobbyPanels.h"
#include "client/lobby/life/DailyQuestUIController.h"

// The lobby's list of today's quests. It shows how far they are; they are claimed at the end of a life.
class DailyQuestsBrowserUIController : public engine::Component, public virtual IQuestsPanel
{
public:
    void Describe(engine::Fields& fields) override;
    void Show() override;

private:
    engine::Routine FetchQuests();
    void ShowInfo(const std::string& text);
    void ShowQuests(std::vector<DailyQuestInfo> quests);

    engine::Ref<engine::Text> headerText, infoText;
    engine::Ref<engine::SceneObject> infoPanel, questPanel, questRoot;
    engine::Ref<DailyQuestUIController> questTemplate;
    bool loaded = false;
};
