/*
 * Makes the editor's components known to the engine and fixes the order in which some of them take
 * their turn within a frame. Types come first, since the orders are set on what has been
 * registered.
 */
#include "client/customanim/editor/RegisterAnimationEditor.h"

#include "client/customanim/editor/CustomAnimSceneController.h"
#include "client/customanim/editor/SpeechOverHead.h"
#include "client/customanim/editor/tracks/FlipAnimationTrackController.h"
#include "client/customanim/editor/tracks/HingeAnimationTrackController.h"
#include "client/customanim/editor/tracks/LimbAnimationTrackController.h"
#include "client/customanim/editor/tracks/SpeechAnimationTrackController.h"

using engine::ComponentType;

void RegisterAnimationEditor()
{
    ComponentType::Register<CustomAnimEditingUIController, CustomAnimSceneController, DragFollower,
        FlipAnimationTrackController, HingeAnimationTrackController, LimbAnimationTrackController,
        RagdollHingeController, RagdollLimbController, RagdollSpeechController, RagdollUIController,
        SpeechAnimationTrackController, SpeechOverHead, AnimationSectionUIController, JointConstraints>();
    // The puppet is posed before it is recorded, and the character takes its pose when all of it is done.
    ComponentType::Of<RagdollHingeController>().order = -2;
    // Hinges at -2 go before limbs at -1, and the puppet as a whole at 2 follows both.
    ComponentType::Of<RagdollLimbController>().order = -1;
    ComponentType::Of<RagdollUIController>().order = 2;
}
