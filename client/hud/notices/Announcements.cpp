/*
 * Turns events of the technology and mission services, and of the player's own status, into
 * translated notices with a sound. OnCreate subscribes the handlers, which decide whether an event
 * is news and send the text through GameSession::notified, where InGameNotificationController
 * picks it up. The handlers for tech levels and for the status compare an event with what the
 * previous one left in the fields, so they depend on getting the events in order.
 */
#include "client/hud/notices/Announcements.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/ITutorialService.h"
#include "client/session/outcome/AgeUtils.h"

using namespace Game::Services;
using Game::ServiceLocator;
using Tr = CultureManager::Tr;

void Announcements::OnCreate()
{
    // A service that can't be had is skipped, and its notices just don't appear.
    if (auto* technology = ServiceLocator::Get<ITechnologyService>())
    {
        Listen(technology->onTechNodeCompleted, &Announcements::OnTechNodeCompleted);
        Listen(technology->onTechLevelChanged, &Announcements::OnTechLevelChanged);
    }
    if (auto* missions = ServiceLocator::Get<IMissionService>())
    {
        Listen(missions->onActiveMissionsAdded, &Announcements::OnMissionsAdded);
        Listen(missions->onMissionCompleted, &Announcements::OnMissionCompleted);
    }
    if (auto* tutorial = ServiceLocator::Get<ITutorialService>())
        Listen(tutorial->onIntroStateChanged, [this](auto&) { missionsAreClosed = true; });
    Listen(Game::PlayerManager::Current().onSelfStatusChanged, &Announcements::OnStatus);
}

void Announcements::Tell(const std::string& text, const std::string& sound)
{
    // While nothing else waits, the notice stays for 10 seconds; otherwise it makes way after 5,
    // or once its sound is over.
    GameSession::Current().notified({.Message = text,
        .Language = GlobalSettingsManager::Current().firstLanguage(),
        .MinShowTime = 5,
        .MaxShowTime = 10,
        .Sound = sound});
}

// What the tribe knew before the player came is no news.
void Announcements::OnTechNodeCompleted(ITechnologyService::Node node)
{
    const GameSession& session = GameSession::Current();
    if (session.hasJoined && !session.tutorialMode)
        Tell(fmt::format("{}\n{}",
                 CultureManager::Format(Tr::ui("Your tribe has discovered {0:name_of_discovery}!"), Tr::tech(*node)),
                 Tr::ui("More crafting recipes and missions have been unlocked.")),
            "tribe_new_stage_clip");
}

void Announcements::OnTechLevelChanged(TechLevel level)
{
    if (GameSession::Current().tutorialMode)
        return;
    // The new level is stored before the checks below, so a fall is remembered too, and climbing
    // back counts as an advance. On the first call there is no earlier level, and value_or makes
    // both the same.
    TechLevel before = std::exchange(lastHandledTechAge, level).value_or(level);
    if (!firstAgeNotificationShown)
    {
        // TechLevel::None doesn't use up the greeting: None followed by a real level gives silence
        // and then the welcome. The welcome stands in for the congratulation at that step, hence
        // the return.
        firstAgeNotificationShown = level != TechLevel::None;
        if (firstAgeNotificationShown)
            Tell(CultureManager::Format(
                     Tr::ui("You have joined a {0:current age} tribe."), CultureManager::Localize(level)),
                "self_joined_tribe_clip");
        return;
    }
    if (level <= before)
        return;
    Age ageBefore = AgeUtils::GetAge(before), age = AgeUtils::GetAge(level);
    // A step within one age names the two levels; a step into another age names the ages and has
    // its own clip. Several levels gained at once make a single notice.
    if (age == ageBefore)
        Tell(CultureManager::Format(Tr::ui("Congratulations! Your tribe has fulfilled all goals for {0:previous tech "
                                           "level}. You are now advancing to {1:current tech level}."),
                 CultureManager::Localize(before), CultureManager::Localize(level)),
            "tribe_new_stage_clip");
    else
        Tell(CultureManager::Format(Tr::ui("Fantastic! Your tribe has fulfilled all goals for the {0:previous age} and "
                                           "is now entering the {1:current age}."),
                 CultureManager::Localize(ageBefore), CultureManager::Localize(age)),
            "tribe_new_age_clip");
}

void Announcements::OnMissionsAdded(const Missions& missions)
{
    // An empty batch would otherwise be told as 0 new missions.
    if (!missions.empty() && !missionsAreClosed)
        Tell(CultureManager::Format(Tr::ui("{0} new missions are available!"), int(missions.size())),
            "new_missions_clip");
}

void Announcements::OnMissionCompleted(const Mission& mission, const std::string&, const std::string&)
{
    // Missions of other types are completed without a notice.
    if (mission->Type() == Game::MissionSystem::MissionType::Tribe)
        Tell(CultureManager::Format(
                 Tr::ui("Your tribe has completed the mission {0:mission name}!"), Tr::mission(mission->Name())),
            "tribe_mission_completed_clip");
}

void Announcements::OnStatus(const Protocol::Changes::HumanoidStatus& status)
{
    using enum Protocol::Changes::HumanoidStatus::DebuffType;
    bool hasTribeTime = std::ranges::none_of(status.debuffs, [](auto& debuff) { return debuff.Type == NoTribeTime; });
    // Tells the loss, not the lack: with tribe time going yes, no, no, yes, no, the notice comes
    // at the second and the fifth status. The exchange stores the new state in either case, so
    // repeats stay silent.
    if (std::exchange(hadTribeTime, hasTribeTime) && !hasTribeTime)
        GameSession::Current().notified(
            {.Message = Tr::ui(
                 "The tribe's life force has run out! If no-one activates a blessing soon, everybody will die."),
                .MinShowTime = 1,
                .MaxShowTime = 5,
                .Sound = "tribe_no_time_clip"});
}
