/*
 * Shows the version and the registration number, remembers that the policies were agreed to, and
 * opens the announcements on a click. Such a click first lets TryFetchAnnouncement refresh what is
 * out of date, then waits for a running fetch, and only then do the panels make way for the
 * notices.
 */
#include "client/lobby/news/ChinaSpecificUIController.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/china/LegalPages.h"
#include "client/core/settings/VersionManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "engine/store/Preferences.h"

using Notices = ChinaSpecificAnnouncementManager;
using engine::Preferences;

static constexpr std::string_view kPolicyTag = "cnspecific.policyAgreement";

void ChinaSpecificUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(versionText, registrationText, annoucementUI, confirmPolicyButton));
    fields.Operation("OnConfirmPolicyAgreement", &ChinaSpecificUIController::OnConfirmPolicyAgreement);
    fields.Operation("OnShowAnnouncementClicked", &ChinaSpecificUIController::OnShowAnnouncementClicked);
}

void ChinaSpecificUIController::OnCreate()
{
    versionText->text("版本: " + VersionManager::binaryVersion());
    registrationText->text("<link=icp_code>ICP备案/许可证号：" + LegalPages::Read().icpNumber + "</link>");
    // There only until the player has confirmed once, as the stored preferences tell.
    confirmPolicyButton->active(!Preferences::Player().GetBool(kPolicyTag));
}

void ChinaSpecificUIController::OnConfirmPolicyAgreement()
{
    confirmPolicyButton->active(false);
    Preferences::Player().SetBool(kPolicyTag, true);
    Preferences::Player().Save();
}

// Those of the last five minutes are new enough. After a failure the next click asks again.
void ChinaSpecificUIController::TryFetchAnnouncement()
{
    using namespace std::chrono_literals;
    Notices& service = Notices::Current();
    const auto age = clock().utc() - service.fetchedTime().time;
    // Notices of another region are replaced whatever their age. Otherwise a successful fetch 200
    // s ago is kept and one 301 s ago is repeated; after a failed one, more than 5 s must have
    // passed.
    if (service.fetchRegion() != Notices::GetCurrentFetchRegion() || age > (service.fetchSuccess() ? 300s : 5s))
        service.Fetch();
}

// The fetch runs in the shared manager, so its flag is watched here; as a routine, this wait can
// be given a time limit by the lobby.
static engine::Routine WaitForAnnouncements()
{
    co_await engine::Until([] { return !Notices::Current().isFetching(); });
}

void ChinaSpecificUIController::OnShowAnnouncementClicked() { Start(ShowAnnouncements()); }

engine::Routine ChinaSpecificUIController::ShowAnnouncements()
{
    constexpr double patience = 10; // seconds
    ILobby& lobby = *object().GetInParents<ILobby>();
    TryFetchAnnouncement();
    if (Notices::Current().isFetching())
        if (auto fetched = co_await lobby.Wait(WaitForAnnouncements(), patience); !fetched)
            co_return lobby.Tell(fetched.reason());
    // Comes after the wait, so that the open panels stay when it fails or takes too long.
    lobby.HidePanels();
    if (!annoucementUI->Show(Notices::Current().data()))
        NativeDialogs::Toast("暂无公告");
}
