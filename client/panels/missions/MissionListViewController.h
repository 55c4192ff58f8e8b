#pragma once

#include "client/panels/missions/MissionViewController.h"

// The missions of the tribe, in the order in which they came, and the age that they belong to.
class MissionListViewController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    using Missions = Game::Services::IMissionService::Missions;

    void OnAdded(const Missions& missions);
    void OnRemoved(const Missions& missions);
    void OnChanged(const Missions& missions);
    MissionViewController* Find(const MissionViewController::Mission& mission) const;
    void SetTutorialNameAndDescription(const std::string& part);

    engine::Ref<engine::Text> ageNameLabel, descriptionText;
    engine::Ref<engine::SceneObject> activeRoot, emptyNote;
    engine::Ref<MissionViewController> missionViewPrefab;
    std::vector<engine::Ref<MissionViewController>> rows;
};
