#pragma once

#include "client/contracts/IProgressiveCreationService.h"
#include "client/session/SessionParts.h"

namespace Game::Services
{

class ProgressiveCreationService : public virtual IProgressiveCreationService
{
public:
    ProgressiveCreationService(IClientCmdHandler& cmdHandler, const SessionParts& parts)
        : _cmdHandler(cmdHandler), parts(parts)
    {
    }

    void SetActionProvider(std::shared_ptr<const IActionProvider> actions) { _actions = std::move(actions); }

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
    const IActionProvider* actions() const override { return _actions.get(); }
    IClientCmdHandler& cmdHandler() override { return _cmdHandler; }

private:
    IClientCmdHandler& _cmdHandler;
    const SessionParts& parts;
    std::shared_ptr<const IActionProvider> _actions;
};

} // namespace Game::Services
