/*
 * Turns what the player does with the puppet into sections on the tracks. With the time line there
 * are two ways: in snapshot mode a button takes the pose at the cursor, else a part is recorded
 * while it is held and the cursor runs along. In the simple editor, letting go of a part or
 * changing the words replaces the whole animation and stores it. Replacing and switching the kind
 * both pass through ReplaceRecording, which asks before a longer animation is lost.
 */
#include "client/core/text/CultureManager.h"
#include "client/customanim/editor/CustomAnimEditingUIController.h"
#include "client/customanim/store/CustomAnimManager.h"

// How poses become recordings.

using CustomAnimData::AnimDataPack;
using enum ECustomAnimatable;
using Tr = CultureManager::Tr;

static constexpr float simpleTransitionTime = 0.2f; // into the pose of the simple editor

// --- With the time line

void CustomAnimEditingUIController::OnToggleRecordModeClicked()
{
    // This must come before the mode changes: in snapshot mode OnPartPressChange returns early and
    // would never stop the held parts.
    EndRecording();
    snapshotMode = !snapshotMode;
    recordMark->active(!snapshotMode);
    snapshotButton->interactable(snapshotMode);
    if (snapshotMode)
        running.reset();
    UpdateButtonStates();
}

void CustomAnimEditingUIController::OnPartPressChange(ECustomAnimatable type, bool pressed)
{
    if (simpleMode)
    {
        if (pressed)
            ragdoll->StopAnimationForCharacter(); // it follows the puppet again
        KeepOneLegStraight(type, pressed);
        if (!pressed)
            PoseChanged();
        return;
    }
    // The track is made in snapshot mode too, so that a part once touched is among those that
    // OnSnapshotClicked visits.
    IAnimationTrack& track = TryAddAnimTrack(type);
    if (snapshotMode)
        return;
    if (pressed)
    {
        // Only the first part sets the cursor going; parts pressed later join the running time.
        if (track.TryStartRecording() && heldParts.empty())
            AutoForwardTime(true);
        heldParts.push_back(type);
    }
    else if (std::erase(heldParts, type) > 0)
    {
        // Only a listed part gets here, so when EndRecording has already ended it, the finger's
        // real release stops nothing twice.
        float passed = track.StopRecording();
        if (heldParts.empty())
        {
            // The cursor runs until the last part is let go, then takes the time which that part's
            // track returned.
            AutoForwardTime(false);
            cursor(passed);
        }
    }
    UpdateButtonStates();
}

void CustomAnimEditingUIController::EndRecording()
{
    // Each call takes its part off the list, which ends the loop. The list only fills outside
    // snapshot mode.
    while (!heldParts.empty())
        OnPartPressChange(heldParts.back(), false);
}

void CustomAnimEditingUIController::OnFlipStateChange(bool userInput)
{
    if (simpleMode)
        return;
    IAnimationTrack& track = TryAddAnimTrack(Flip);
    // A flip has no length of its own, so its recording starts and stops at once.
    if (!snapshotMode && userInput && track.TryStartRecording())
        cursor(track.StopRecording());
    UpdateButtonStates();
}

void CustomAnimEditingUIController::OnSpeechChanged(bool userInput)
{
    if (simpleMode && userInput)
        return PoseChanged();
    if (!snapshotMode && userInput)
        TryAddAnimTrack(Speech).TryStartRecording(); // which takes all of it at once
    UpdateButtonStates();
}

void CustomAnimEditingUIController::OnSnapshotClicked()
{
    // The button is off in the other mode, but DoSwitchAnimationKind calls this in either one.
    if (snapshotMode)
        for (IAnimationTrack* track : tracks)
            track->TakeSnapshot(IAnimationTrack::separate);
    OnTimeChanged(cursor());
}

// --- The simple editor

// Who stands needs a leg to stand on.
void CustomAnimEditingUIController::KeepOneLegStraight(ECustomAnimatable part, bool pressed)
{
    if (kind != ECustomAnimKind::Normal || (part != LeftLeg && part != RightLeg))
        return;
    RagdollLimbController& other = part == LeftLeg ? *ragdoll->rightLeg : *ragdoll->leftLeg;
    // With a finger on each leg, the one pressed first keeps its pose and isn't locked.
    if (pressed && other.pressed())
        return;
    other.EnableInteraction(!pressed);
    if (pressed)
        other.Straighten();
}

// A pose is one short section on each track; what is said and where one faces may last longer.
bool CustomAnimEditingUIController::ReplacesLongerRecording() const
{
    // That makes 0.35 seconds: a limb track ending at 0.3 still counts as a pose, one ending at
    // 0.5 doesn't.
    constexpr float longestPose = simpleTransitionTime + 0.15f;
    auto isLonger = [](IAnimationTrack* track)
    {
        bool moves = track->type() != Speech && track->type() != Flip;
        // GetNext(nullptr) gives the first section, so the outer call looks for a second. On an
        // empty track both calls ask for the first and find none.
        return track->GetNext(track->GetNext(nullptr)) || (moves && track->endTime() > longestPose);
    };
    return std::ranges::any_of(tracks, isLonger);
}

void CustomAnimEditingUIController::PoseChanged()
{
    // If the player declines, the stored animation is loaded again and the new pose is dropped.
    ReplaceRecording(
        &CustomAnimEditingUIController::TakeWholePose, &CustomAnimEditingUIController::OnRefreshStatesFromSelected);
}

// Asks first when there is something to lose.
void CustomAnimEditingUIController::ReplaceRecording(Call replace, Call keep)
{
    if (!ReplacesLongerRecording())
        return (this->*replace)();
    // The answer comes after this method has returned, when the editor may be gone; hence the Ref
    // and its check.
    popUp->Show(
        Tr::ui("This file holds a longer animation. Do you want to replace it?"), Tr::ui("Replace"), Tr::ui("Cancel"),
        [self = engine::Ref(this), replace, keep](IPopUp::Result result, const std::string&)
        {
            if (self)
                (self.get()->*(result == IPopUp::Accepted ? replace : keep))();
        },
        true);
}

// The pose becomes the whole animation: the puppet moves into it and stays. In a jump it is held from the beginning.
void CustomAnimEditingUIController::TakeWholePose()
{
    ragdoll->StopAnimationForCharacter();
    bool stands = kind == ECustomAnimKind::Normal;
    // Playback is off while the cursor moves and sections are exchanged, so that the tracks don't
    // pose the puppet over the pose to be taken.
    for (IAnimationTrack* track : tracks)
        track->allowPlayback(false);
    cursor(stands ? simpleTransitionTime : 0);
    float passed = cursor();
    for (IAnimationTrack* track : tracks)
    {
        // It asks for the first section anew each time, so no deleted one is used to find the
        // next.
        while (AnimationSectionUIController* old = track->GetNext(nullptr))
            track->DeleteAnimSection(*old);
        // A track that takes nothing counts as 0. Results of 0.2, none and 3 leave the cursor at
        // 3.
        passed = std::max(
            passed, track->TakeSnapshot(stands ? simpleTransitionTime : IAnimationTrack::separate).value_or(0));
        track->allowPlayback(true);
    }
    cursor(passed);
    OnSaveToFileClicked();
}

// --- Standing or jumping

void CustomAnimEditingUIController::OnKindSwitchClicked()
{
    ReplaceRecording(
        &CustomAnimEditingUIController::DoSwitchAnimationKind, &CustomAnimEditingUIController::UpdateButtonStates);
}

// What is said stays.
void CustomAnimEditingUIController::DoSwitchAnimationKind()
{
    RagdollSpeechController& speech = *ragdoll->speechCtrl;
    // Text and color are copied before ResetStates, which may change both.
    std::string text = speech.text();
    engine::Color color = speech.color();
    // The kind is still the old one here: standing leads to the default jump, jumping to an empty
    // pack.
    ResetStates(kind == ECustomAnimKind::Normal ? CustomAnimManager::Current().defaultJumpState() : AnimDataPack());
    cursor(CalculateGlobalPassEndTime());
    OnTimeChanged(cursor());
    speech.text(text);
    speech.color(color);
    // TakeWholePose stores by itself; the time line needs the snapshot and the saving below.
    if (simpleMode)
        return TakeWholePose();
    OnSnapshotClicked();
    OnSaveToFileClicked();
}
