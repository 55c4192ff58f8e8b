/*
 * Hands the component classes of the wings to ComponentType::Register, in groups that largely
 * follow the folders of the headers above. RegisterWings is the one way in and calls the two
 * static helpers at its end. The classes are template arguments, so a name that no header declares
 * stops the build, while a class left out of the lists goes unnoticed. A new component therefore
 * needs two steps here: its header among the includes and its name in one of the groups.
 */
#include "client/wings/RegisterWings.h"

#include "client/wings/blocks/AnimSoundEventHandler.h"
#include "client/wings/blocks/AudioSourceTrigger.h"
#include "client/wings/blocks/Blink.h"
#include "client/wings/blocks/ComponentDisabler.h"
#include "client/wings/blocks/CornerTiles.h"
#include "client/wings/blocks/ExtraThumbnailController.h"
#include "client/wings/blocks/GameSounds.h"
#include "client/wings/blocks/NameQuestions.h"
#include "client/wings/blocks/ThumbnailStudio.h"
#include "client/wings/blocks/Wanderer.h"
#include "client/wings/help/ShowControlSceneController.h"
#include "client/wings/lobby/ChinaSpecificCountdownOverlayController.h"
#include "client/wings/lobby/LobbyShow.h"
#include "client/wings/lobby/StoreCounter.h"
#include "client/wings/missions/SoloMissionsController.h"
#include "client/wings/network/Consoles.h"
#include "client/wings/network/MessagePlaybackDevice.h"
#include "client/wings/network/NetworkTestUIController.h"
#include "client/wings/network/RemoteIOController.h"
#include "client/wings/people/ContextPreview.h"
#include "client/wings/people/FamilyTree.h"
#include "client/wings/people/GenerationRowController.h"
#include "client/wings/people/OlderClick.h"
#include "client/wings/people/PeopleShow.h"
#include "client/wings/people/PetShow.h"
#include "client/wings/pointers/PointerShow.h"
#include "client/wings/session/ServerListShow.h"
#include "client/wings/session/SessionShow.h"
#include "client/wings/settings/InGameSettingsUIController.h"
#include "client/wings/settings/RegionLine.h"
#include "client/wings/settings/SettingsUIController.h"
#include "client/wings/signin/DevAuthenticator.h"
#include "client/wings/signin/FindAccountController.h"
#include "client/wings/signin/FirstStartController.h"
#include "client/wings/signin/LinkAuthenticator.h"
#include "client/wings/signin/PortalShow.h"
#include "client/wings/signin/StandInProvider.h"
#include "client/wings/speech/SpeechShow.h"
#include "client/wings/status/BroadcastUIControl.h"
#include "client/wings/status/StatusShow.h"
#include "client/wings/store/StoreShow.h"
#include "client/wings/transitions/TransitionShow.h"
#include "client/wings/views/HandsShow.h"
#include "client/wings/views/ScorpiderAnimController.h"
#include "client/wings/views/ThingShow.h"
#include "client/wings/views/ViewsConsole.h"
#include "client/wings/widgets/CooldownShow.h"
#include "client/wings/widgets/CurvedLine.h"
#include "client/wings/widgets/DialogTitleBarController.h"
#include "client/wings/widgets/ProgressiveCooldownShow.h"
#include "client/wings/widgets/SafeAreaSpaceholder.h"
#include "client/wings/widgets/TextureOffsetController.h"
#include "client/wings/widgets/TooltipController.h"

using engine::ComponentType;

// Widgets, sign-in, settings and session, in this order. Several names, such as Tooltip or
// ServerNews, have no header of their own above and come in with another one, so dropping an
// include can cost more than one class.
static void RegisterFront()
{
    ComponentType::Register<CooldownButton, CooldownShow, ProgressiveCooldownShow, Tooltip, TooltipManager,
        TooltipController, DialogTitleBarController, SafeAreaSpaceholder, TextureOffsetController, CurvedLine>();
    // The two authenticators live in a namespace of their own and are written out in full, as the
    // using line above covers just ComponentType.
    ComponentType::Register<SigninChooserController, SigninWithButton, AccountDeletionPrompt, FindAccountController,
        StandInProvider, zell::authentication::DevAuthenticator, zell::authentication::LinkAuthenticator, PortalShow,
        FirstStartController>();
    // The last two belong to the help folder, the others to the settings.
    ComponentType::Register<LanguageSettingsController, InGameSettingsUIController, SettingsUIController, RegionLine,
        ShowControlsController, ShowControlSceneController>();
    // StoreShow is listed here, but StoreCounter is with the lobby.
    ComponentType::Register<GameEventManager, ServerNews, SessionShow, GameServerGroupUIController, ServerListShow,
        StoreShow>();
}

// Kept apart from RegisterFront, though both have the same caller and take nothing from each
// other.
static void RegisterLobbysWings()
{
    ComponentType::Register<ExtraPlayBenefitsUIController, InGameExtraBenefitItemController,
        ChinaSpecificCountdownOverlayController, SetServerNameUIController, LobbyShow, StoreCounter>();
}

// Keeps no note of having run, so a second call hands over the same classes again. No group uses a
// result of another.
void RegisterWings()
{
    ComponentType::Register<RemoteIOController, RemoteConsole, MessagePlaybackDevice, PlaybackConsole,
        NetworkTestUIController, PingConsole, DocumentConsole>();
    ComponentType::Register<HungerBoxesController, HungerSlipController, FoodValueDisplay, DecayDisplay,
        TemperatureMeterController, StatusShow, BroadcastUIControl>();
    // DeprecatedContainerController is registered like the rest, whatever its name says; taking it
    // out means checking for users first.
    ComponentType::Register<ContainerSlotController, ControlledObjectController, ControlledObjectManager,
        DeprecatedContainerController, ViewsConsole, ObjectSounds, ThingShow, ScorpiderAnimController, HandsShow>();
    // The pet classes are listed with the people, as PetShow.h sits in that folder.
    ComponentType::Register<PlayerBrowserUIController, ExpandableFamilyGroupController, IndividualPlayerRowController,
        GenerationRowController, CursePlayerUIController, PlayerProfileViewController, PeopleShow, FamilyTree,
        PetCommandsUIController, PetShow, ContextPreview, OlderClick>();
    ComponentType::Register<OlderModel, TransitionPreviewController, TransQuaterController, TransElementController,
        TransitionShow>();
    // Pointers and speech share one call, though their headers are in two folders.
    ComponentType::Register<InputController, PointerShow, PlaceSpeechesController, SpeechShow>();
    // Two classes whose names differ by a single letter; both are needed in the list.
    ComponentType::Register<SoloMissionController, SoloMissionsController>();
    // The small building blocks. GameSounds is here, while ObjectSounds is registered with the
    // views.
    ComponentType::Register<Blink, ComponentDisabler, ExtraThumbnailController, AnimSoundEventHandler,
        AudioSourceTrigger, CornerTiles, ThumbnailStudio, NameQuestions, GameSounds, Wanderer>();
    // The helpers are static, so nothing outside can register their groups; without these two
    // calls those classes would be left out.
    RegisterFront();
    RegisterLobbysWings();
}
