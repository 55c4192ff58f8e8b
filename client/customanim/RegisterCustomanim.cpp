#include "client/customanim/RegisterCustomanim.h"

#include "client/customanim/JointConstraints.h"
#include "client/customanim/files/CustomAnimSelectionUIController.h"
#include "client/customanim/files/InGameCustomAnimUIController.h"
#include "client/customanim/playback/CustomAnimPlaybackWrapper.h"
#include "client/customanim/tracks/AnimationSectionUIController.h"

void RegisterCustomanim()
{
    using engine::ComponentType;
    ComponentType::Register<AnimationFileRowController, AnimationSectionUIController, CustomAnimPlaybackWrapper,
        CustomAnimSelectionUIController, InGameCustomAnimUIController, JointConstraints>();
    // Once the joints are in their ranges, and before anybody copies the pose.
    ComponentType::Of<CustomAnimPlaybackWrapper>().order = 1;
}
