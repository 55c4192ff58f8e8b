#include "client/lobby/RegisterLobby.h"

#include "client/lobby/NextLife.h"
#include "client/lobby/RejectionUIController.h"
#include "client/lobby/life/DeathUIController.h"

void RegisterLobby()
{
    engine::ComponentType::Register<NextLife, RejectionUIController, DeathUIController, DailyQuestUIController,
        DailyQuestGaugeController, SoulFragmentDepotTargetController>();
}
