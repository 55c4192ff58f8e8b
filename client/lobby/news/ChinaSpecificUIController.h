#pragma once

#include "client/lobby/ILobby.h"
#include "client/lobby/news/NoticeUIControl.h"

// What this edition adds to the lobby: announcements, the version, and the operator's registration. The calendar of
// rewards is LobbyRewards, the legal links are LegalPageLinks.
class ChinaSpecificUIController : public engine::Component
{
public:
    void OnShowAnnouncementClicked();
    void OnConfirmPolicyAgreement(); // of the line about the policies, which itself stays

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    engine::Routine ShowAnnouncements();
    void TryFetchAnnouncement();

    engine::Ref<engine::Text> versionText, registrationText;
    engine::Ref<engine::SceneObject> confirmPolicyButton;
    engine::Ref<NoticeUIControl> annoucementUI;
};
