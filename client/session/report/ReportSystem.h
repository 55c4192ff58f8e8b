#pragma once

#include "client/contracts/IPopUp.h"
#include "client/contracts/ReactionContext.h"
#include "client/services/IReportSystem.h"
#include "client/services/PlayerReport.h"
#include "engine/base/Living.h"
#include "engine/time/Routine.h"

struct IClientCmdHandler;
namespace Game::Services
{
struct IPlayerService;
}

namespace Game::Report
{

// The reports of one session. While the player writes one the own character is kept safe; one is sent at a time.
class ReportSystem : public virtual IReportSystem, public engine::RoutineHost
{
public:
    ReportSystem(IClientCmdHandler& commands, Services::IPlayerService& player, IReportMenu& menu, IPopUp& popUp);
    ~ReportSystem() override;

    void Report(IObject* target) override;
    void Report(uint64_t playerId, const std::string& firstName, const std::string& lastName,
        const std::string& chatLine) override;

private:
    void OnSubmitReport(const PlayerReport& report);
    engine::Routine Submit(PlayerReport report);
    void OnReportSubmitted(ActionFailureReason reason);

    IClientCmdHandler& commands;
    engine::Ref<IReportMenu> menu;
    engine::Ref<IPopUp> popUp;
    bool isSubmitting = false; // until the server answers
    engine::Connection visibility, submissions, answers;
};

} // namespace Game::Report
