#pragma once

#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/player/PlayerProfileUpdate.h"
#include "client/core/text/StringManager.h"
#include "client/map/WorldMap.h"
#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/CommitUpdates.h"
#include "client/protocol/changes/PlayerUpdates.h"
#include "client/protocol/changes/ServerGenericMessage.h"
#include "client/services/GameSession.h"

namespace Game::Services
{
class GameServices;
}

// Deals with what the server tells besides the world: the frame of each commit with the action that caused it, the
// catalogues, and what concerns the player. Much of it becomes a notice.
class SessionNews
{
public:
    SessionNews(MessageBroker& broker, WorldMap& map, GameSession& session, Game::Services::GameServices& services);

private:
    template <typename Record>
    using Message = MessagePayload<Record>;

    void OnActionDefinitions(const Message<Game::ActionsContainer>& message);
    void OnObjectDefinitions(const Message<DataObjectManager::Definitions>& message);
    void OnUniqueNameIds(const Message<Data::UniqueNameIds>& message);
    void OnInitializeCommit(const Message<Protocol::Changes::InitializeCommit>& message);
    void OnFinalizeCommit(const Message<Protocol::Changes::FinalizeCommit>& message);
    void OnConnected(const Message<Protocol::Changes::Connected>& message);
    void OnPlayerProfile(const Message<Protocol::Changes::PlayerProfileUpdate>& message);
    void OnReceivedNotification(const Message<Protocol::Changes::ServerGenericMessage>& message);
    void OnReceiveReviveOption(const Message<Protocol::Changes::ReviveOptionUpdate>& message);

    void ResumeSelf();
    void AnnounceBlessing(const ReactionContext& context);

    WorldMap& map;
    GameSession& session;
    Game::Services::GameServices& services;
    std::shared_ptr<const Game::ActionManager> actionProvider; // none until the server has sent its catalogue
    bool containsJoining = false;                              // this commit lets the player in
    std::vector<engine::Connection> subscriptions;
};
