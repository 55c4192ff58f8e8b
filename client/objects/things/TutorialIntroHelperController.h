#pragma once

#include "client/objects/IInitializable.h"
#include "client/objects/InstancedObject.h"
#include "client/services/ITutorialService.h"
#include "client/services/ServiceLocator.h"

// Marks the thing whose states lead through the introduction of the tutorial: each is named like the page of the help
// that belongs to it.
class TutorialIntroHelperController : public engine::Component,
                                      public virtual IInitializable,
                                      public virtual engine::IResetable
{
public:
    bool initialized() const override { return stateChange.connected(); }
    void Initialize(InstancedObject& root) override
    {
        stateChange = root.onStateChanged.Add([](IObject&, const std::string& state) { Report(state); });
        Report(root.state());
    }
    void ResetInstance() override { stateChange.Disconnect(); }

private:
    static void Report(const std::string& state)
    {
        if (auto* tutorial = Game::ServiceLocator::Get<Game::Services::ITutorialService>())
            tutorial->informIntroStateChanged(state);
    }

    engine::Connection stateChange;
};
