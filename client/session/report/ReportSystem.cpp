/*
 * Takes a report from the menu to the server and shows how it went. Report opens the menu unless a
 * pop-up is showing, and the menu's submit event starts the routine Submit, which sends the report
 * and puts up a progress pop-up. The player service's answer replaces that with the result. The
 * flag isSubmitting spans the time from the submit to the answer.
 */
#include "client/session/report/ReportSystem.h"

#include "client/core/text/CultureManager.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/people/HumanoidController.h"
#include "client/services/IClientCmdHandler.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"
#include "engine/base/Log.h"

namespace Game::Report
{

using Tr = CultureManager::Tr;

ReportSystem::ReportSystem(
    IClientCmdHandler& commands, Services::IPlayerService& player, IReportMenu& menu, IPopUp& popUp)
    : commands(commands), menu(&menu), popUp(&popUp)
{
    // The character is suspended when the menu appears and released when it goes, however it was
    // closed.
    visibility = menu.onMenuVisibleChanged.Add([&commands](bool visible) { commands.PlayerSuspend(visible); });
    submissions = menu.onSubmitReport.Add(this, &ReportSystem::OnSubmitReport);
    answers = player.onReportSubmitted.Add(this, &ReportSystem::OnReportSubmitted);
    ServiceLocator::Register<IReportSystem>(*this);
}

ReportSystem::~ReportSystem() { ServiceLocator::UnRegister<IReportSystem>(); }

void ReportSystem::Report(IObject* target)
{
    // A person is reported by id and name, with no chat line; any other target is passed to the
    // menu as an object.
    if (auto* person = dynamic_cast<HumanoidController*>(target))
        Report(person->instanceId(), person->givenName(), person->familyName(), "");
    else if (!popUp->isShowing())
        menu->ShowAgainstObject(target);
}

void ReportSystem::Report(
    uint64_t playerId, const std::string& firstName, const std::string& lastName, const std::string& chatLine)
{
    constexpr int nameOnly = -1;
    if (!popUp->isShowing())
        menu->ShowAgainstPlayer(playerId, ObjectUtils::GetDisplayForPlayer(firstName, lastName, nameOnly), chatLine);
}

void ReportSystem::OnSubmitReport(const PlayerReport& report)
{
    // Sets the flag and tests its old value in one step, so a second click before the answer sends
    // nothing.
    if (std::exchange(isSubmitting, true))
        return engine::Log::Information("a submit is in progress, ignore the click");
    Start(Submit(report));
}

// The report is taken by value because the routine can go on after the event's reference has
// ended.
engine::Routine ReportSystem::Submit(PlayerReport report)
{
    co_await engine::Until([this] { return !popUp->isShowing(); });
    commands.PlayerReport(report);
    menu->Close();
    popUp->Show(Tr::ui("reportsys_submitting"), "", "", {});
}

void ReportSystem::OnReportSubmitted(ActionFailureReason reason)
{
    // Progress and result share one pop-up, so the first is closed before the second is shown.
    // Every reason but NONE gives the same failure text.
    isSubmitting = false;
    popUp->Close();
    popUp->Show(reason == ActionFailureReason::NONE ? Tr::ui("reportsys_submitted") : Tr::ui("reportsys_failed"),
        Tr::ui("OK"), "", {});
}

} // namespace Game::Report
