/*
 * Lists by hand the component types that engine::ComponentType is to know, from whole views such
 * as AnimalController to helpers such as AnimInputController. The lists hold concrete classes: the
 * mixins Selectable and Travelling are templates and come in only through classes built on them,
 * as AnimalController is. The work is done when RegisterObjects is called, not when the program
 * loads, so the call has to come before whatever relies on these types being registered.
 */
#include "client/objects/RegisterObjects.h"

#include "client/objects/animals/AnimalController.h"
#include "client/objects/animation/AnimTemplateClipController.h"
#include "client/objects/animation/FallingAnimationHelper.h"
#include "client/objects/animation/HandCartAnimationBalancer.h"
#include "client/objects/animation/RandomAnimationParameterProvider.h"
#include "client/objects/animation/StateBasedAnimController.h"
#include "client/objects/animation/WearablePassiveAnimationController.h"
#include "client/objects/changes/PreUpdateManager.h"
#include "client/objects/containers/ContainerItemController.h"
#include "client/objects/containers/ContainerRowController.h"
#include "client/objects/containers/GenericContainerController.h"
#include "client/objects/containers/GenericFluidController.h"
#include "client/objects/containers/VolumeVisualMaskController.h"
#include "client/objects/effects/ActionEffectController.h"
#include "client/objects/parts/AttachToTerrainBottom.h"
#include "client/objects/parts/LocalVariantController.h"
#include "client/objects/parts/ObjectPartColorController.h"
#include "client/objects/parts/ObjectPartVisibilityController.h"
#include "client/objects/parts/ObjectPicture.h"
#include "client/objects/parts/ObjectRenderer.h"
#include "client/objects/parts/ObjectStateController.h"
#include "client/objects/parts/PlaceSwitches.h"
#include "client/objects/parts/PlaceVisController.h"
#include "client/objects/parts/SeeThroughController.h"
#include "client/objects/parts/WallCorners.h"
#include "client/objects/parts/WaveSimulation.h"
#include "client/objects/parts/WornSortingOrderOffset.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/people/PhantomObjectController.h"
#include "client/objects/people/PlayerHairSpecializer.h"
#include "client/objects/people/PlayerRigSpecializer.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PackagedCatalogue.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/sounds/AmbientSoundManager.h"
#include "client/objects/sounds/AnimSoundController.h"
#include "client/objects/sounds/SoundDelegationManager.h"
#include "client/objects/sounds/SoundUsageData.h"
#include "client/objects/things/ArmAnimationController.h"
#include "client/objects/things/CartContainerVisController.h"
#include "client/objects/things/GenericHolderController.h"
#include "client/objects/things/GenericObjectController.h"
#include "client/objects/things/HeatStationController.h"
#include "client/objects/things/ObjectTeleporterController.h"
#include "client/objects/things/ProgressiveCreationContextController.h"
#include "client/objects/things/TribeAccessorController.h"
#include "client/objects/things/TutorialIntroHelperController.h"
#include "client/objects/thumbnails/ThumbnailCreator.h"

// A new component type needs two things here: an include that declares it and its name in one of
// the lists. Nothing in this function notices a type that was left out.
void RegisterObjects()
{
    // Some names, AnimInputController and ObjectRigController among them, have no include of their
    // own above and are declared through other headers, so an include that seems to serve no
    // listed name may still be needed. The two managers written with Game:: live in that
    // namespace, the other types do not need it.
    engine::ComponentType::Register<ActionEffectController, AmbientSoundManager, AnimInputController,
        AnimTemplateClipController, AnimalController, ArmAnimationController, AttachToTerrainBottom,
        CartContainerVisController, ContainerItemController, ContainerRowController, FallingAnimationHelper,
        GenericContainerController, GenericFluidController, GenericHolderController, GenericObjectController,
        HandCartAnimationBalancer, HeatStationController, HeldGroundVisualController, HumanoidController,
        Game::InstanceManager, LocalVariantController, ObjectManager, ObjectPartColorController,
        ObjectPartVisibilityController, ObjectPicture, ObjectRenderer, ObjectRigController, ObjectStateController,
        ObjectSwitchBiomeController, ObjectSwitchBiomeExtension, ObjectSwitchPosController, ObjectSwitchPosExtension,
        ObjectTeleporterController, PhantomObjectMarker, PlayerEyeController, PlayerHairSpecializer,
        Game::PlayerManager, PlayerRigSpecializer, PlayerSkinController, PreUpdateManager,
        ProgressiveCreationContextController, RandomAnimationParameterProvider, SeeThroughController,
        SortingOrderController, StateBasedAnimController, SubObjectVisController, TribeAccessorController,
        TutorialIntroHelperController, VolumeVisualMaskController, WallCorners, WaveSimulation, WornSortingOrderOffset,
        WearablePassiveAnimationController, WornGroundVisController>();
    // The same variadic call with a second set of types. No type stands in both lists, so look
    // through both before adding one.
    engine::ComponentType::Register<AnimSoundController, PackagedCatalogue, PreviewStage, SoundDelegationManager,
        SoundUsageData, ThumbnailCreator>();
}
