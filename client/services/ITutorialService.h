#pragma once

#include "engine/event/Event.h"

namespace Game::Services
{

// Passes on how far the introduction of the tutorial has come.
struct ITutorialService
{
    virtual ~ITutorialService() = default;
    virtual void informIntroStateChanged(const std::string& state) = 0;
    engine::Event<const std::string&> onIntroStateChanged;
};

} // namespace Game::Services
