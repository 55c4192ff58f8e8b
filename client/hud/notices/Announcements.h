/*
 * Declares the handlers that OnCreate subscribes, and the fields in which they remember earlier
 * events so as not to tell the same news twice.
 */
#pragma once

#include "client/protocol/changes/HumanoidStatus.h"
#include "client/services/GameSession.h"
#include "client/session/services/IMissionService.h"
#include "client/session/services/ITechnologyService.h"

// Turns what the tribe achieves, and what threatens it, into notices.
class Announcements : public engine::Component
{
public:
    void OnCreate() override;

private:
    using Mission = Game::Services::IMissionService::Mission;
    using Missions = Game::Services::IMissionService::Missions;

    void OnTechNodeCompleted(Game::Services::ITechnologyService::Node node);
    void OnTechLevelChanged(TechLevel level);
    void OnMissionsAdded(const Missions& missions);
    void OnMissionCompleted(const Mission& mission, const std::string& givenName, const std::string& familyName);
    void OnStatus(const Protocol::Changes::HumanoidStatus& status);
    static void Tell(const std::string& text, const std::string& sound);

    bool firstAgeNotificationShown = false;
    // Empty until the first level arrives outside the tutorial; levels that come during the
    // tutorial aren't recorded.
    std::optional<TechLevel> lastHandledTechAge;
    // Starts as true, so a player whose very first status already lacks tribe time is warned as
    // well.
    bool hadTribeTime = true;
    bool missionsAreClosed = false; // in the first lessons
};
