#pragma once

#include "client/core/definitions/TechNodeDefBank.h"
#include "client/services/ServiceLocator.h"
#include "engine/event/Event.h"

namespace Game
{

// How far the tribe has come with a node.
struct TechNodeStatus
{
    Data::GeneralCurrency progress;
};

} // namespace Game

namespace Game::Services
{

// The tribe's technology tree: how far it has come and who works on what. Nodes may be none where it says so.
struct ITechnologyService
{
    using Node = std::shared_ptr<const Data::TechNodeDef>;

    virtual ~ITechnologyService() = default;

    virtual const Data::TechNodeDefBank* techNodeDefBank() const = 0; // none until the server has sent it
    virtual TechLevel currTechLevel() const = 0;
    virtual Data::GeneralCurrency unusedScores() const = 0;
    virtual float techNodeProgressScaler() const = 0;
    virtual bool isTechNodeCompleted(const Data::TechNodeDef& def) const = 0;
    virtual Node getTechNodeSelection(uint64_t playerId) const = 0; // or none

    engine::Event<TechLevel> onTechLevelChanged;
    engine::Event<Node> onTechNodeCompleted;
    engine::Event<Node, TechNodeStatus> onTechNodeUpdated;
    engine::Event<uint64_t, Node> onTechNodeSelected; // the player, and the node or none
    engine::Event<Data::GeneralCurrency> onUnusedScoreChanged;
    engine::Event<float> onTechNodeProgressScalerChanged;
};

} // namespace Game::Services
