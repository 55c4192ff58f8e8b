#include "client/customanim/RegisterCustomanim.h"

#include "client/customanim/files/CustomAnimSelectionUIController.h"
#include "client/customanim/files/InGameCustomAnimUIController.h"
#include "client/customanim/gateroom/GateRoomController.h"
#include "client/customanim/gateroom/LocalCommandHandler.h"
#include "client/customanim/playback/CustomAnimPlaybackWrapper.h"

void RegisterCustomanim()
{
    using engine::ComponentType;
    ComponentType::Register<AnimationFileRowController, CustomAnimPlaybackWrapper, CustomAnimSelectionUIController,
        InGameCustomAnimUIController, OfflineRoom>();
    ComponentType::Register<GateRoom::GateRoomController, GateRoom::LocalCommandHandler>();
    // Once the joints are in their ranges, and before anybody copies the pose.
    ComponentType::Of<CustomAnimPlaybackWrapper>().order = 1;
}
