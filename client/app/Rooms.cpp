/*
 * Fills the engine's register of component types and then settles who comes first in a frame.
 * RegisterRooms calls the register function of each area in turn and ends with DeclareOrder, which
 * writes a negative order into seven types whose work the others build on. The order is kept in
 * the type itself, so it holds for whatever component of that type a scene creates later.
 */
#include "client/app/Rooms.h"

#include "client/china/RegisterChina.h"
#include "client/core/RegisterCore.h"
#include "client/customanim/RegisterCustomanim.h"
#include "client/customanim/editor/RegisterAnimationEditor.h"
#include "client/frontend/RegisterFrontend.h"
#include "client/hud/RegisterHud.h"
#include "client/interaction/RegisterInteraction.h"
#include "client/kit/RegisterKit.h"
#include "client/lobby/RegisterLobby.h"
#include "client/map/RegisterMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/objects/changes/PreUpdateManager.h"
#include "client/panels/RegisterPanels.h"
#include "client/puppet/RegisterPuppet.h"
#include "client/session/CommandHandler.h"
#include "client/session/GameController.h"
#include "client/session/RegisterSession.h"
#include "client/session/recording/RecordedConnections.h"
#include "client/session/recording/ReplayManager.h"
#include "client/wings/RegisterWings.h"
#include "client/workshop/RegisterWorkshop.h"

using engine::ComponentType;
using Protocol::Command::CommandHandler;

// The server's news come in before commands and deadlines look at the world, and all of it before the views move.
static void DeclareOrder()
{
    // Lower numbers come first: -4 for PreUpdateManager, then the connections and the replay at
    // -3, the commands at -2 and GameController at -1. Live, recording and replaying connections
    // share one number, so a replayed life meets the same order within a frame as a played one.
    ComponentType::Of<PreUpdateManager>().order = -4;
    ComponentType::Of<WSIOController>().order = -3;
    ComponentType::Of<RecordingConnection>().order = -3;
    ComponentType::Of<ReplayConnection>().order = -3;
    ComponentType::Of<ReplayManager>().order = -3;
    ComponentType::Of<CommandHandler>().order = -2;
    ComponentType::Of<GameController>().order = -1;
}

void RegisterRooms()
{
    RegisterCore();
    RegisterMap();
    RegisterKit();
    RegisterObjects();
    RegisterSession();
    RegisterInteraction();
    RegisterHud();
    RegisterChina();
    RegisterFrontend();
    RegisterPanels();
    RegisterLobby();
    RegisterPuppet();
    RegisterCustomanim();
    RegisterAnimationEditor();
    RegisterWings();
    RegisterWorkshop();
    DeclareOrder();
}
