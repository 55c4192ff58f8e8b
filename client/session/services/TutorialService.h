/*
 * Passes the intro state straight on to the listeners and keeps no copy.
 */
#pragma once

#include "client/services/ITutorialService.h"

namespace Game::Services
{

class TutorialService : public virtual ITutorialService
{
public:
    void informIntroStateChanged(const std::string& state) override { onIntroStateChanged(state); }
};

} // namespace Game::Services
