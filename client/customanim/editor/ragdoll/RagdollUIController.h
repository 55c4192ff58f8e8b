#pragma once

#include "client/customanim/editor/ragdoll/RagdollHingeController.h"
#include "client/customanim/editor/ragdoll/RagdollLimbController.h"
#include "client/customanim/editor/ragdoll/RagdollSpeechController.h"
#include "client/customanim/playback/CustomAnimPlaybackWrapper.h"
#include "engine/ui/Button.h"

// The puppet that the player poses. A character in the scene takes its pose in the same frame, within what its age
// allows; while that one performs an animation, the puppet keeps its own.
class RagdollUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnAfterFrame() override;

    engine::Ref<RagdollHingeController> head, body;
    engine::Ref<RagdollLimbController> leftArm, rightArm, leftLeg, rightLeg;
    engine::Ref<RagdollSpeechController> speechCtrl;

    engine::Event<bool, bool> flipChangeEvent; // which way, and whether the player did it
    bool flipped() const { return isFlipped; }
    void flipped(bool value) { SetFlipState(value, false); }
    void SetFlipState(bool value, bool fromUI);
    void flipInteractable(bool value);
    void ShowFlipButtons(bool shown);

    float scale() const { return scaler->scale().x; }
    void scale(float value) { scaler->scale({value, value, 1}); }

    void animationKind(ECustomAnimKind value); // in a jump the body bends back less

    void SetCharacterObject(DeprecatedObjectController& value);
    void PlayAnimationForCharacter(const std::vector<IAnimationTrack*>& tracks, ECustomAnimKind kind);
    void StopAnimationForCharacter() { playback->StopAnimation(); }
    bool isPlaying() const { return !reflect; }

private:
    void MirrorPose();
    void UpdateFlipButtonStates();

    engine::Ref<engine::SceneObject> visualRoot, scaler;
    engine::Ref<engine::Button> faceLeftButton, faceRightButton;
    engine::Ref<DeprecatedObjectController> character;
    engine::Ref<CustomAnimPlaybackWrapper> playback;
    ECustomAnimKind kind = ECustomAnimKind::Normal;
    float lowestBodyAngle = 0; // as the template says
    bool isFlipped = false, canBeFlipped = true;
    bool reflect = true; // the character takes the puppet's pose
};
