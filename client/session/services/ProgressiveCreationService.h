#pragma once

#include "client/contracts/IProgressiveCreationService.h"
#include "client/session/SessionParts.h"

namespace Game::Services
{

class ProgressiveCreationService : public virtual IProgressiveCreationService
{
public:
    ProgressiveCreationService(IClientCmdHandler& cmdHandler, const SessionParts& parts)
        : ownCmdHandler(cmdHandler), parts(parts)
    {
    }

    void SetActionProvider(std::shared_ptr<const IActionProvider> actions) { ownActions = std::move(actions); }

    IProgressiveCreationPanel* create(const std::string& result) override
    {
        IProgressiveCreationPanel* panel = nullptr;
        parts.ForEach(
            [&](ISessionPart& part)
            {
                if (!panel)
                    panel = part.CreateProgressiveContext(result);
            });
        return panel;
    }
    const IActionProvider* actions() const override { return ownActions.get(); }
    IClientCmdHandler& cmdHandler() override { return ownCmdHandler; }

private:
    IClientCmdHandler& ownCmdHandler;
    const SessionParts& parts;
    std::shared_ptr<const IActionProvider> ownActions;
};

} // namespace Game::Services
