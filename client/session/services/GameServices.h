#pragma once

#include "client/contracts/ServiceLocator.h"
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

// All services of one game session. While it lives they can be found through the ServiceLocator.
class GameServices
{
    // Takes the service out of the locator before it goes.
    template <typename Interface, typename Service>
    struct Registered : Service
    {
        template <typename... Args>
        explicit Registered(Args&&... args) : Service(std::forward<Args>(args)...)
        {
            ServiceLocator::Register<Interface>(*this);
        }
        ~Registered() { ServiceLocator::UnRegister<Interface>(); }
    };

public:
    GameServices(MessageBroker& broker, IClientCmdHandler& cmdHandler, const SessionParts& parts)
        : technology(broker),
          mission(broker, cmdHandler),
          tribe(broker),
          blessing(broker),
          player(broker, technology, blessing),
          keepAlive(cmdHandler),
          groupChat(broker, player, technology),
          creation(cmdHandler, parts)
    {
        technology.SetGroupService(groupChat);
    }

    // In the order in which they hear of news.
    Registered<ITechnologyService, TechnologyService> technology;
    Registered<IMissionService, MissionService> mission;
    Registered<ITribeService, TribeService> tribe;
    Registered<IBlessingService, BlessingService> blessing;
    Registered<IPlayerService, PlayerService> player;
    Registered<ITutorialService, TutorialService> tutorial;
    Registered<IKeepAliveService, KeepAliveService> keepAlive;
    Registered<IGroupChatService, GroupChatService> groupChat;
    Registered<IProgressiveCreationService, ProgressiveCreationService> creation;
};

} // namespace Game::Services
