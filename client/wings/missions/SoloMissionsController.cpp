/*
 * Shows the missions of its own service as rows in two sections, one for offers and one for what
 * is active. A click only calls the service; the service's events then destroy and create the
 * rows. So the lists in the service lead, and the rows follow.
 */
#include "client/wings/missions/SoloMissionsController.h"

using namespace Game::MissionSystem;

void SoloMissionsController::Describe(engine::Fields& fields)
{
    fields(NAMED(activeRoot, availableRoot));
    fields("mission", missionTemplate);
    fields("offer", offers);
}

void SoloMissionsController::OnStart()
{
    Listen(service.onAvailableMissionsAdded, [this](const Missions& missions) { Add(missions, *availableRoot); });
    Listen(service.onActiveMissionsAdded, [this](const Missions& missions) { Add(missions, *activeRoot); });
    Listen(service.onAvailableMissionsRemoved, &SoloMissionsController::Remove);
    Listen(service.onActiveMissionsRemoved, &SoloMissionsController::Remove);
    std::vector<MissionDefinition> definitions;
    for (const Offer& offer : offers)
        definitions.push_back(
            {MissionType::Solo, offer.name, {{offer.target, offer.count}}, {.survival = offer.survival}});
    // Offer announces the missions at once, so the listeners above must be in place or the first
    // rows would be missing.
    service.Offer(std::move(definitions));
}

void SoloMissionsController::Add(const Missions& missions, engine::SceneObject& section)
{
    for (auto& mission : missions)
    {
        SoloMissionController& row = engine::Copy(*missionTemplate, &section);
        row.view->Init(mission, [](uint32_t) {});
        // Offered missions have id 0 and active ones count from 1, so exactly one of the two
        // buttons shows.
        const bool taken = mission->InstanceId > 0;
        row.pickUpButton->object().active(!taken);
        row.abandonButton->object().active(taken);
        Listen(row.pickUpButton->clicked, [this, mission] { service.PickUpMission(mission->Name()); });
        // The captured pointer is the service's own object, which AbandonMission needs because it
        // compares addresses.
        Listen(row.abandonButton->clicked, [this, mission] { service.AbandonMission(*mission); });
    }
    AllowPickUp();
}

void SoloMissionsController::Remove(const Missions& missions)
{
    // The event doesn't say which list it came from, so both sections are searched.
    for (engine::SceneObject* section : {activeRoot.get(), availableRoot.get()})
        section->ForEach<SoloMissionController>(engine::Inactive::Include,
            [&](SoloMissionController& row)
            {
                if (std::ranges::find(missions, row.view->mission()) != missions.end())
                    engine::Destroy(&row.object());
            });
    AllowPickUp();
}

void SoloMissionsController::AllowPickUp()
{
    // Any child counts as an active mission, so activeRoot must hold nothing but rows. Picking up
    // A from A and B removes A's row, adds one here and thereby locks B.
    const bool free = activeRoot->children().empty();
    availableRoot->ForEach<SoloMissionController>(
        engine::Inactive::Include, [free](SoloMissionController& row) { row.pickUpButton->interactable(free); });
}
