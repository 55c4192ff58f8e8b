#include "client/lobby/RegisterLobby.h"

#include "client/lobby/NextLife.h"
#include "client/lobby/RejectionUIController.h"

void RegisterLobby() { engine::ComponentType::Register<NextLife, RejectionUIController>(); }
