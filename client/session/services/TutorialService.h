#pragma once

#include "client/contracts/ServiceLocator.h"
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

class TutorialService : public virtual ITutorialService
{
public:
    void informIntroStateChanged(const std::string& state) override { onIntroStateChanged(state); }
};

} // namespace Game::Services
