/*
 * Lets the owner of a tribe switch public and guest access and hand out codes. Only the tribe's id
 * is kept; the tribe itself is looked up in the current list of owned tribes when it is needed.
 * The toggles and the renewal of the guest code share one path: a request through Change, its
 * answer handed to the lobby, then RefreshGuestCodeInfo sets the controls from that list. Codes
 * for new members go to a pop-up instead.
 */
#include "client/lobby/members/TribeSettingsController.h"

#include "client/core/text/CultureManager.h"
#include "client/head/HeadService.h"
#include "client/kit/dialogs/PopUpController.h"
#include "engine/input/SdlInput.h"

using Tr = CultureManager::Tr;

// The longest wait for an answer, to a changed setting as well as to a request for a code.
constexpr double patience = 60; // seconds

void TribeSettingsController::Describe(engine::Fields& fields)
{
    fields(NAMED(titleText, friendCodeDescription, publicAccessDescription, publicAccessToggle,
        enableGuestCodeDescription, enableGuestCodeToggle, guestCodeDetailRoot, guestCodeValue));
    fields.Operation("BackToTribe", &TribeSettingsController::BackToTribe);
    fields.Operation("CopyGuestCode", &TribeSettingsController::CopyGuestCode);
    fields.Operation("OnCreateFriendCodeClicked", &TribeSettingsController::OnCreateFriendCodeClicked);
    fields.Operation("OnRegenerateGuestCodeClicked", &TribeSettingsController::OnRegenerateGuestCodeClicked);
}

void TribeSettingsController::OnCreate()
{
    Listen(publicAccessToggle->changed, &TribeSettingsController::OnPublicAccessToggled);
    Listen(enableGuestCodeToggle->changed, &TribeSettingsController::OnGuestAccessToggled);
}

void TribeSettingsController::Show(const ILobby::Tribe& tribe)
{
    object().active(true);
    tribeId = tribe->tribeId;
    titleText->text(CultureManager::Format(Tr::ui("Settings for '{0}'"), tribe->tribeDisplayName()));
    friendCodeDescription->text(CultureManager::Format(Tr::ui("create_member_code_desc"), "\n"));
    publicAccessDescription->text(CultureManager::Format(Tr::ui("enable_public_access_desc"), "\n"));
    enableGuestCodeDescription->text(CultureManager::Format(Tr::ui("enable_guest_code_desc"), "\n"));
    RefreshGuestCodeInfo();
}

ILobby::Tribe TribeSettingsController::tribe() const
{
    for (const ILobby::Tribe& own : TribeSlotManager::Current().ownedTribes)
        if (own->tribeId == tribeId)
            return own;
    return nullptr;
}

void TribeSettingsController::BackToTribe()
{
    // The tribe may have left the owned list while this panel was open; then there are no details
    // to go back to.
    if (const ILobby::Tribe known = tribe())
        lobby().ViewTribesDetailsAndControl(known, false);
    else
        lobby().OnStartLife();
}

// --- Who comes without an invitation, and guests

void TribeSettingsController::RefreshGuestCodeInfo()
{
    const ILobby::Tribe known = tribe();
    // Without the tribe the controls keep what they showed before.
    if (!known)
        return engine::Log::Error("Oops, tribe {} cannot be found in the owned tribe list", tribeId);
    const std::optional<GuestInvitationCode> guests = known->guestCode();
    const bool takesGuests = guests && guests->enabled;
    // Set without notifying, or the toggle's handler would send the value just read back as a new
    // request. It shows the reverse of the field: requireInvitation true means the toggle is off.
    publicAccessToggle->isOn(!known->requireInvitation, engine::Notify::No);
    enableGuestCodeToggle->isOn(takesGuests, engine::Notify::No);
    guestCodeDetailRoot->active(takesGuests);
    // Emptied while guests are off, as CopyGuestCode copies whatever stands here.
    guestCodeValue->text(takesGuests ? guests->code : "");
}

void TribeSettingsController::OnPublicAccessToggled(bool enable)
{
    lobby().Start(Change(HeadService::EnablePublicAccessForTribe(tribeId, enable)));
}

void TribeSettingsController::OnGuestAccessToggled(bool enable)
{
    lobby().Start(Change(HeadService::EnableGuestAccessForTribe(tribeId, enable)));
}

void TribeSettingsController::OnRegenerateGuestCodeClicked()
{
    lobby().Start(Change(HeadService::RecreateGuestInvitationCode(tribeId)));
}

engine::Routine TribeSettingsController::Change(Asking<PlayerAwareTribesDTO> request)
{
    // The result is passed on whole, failed or not, and the controls are set either way. If public
    // access was switched on but the list still has requireInvitation true, the toggle goes back
    // to off.
    lobby().OnRecvTribesData(co_await lobby().Wait(std::move(request), patience));
    RefreshGuestCodeInfo();
}

void TribeSettingsController::CopyGuestCode() { engine::SdlInput::clipboard(guestCodeValue->text()); }

// --- Codes for new members

void TribeSettingsController::OnCreateFriendCodeClicked()
{
    // A click while the lobby is busy with a blocking action does nothing, so requests for codes
    // don't pile up.
    if (!lobby().hasBlockingAction())
        lobby().Start(CreateFriendCode());
}

engine::Routine TribeSettingsController::CreateFriendCode()
{
    lobby().popUpController().Show(Tr::ui("Requesting code..."), "", "", {});
    const auto details = co_await lobby().Wait(HeadService::CreateFriendInvitationCode(tribeId), patience);
    // Closed before the outcome is told: ShowFriendCode uses the same pop-up, and closing later
    // would take the code away.
    lobby().popUpController().Close();
    // The HTTP status for too many requests. It has a text of its own, as trying again at once
    // wouldn't help.
    constexpr int tooManyRequests = 429;
    if (details)
        ShowFriendCode(details->invitationCode);
    else if (details.status() == tooManyRequests)
        lobby().Tell("You have created too many invitation codes today. Please try again tomorrow.");
    else
        lobby().Tell(details.reason("Network problem. Please try again later."));
}

// Stays when it is copied. Whoever reads the code can come in, so it isn't logged.
void TribeSettingsController::ShowFriendCode(const std::string& code)
{
    lobby().popUpController().Show(
        {.text = CultureManager::Format(Tr::ui("member_code_created_desc"), "\n") + "\n<size=44>" + code + "</size>",
            .acceptText = Tr::ui("Copy"),
            .rejectText = Tr::ui("Close"),
            .secret = true},
        [this, code](PopUpController::Result result, auto&)
        {
            // Any other result ends it here, while Copy opens the pop-up again with the same code.
            // The callback holds its own copy of the code, as the parameter is gone by the time
            // the player answers.
            if (result != PopUpController::Accepted)
                return;
            engine::SdlInput::clipboard(code);
            ShowFriendCode(code);
        });
}
