#pragma once

#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/editor/ragdoll/RagdollUIController.h"
#include "client/customanim/files/CustomAnimSelectionUIController.h"
#include "client/customanim/tracks/AnimationSectionUIController.h"
#include "client/customanim/tracks/IAnimationTrack.h"
#include "client/kit/dialogs/PopUpController.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// Where players make animations for their characters: they pose the puppet, and poses become recordings on the tracks
// of a time line. It comes in two layouts. In the simple one each pose becomes the whole animation and is stored at
// once; the other shows the time line.
class CustomAnimEditingUIController : public engine::Component, public virtual ISectionHost
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    void Initialize(RagdollUIController& puppet, CustomAnimSelectionUIController& files);
    void SelectAnimation(AnimationSectionUIController* section, Again again, IAnimationTrack* track) override;

    bool simpleMode = false;
    engine::SceneObject& ragdollPanel() const { return *puppetPlace; }
    const engine::Element& stage() const { return *characterPlace; } // is left free for the character

private:
    // --- Tracks
    IAnimationTrack& TryAddAnimTrack(ECustomAnimatable type); // or the one there is
    IAnimationTrack& AddTrack(
        ECustomAnimatable type, const engine::SceneObject& row, engine::Component& part, const std::string& name);
    void ResetAllTracks();
    void ResetStates(const CustomAnimData::AnimDataPack& pack);
    CustomAnimData::AnimDataPack ExtractStates() const;
    bool anyDirtyTrack() const;
    float globalEndTime() const;
    float CalculateGlobalPassEndTime() const; // the first time after everything that is recorded
    void animationKind(ECustomAnimKind value);

    // --- The cursor
    float cursor() const { return timeCursor->value(); }
    void cursor(float time) { timeCursor->value(time); }
    void OnTimeChanged(float time);
    void AutoForwardTime(bool enable);
    void OnResetTimeCursorClicked();
    void Step(int steps);
    void OnTogglePlayAnimationClicked();

    // --- What is selected
    void SelectTrack(IAnimationTrack* track, Again again);
    void OnDeleteClicked();
    void OnTrimHeadClicked();
    void OnTrimTailClicked();
    void OnMoveToEndClicked();
    void OnMoveToStartClicked();
    void OnToggleLockTrackClicked();
    void OnTrackBorderModeClicked();
    void UpdateButtonStates();

    // --- Poses become recordings
    void OnToggleRecordModeClicked();
    void OnPartPressChange(ECustomAnimatable type, bool pressed);
    void EndRecording(); // of parts that another finger still holds
    void OnFlipStateChange(bool userInput);
    void OnSpeechChanged(bool userInput);
    void OnSnapshotClicked();
    void OnKindSwitchClicked(); // between standing and jumping
    void DoSwitchAnimationKind();
    void KeepOneLegStraight(ECustomAnimatable pressedLeg, bool pressed);
    bool ReplacesLongerRecording() const;
    using Call = void (CustomAnimEditingUIController::*)();
    void ReplaceRecording(Call replace, Call keep);
    void PoseChanged();
    void TakeWholePose();

    // --- Files
    void OnSaveToFileClicked();
    std::string FileName();
    bool DoSaveChanges(); // false when they can't be stored; the player has been told then
    void TrySaveChangedStatesAndProceed(const std::function<void()>& next);
    void OnReturnClicked();
    void OnTrySelectAnimation(AnimationFileRowController* row);
    void OnRefreshStatesFromSelected();

    engine::Ref<engine::SceneObject> limbTrack, headTrack, bodyTrack, flipTrack, speechTrack; // templates
    engine::Ref<engine::SceneObject> trackRoot, puppetPlace, fileMenuRoot, waitingPanel, trackSpecificsRoot, recordMark;
    engine::Ref<engine::Element> characterPlace;
    engine::Ref<engine::Slider> timeCursor;
    engine::Ref<engine::InputField> inputField;
    engine::Ref<PopUpController> popUp;
    engine::Ref<engine::Button> snapshotButton, saveButton, recordModeButton, returnButton, fileMenuButton,
        switchToJumpButton, switchToStandButton, playButton, resetTimeButton, forwardTimeButton, backwardTimeButton,
        deleteSelectedButton, trimSelectedHeadButton, trimSelectedTailButton, moveToSelectedEndButton,
        moveToSelectedStartButton, lockTrackButton, borderTypeButton;
    float totalLength = 10, timeMinQuantity = 0.5f;

    engine::Ref<RagdollUIController> ragdoll;
    engine::Ref<CustomAnimSelectionUIController> selector;
    std::vector<IAnimationTrack*> tracks; // in the order of their rows, which own them
    engine::Ref<AnimationSectionUIController> selectedSection;
    engine::Ref<IAnimationTrack> selectedTrack;
    ECustomAnimKind kind = ECustomAnimKind::Normal;

    struct Running
    {
        double since; // in real time
        float from;
    };
    std::optional<Running> running;           // the cursor moves by itself
    std::vector<ECustomAnimatable> heldParts; // while recording
    bool snapshotMode = true;                 // else the puppet is recorded while it is held
    bool leavesUnsaved = false;               // it couldn't be stored, and the player knows
};
