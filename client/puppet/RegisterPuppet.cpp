/*
 * Makes the puppet components known to the engine in a single call.
 */
#include "client/puppet/RegisterPuppet.h"

#include "client/puppet/ClothingController.h"
#include "client/puppet/DeprecatedObjectController.h"
#include "client/puppet/ExpansionSwitches.h"
#include "client/puppet/ObjectPartController.h"
#include "client/puppet/ObjectSwitchClothingController.h"
#include "client/puppet/PersonLook.h"
#include "client/puppet/SpriteAnimController.h"
#include "client/puppet/SubObjectAnimController.h"

void RegisterPuppet()
{
    // ObjectExpansionController comes in through ExpansionSwitches.h. ExpansionSwitch itself isn't
    // listed, since it is abstract and no object can be made of it.
    engine::ComponentType::Register<ClothingController, DeprecatedObjectController, ObjectExpansionController,
        ObjectPartController, ObjectSwitchCornerController, ObjectSwitchSideController, ObjectSwitchClothingController,
        PersonLook, SpriteAnimController, SubObjectAnimController>();
}
