/*
 * Builds the services of a session, connects them with each other and makes them reachable by
 * interface through the ServiceLocator. Registration records a matching removal for each
 * interface, and TearDown runs these and stops the keep-alive timer. The destructor calls TearDown
 * too, so the registrations end before the members are destroyed.
 */
#pragma once

#include "client/services/ServiceLocator.h"
#include "client/session/services/BlessingService.h"
#include "client/session/services/GroupChatService.h"
#include "client/session/services/KeepAliveService.h"
#include "client/session/services/MissionService.h"
#include "client/session/services/PlayerService.h"
#include "client/session/services/ProgressiveCreationService.h"
#include "client/session/services/TechnologyService.h"
#include "client/session/services/TribeService.h"
#include "client/session/services/TutorialService.h"

namespace Game::Services
{

// All services of one game session. Until its end they can be found through the ServiceLocator. What already refers to
// them may do so for as long as the scene lasts.
class GameServices
{
public:
    // Members are built in the order of their declaration, so technology, blessing and player
    // exist before the services that are given them.
    GameServices(MessageBroker& broker, GameSession& session)
        : technology(broker),
          mission(broker, *session.commands),
          tribe(broker),
          blessing(broker),
          player(broker, technology, blessing),
          keepAlive(*session.commands),
          groupChat(broker, player, technology),
          creation(session)
    {
        // The two need each other: groupChat takes technology when built, so technology gets
        // groupChat only afterwards.
        technology.SetGroupService(groupChat);
        Register<ITechnologyService>(technology);
        Register<IMissionService>(mission);
        Register<ITribeService>(tribe);
        Register<IBlessingService>(blessing);
        Register<IPlayerService>(player);
        Register<ITutorialService>(tutorial);
        Register<IKeepAliveService>(keepAlive);
        Register<IGroupChatService>(groupChat);
        Register<IProgressiveCreationService>(creation);
    }
    ~GameServices() { TearDown(); }

    void TearDown()
    {
        // Emptying the list first means that a second call, such as the destructor's, unregisters
        // nothing twice.
        for (auto& action : std::exchange(tearDownActions, {}))
            action();
        keepAlive.Stop();
    }

    // In the order in which they hear of news.
    TechnologyService technology;
    MissionService mission;
    TribeService tribe;
    BlessingService blessing;
    PlayerService player;
    TutorialService tutorial;
    KeepAliveService keepAlive;
    GroupChatService groupChat;
    ProgressiveCreationService creation;

private:
    template <typename Interface>
    void Register(Interface& service)
    {
        ServiceLocator::Register<Interface>(service);
        // Captures nothing: the removal goes by interface type, not by object.
        tearDownActions.push_back([] { ServiceLocator::UnRegister<Interface>(); });
    }

    std::vector<std::function<void()>> tearDownActions;
};

} // namespace Game::Services
