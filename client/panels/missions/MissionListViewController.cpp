/*
 * Lists the active missions of the Tribe type under a heading that gives the age or, in the
 * tutorial, a text that follows the tribe's name. The mission service drives the rows through
 * three events: added missions get a row, removed ones lose it, and changed ones have their goals
 * refreshed in place. Find links a mission in an event to its row.
 */
#include "client/panels/missions/MissionListViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/services/GameSession.h"
#include "client/session/services/ITechnologyService.h"
#include "client/session/services/ITribeService.h"
#include "engine/scene/Runtime.h"

using namespace Game::Services;
using Game::ServiceLocator;
using Game::MissionSystem::MissionType;
using Tr = CultureManager::Tr;

void MissionListViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(ageNameLabel, descriptionText, activeRoot, emptyNote, missionViewPrefab));
}

void MissionListViewController::OnCreate()
{
    auto& missions = *ServiceLocator::Get<IMissionService>();
    Listen(missions.onActiveMissionsAdded, &MissionListViewController::OnAdded);
    Listen(missions.onActiveMissionsRemoved, &MissionListViewController::OnRemoved);
    Listen(missions.onMissionsChanged, &MissionListViewController::OnChanged);
    // The mode is read once, here, and only one of the two subscriptions is made, so the label has
    // a single writer.
    if (GameSession::Current().tutorialMode) // its part is the name of the tribe
        Listen(ServiceLocator::Get<ITribeService>()->onNameChanged,
            &MissionListViewController::SetTutorialNameAndDescription);
    else
        Listen(ServiceLocator::Get<ITechnologyService>()->onTechLevelChanged, [this](TechLevel level)
            { ageNameLabel->text(CultureManager::Localize(level, CultureManager::Stage::Show)); });
}

// The name serves as a text key: "camp" looks up "camp" for the title and "camp#desc" for the
// description.
void MissionListViewController::SetTutorialNameAndDescription(const std::string& part)
{
    ageNameLabel->text(Tr::ui(part));
    const std::string description = part + "#desc";
    descriptionText->text(CultureManager::Format(Tr::ui(description), "\n"));
}

// Null is an ordinary result: the events also carry missions of other types, which have no row.
MissionViewController* MissionListViewController::Find(const MissionViewController::Mission& mission) const
{
    auto found = std::ranges::find_if(rows, [&](auto& row) { return row->mission() == mission; });
    return found == rows.end() ? nullptr : found->get();
}

void MissionListViewController::OnAdded(const Missions& missions)
{
    for (auto& mission : missions)
        if (mission->Type() == MissionType::Tribe)
        {
            MissionViewController& row = engine::Copy(*missionViewPrefab, activeRoot.get());
            // The handler captures nothing, so it does not depend on this list.
            row.Init(mission, [](uint32_t id) { SlideoutViewController::Current().ShowInHintBook(id); });
            rows.emplace_back(&row);
        }
    // The rows are what counts, not the batch: if it held only missions of other types, the note
    // stays.
    emptyNote->active(rows.empty());
}

void MissionListViewController::OnRemoved(const Missions& missions)
{
    for (auto& mission : missions)
        if (MissionViewController* row = Find(mission))
        {
            // Taken out before the object is destroyed, since Find dereferences each remaining row
            // when it looks for the next mission.
            std::erase(rows, row);
            engine::Destroy(&row->object());
        }
    emptyNote->active(rows.empty());
}

void MissionListViewController::OnChanged(const Missions& missions)
{
    // Only the goals are redrawn; title, rewards and time remain as Init set them.
    for (auto& mission : missions)
        if (MissionViewController* row = Find(mission))
            row->UpdateGoals();
}
