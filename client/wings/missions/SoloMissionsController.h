#pragma once

#include "client/panels/missions/MissionViewController.h"
#include "client/wings/missions/OfferedMissions.h"
#include "engine/ui/Button.h"

// A mission with the button that takes it on or gives it up.
class SoloMissionController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(view, pickUpButton, abandonButton)); }
    engine::Ref<MissionViewController> view;
    engine::Ref<engine::Button> pickUpButton, abandonButton;
};

// What a single player could do, and what he has taken on. While there is one of those, no other can be taken on.
class SoloMissionsController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;

private:
    using Missions = Game::Services::IMissionService::Missions;
    struct Offer
    {
        std::string name, target;
        int count = 1, survival = 0;
        void Describe(engine::Fields& fields) { fields(NAMED(name, target, count, survival)); }
    };
    void Add(const Missions& missions, engine::SceneObject& section);
    void Remove(const Missions& missions);
    void AllowPickUp();

    engine::Ref<engine::SceneObject> activeRoot, availableRoot;
    engine::Ref<SoloMissionController> missionTemplate;
    std::vector<Offer> offers;
    OfferedMissions service;
};
