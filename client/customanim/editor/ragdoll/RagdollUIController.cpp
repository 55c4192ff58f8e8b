/*
 * Poses a character after the puppet, frame by frame, and handles which way the puppet faces. In
 * OnAfterFrame the joint angles are copied to the character as long as reflect is set.
 * PlayAnimationForCharacter clears that flag and the playback's clear event sets it again, so
 * animation and puppet don't fight over the same joints. SetCharacterObject must come before
 * playing or stopping, as both use the playback it finds.
 */
#include "client/customanim/editor/ragdoll/RagdollUIController.h"

#include "client/puppet/DeprecatedObjectController.h"

using engine::SceneObject;

void RagdollUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(head, body));
    fields("speech", speechCtrl);
    fields(NAMED(leftArm, rightArm, leftLeg, rightLeg, visualRoot, scaler));
    fields("faceLeft", faceLeftButton);
    fields("faceRight", faceRightButton);
}

void RagdollUIController::OnCreate()
{
    // Kept before animationKind narrows the range, so that the template's own limit can be
    // restored when the kind is no longer a jump.
    lowestBodyAngle = body->hingeConstraints->minRotationDegrees;
    Listen(faceLeftButton->clicked, [this] { SetFlipState(true, true); });
    Listen(faceRightButton->clicked, [this] { SetFlipState(false, true); });
    UpdateFlipButtonStates();
}

// --- Which way it faces

void RagdollUIController::SetFlipState(bool value, bool fromUI)
{
    // Setting the side it already faces ends here, without an event. This also keeps a listener
    // that sets the same value again from going round in circles.
    if (std::exchange(isFlipped, value) == value)
        return;
    engine::Vector3 size = visualRoot->scale();
    // The sign comes from the wanted side and not from the present scale: 1.5 becomes -1.5 for a
    // flip and 1.5 again afterwards, whatever sign it had.
    visualRoot->scale({std::abs(size.x) * (value ? -1.f : 1.f), size.y, size.z});
    flipChangeEvent(value, fromUI);
    UpdateFlipButtonStates();
}

void RagdollUIController::flipInteractable(bool value)
{
    canBeFlipped = value;
    UpdateFlipButtonStates();
}

void RagdollUIController::UpdateFlipButtonStates()
{
    // At most one of the two can be clicked: the one that would turn the puppet round.
    faceLeftButton->interactable(canBeFlipped && !isFlipped);
    faceRightButton->interactable(canBeFlipped && isFlipped);
}

void RagdollUIController::ShowFlipButtons(bool shown)
{
    faceLeftButton->object().active(shown);
    faceRightButton->object().active(shown);
}

// --- The character

void RagdollUIController::animationKind(ECustomAnimKind value)
{
    kind = value;
    constexpr float lowestInJump = -60;
    // The larger limit wins, so a jump can only narrow the range: a template limit of -90 becomes
    // -60, while one of -40 stays.
    body->hingeConstraints->minRotationDegrees =
        kind == ECustomAnimKind::Jump ? std::max(lowestBodyAngle, lowestInJump) : lowestBodyAngle;
}

void RagdollUIController::SetCharacterObject(DeprecatedObjectController& value)
{
    character = &value;
    playback = value.Get<CustomAnimPlaybackWrapper>();
    Listen(playback->animClearEvent,
        [this]
        {
            reflect = true;
            if (auto* speaker = character->Get<SpeechOverHead>())
                speaker->Hush(); // the puppet's words are seen again
        });
}

void RagdollUIController::PlayAnimationForCharacter(const std::vector<IAnimationTrack*>& tracks, ECustomAnimKind kind)
{
    playback->PlayAnimationTracks(tracks, kind); // clears what was played before, so it reflects until here
    // Were this set before the call, the clearing within it would turn reflect on again, and
    // MirrorPose would overwrite the animation in the next frame.
    reflect = false;
}

void RagdollUIController::OnAfterFrame()
{
    if (!character)
        return;
    if (reflect)
        MirrorPose();
    speechCtrl->ShowBubble(reflect); // else the character speaks
    speechCtrl->StayOver(*character);
}

static void TakeAngles(SceneObject& handOrFoot, const RagdollLimbController& limb)
{
    // The lower part of the limb is the parent of the hand or foot, and the upper part is the
    // parent of that. A character whose limbs are nested otherwise would have the wrong objects
    // turned.
    CustomAnimPlaybackCore::SetAngle(*handOrFoot.parent(), limb.lowerAngleDegree());
    CustomAnimPlaybackCore::SetAngle(*handOrFoot.parent()->parent(), limb.upperAngleDegree());
}

void RagdollUIController::MirrorPose()
{
    CustomAnimPlaybackCore::SetAngle(character->currentHead(), head->hingeAngleDegree());
    CustomAnimPlaybackCore::SetAngle(character->currentBody(), body->hingeAngleDegree());
    // The puppet's left limbs drive the character's back ones, and its right limbs the front ones.
    TakeAngles(character->currentBackHand(), *leftArm);
    TakeAngles(character->currentFrontHand(), *rightArm);
    TakeAngles(character->currentBackFoot(), *leftLeg);
    TakeAngles(character->currentFrontFoot(), *rightLeg);
    character->SetVisualFlipped(isFlipped);
    for (auto& leg : {leftLeg, rightLeg}) // they reach as far from the body, however it leans
        leg->upperConstraints->angleRangeShift(body->hingeAngleDegree());

    CustomAnimPlaybackCore::ApplyAgeBasedContraints(*character);
    CustomAnimPlaybackCore::OffsetLimbSortingOrders(*character);
    if (kind != ECustomAnimKind::Jump)
        return CustomAnimPlaybackCore::ClearCentroidOffsets(*character);
    constexpr float lift = 0.2f, youngest = 3, grownUp = 20;
    // Runs from 0 at age 3 to 1 at age 20 and stays there beyond. At 11.5 it is 0.5, which makes
    // the lift 0.2 * 1.5 = 0.3; the lift thus lies between 0.2 and 0.4.
    float growth = std::clamp((character->currentAge() - youngest) / (grownUp - youngest), 0.f, 1.f);
    CustomAnimPlaybackCore::MoveCentroidToJumpInAir(
        *character, lift * (1 + growth), 1, 1, CustomAnimPlaybackCore::Direction::Up);
}
