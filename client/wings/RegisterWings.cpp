#include "client/wings/RegisterWings.h"

#include "client/wings/network/Consoles.h"
#include "client/wings/network/MessagePlaybackDevice.h"
#include "client/wings/network/NetworkTestUIController.h"
#include "client/wings/network/RemoteIOController.h"
#include "client/wings/status/BroadcastUIControl.h"
#include "client/wings/status/StatusShow.h"
#include "client/wings/views/ViewsConsole.h"

void RegisterWings()
{
    using engine::ComponentType;
    ComponentType::Register<RemoteIOController, RemoteConsole, MessagePlaybackDevice, PlaybackConsole,
        NetworkTestUIController>();
    ComponentType::Register<HungerBoxesController, HungerSlipController, FoodValueDisplay, DecayDisplay,
        TemperatureMeterController, StatusShow, BroadcastUIControl>();
    ComponentType::Register<ContainerSlotController, ControlledObjectController, ControlledObjectManager,
        DeprecatedContainerController, ViewsConsole>();
}
