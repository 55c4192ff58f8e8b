/*
 * Gives progressive creation access to the GameSession, looking things up at each call instead of
 * keeping copies.
 */
#pragma once

#include "client/services/GameSession.h"
#include "client/services/IProgressiveCreationService.h"

namespace Game::Services
{

class ProgressiveCreationService : public virtual IProgressiveCreationService
{
public:
    explicit ProgressiveCreationService(GameSession& session) : session(session) {}

    // Null when the session has no function for making panels, so callers must check the result.
    IProgressiveCreationPanel* create(const std::string& result) override
    {
        return session.createProgressivePanel ? session.createProgressivePanel(result) : nullptr;
    }
    const IActionProvider* actions() const override { return session.actions.get(); }
    IClientCmdHandler& cmdHandler() override { return *session.commands; }

private:
    GameSession& session;
};

} // namespace Game::Services
