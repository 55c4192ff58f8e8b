#pragma once

#include "client/services/IClientCmdHandler.h"

struct IObject;
namespace Game
{
struct IActionProvider;
}

// The panel over something that players make bit by bit.
struct IProgressiveCreationPanel
{
    virtual ~IProgressiveCreationPanel() = default;

    virtual void SetupSize(const IObject* host, float totalCost) = 0; // none: it is a tile
    virtual void UpdateWorldPosition(engine::Vector3 position) = 0;
    virtual void UpdateProgress(float progress) = 0; // 0 to 1
    virtual void SetExpanded(bool expanded) = 0;     // with its button
    virtual void SetInteractable(bool interactable) = 0;
    virtual void SetEfficiencyPercent(int percent) = 0; // 0: as usual
    virtual void Close() = 0;                           // it is gone then

    engine::Event<> onCreateButtonClicked;
};

namespace Game::Services
{

// What the view of such a thing needs to let the player go on with it.
struct IProgressiveCreationService
{
    virtual ~IProgressiveCreationService() = default;

    virtual IProgressiveCreationPanel* create(const std::string& result) = 0; // for a full name; none without a screen
    virtual const IActionProvider* actions() const = 0;                       // none until the server has sent them
    virtual IClientCmdHandler& cmdHandler() = 0;
};

} // namespace Game::Services
