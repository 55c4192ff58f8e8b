/*
 * Reads once, at the start of the scene, why the player was turned away, and puts the translated
 * reason on the screen. The reason comes from the current PlayerRejectionInfoManager, and its
 * number picks the text from a table. After a pause the OK button begins to work and loads the
 * lobby.
 */
#include "client/lobby/RejectionUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/session/outcome/PlayerRejectionInfoManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

using Reason = PlayerRejectionInfoManager::ERejectionReason;
using Tr = CultureManager::Tr;

// By reason, from 1 on.
static constexpr std::string_view reasons[] = {
    "Server Shutdown",
    "Server Full",
    "Data Backup in Progress{0: new line}Try Again Later",
    "Network problem. Please try again later.",
    "Unknown error",
    "Invalid Ticket",
    "Ticket Required",
    "Version Mismatch",
    "Invitation Recalled",
    "Internal error",
    "Too many guest players",
    "Life already in progress",
    "Unknown error",
    "The connection timed out",
    "The server has encountered an error",
    "", // as the scene says
    "Insufficient spirit fragments",
    "Invalid Timestamp",
    "You are banned from this tribe",
    "You have been kicked from this tribe. {0}You can try again later.",
    "The clan has died out",
};

void RejectionUIController::Describe(engine::Fields& fields) { fields(NAMED(titleText, reasonValueText, okButton)); }

void RejectionUIController::OnStart()
{
    const PlayerRejectionInfoManager& info = PlayerRejectionInfoManager::Current();
    if (info.observerMode)
        titleText->text(Tr::ui("Unsuccessful"));
    // The code of the socket error goes to the log alone; the player reads the text from the
    // table.
    if (info.rejectionReason == Reason::SocketException)
        engine::Log::Warning("Fail to born with socket error: {}", info.exceptionCode);
    // Reason 2 becomes index 1, "Server Full". Reason 0 wraps round to the largest size_t and
    // fails the range check, so the scene's own text stays, as it does for an empty entry.
    size_t number = size_t(info.rejectionReason) - 1;
    if (number < std::size(reasons) && !reasons[number].empty())
    {
        std::string text = Tr::ui(reasons[number]);
        // Without a translation the English key is shown. The "\n" fills placeholder 0, which
        // breaks the backup message into two lines.
        reasonValueText->text(CultureManager::Format(text.empty() ? std::string(reasons[number]) : text, "\n"));
    }
    Start(AcceptClicks());
}

// Whoever was still clicking in the game has time to read.
engine::Routine RejectionUIController::AcceptClicks()
{
    co_await engine::Seconds(1);
    Listen(okButton->clicked, &RejectionUIController::OnClicked);
}

void RejectionUIController::OnClicked() { engine::Runtime::Current().LoadScene("tempLobby"); }
