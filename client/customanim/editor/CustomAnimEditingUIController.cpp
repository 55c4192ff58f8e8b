#include "client/customanim/editor/CustomAnimEditingUIController.h"

#include "client/core/text/CultureManager.h"
#include "client/map/Nearly.h"
#include "engine/scene/Runtime.h"

using CustomAnimData::AnimDataPack;
using enum ECustomAnimatable;
using Tr = CultureManager::Tr;

void CustomAnimEditingUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(simpleMode, totalLength, timeMinQuantity, limbTrack, headTrack, bodyTrack, flipTrack, speechTrack));
    fields("stage", characterPlace);
    fields(NAMED(trackRoot));
    fields("puppet", puppetPlace);
    fields("files", fileMenuRoot);
    fields("waiting", waitingPanel);
    fields("trackCommands", trackSpecificsRoot);
    fields(NAMED(recordMark));
    fields("cursor", timeCursor);
    fields("input", inputField);
    fields(NAMED(popUp));
    fields("snapshot", snapshotButton);
    fields("save", saveButton);
    fields("recordMode", recordModeButton);
    fields("return", returnButton);
    fields("fileMenu", fileMenuButton);
    fields("toJump", switchToJumpButton);
    fields("toStand", switchToStandButton);
    fields("play", playButton);
    fields("resetTime", resetTimeButton);
    fields("forward", forwardTimeButton);
    fields("backward", backwardTimeButton);
    fields("delete", deleteSelectedButton);
    fields("trimHead", trimSelectedHeadButton);
    fields("trimTail", trimSelectedTailButton);
    fields("moveToEnd", moveToSelectedEndButton);
    fields("moveToStart", moveToSelectedStartButton);
    fields("lock", lockTrackButton);
    fields("border", borderTypeButton);
}

void CustomAnimEditingUIController::OnCreate()
{
    using Editor = CustomAnimEditingUIController;
    timeCursor->range(0, totalLength);
    Listen(timeCursor->changed, &Editor::OnTimeChanged);
    for (auto [button, clicked] : std::initializer_list<std::pair<engine::Button*, void (Editor::*)()>>{
             {deleteSelectedButton.get(), &Editor::OnDeleteClicked},
             {trimSelectedHeadButton.get(), &Editor::OnTrimHeadClicked},
             {trimSelectedTailButton.get(), &Editor::OnTrimTailClicked},
             {moveToSelectedEndButton.get(), &Editor::OnMoveToEndClicked},
             {moveToSelectedStartButton.get(), &Editor::OnMoveToStartClicked},
             {lockTrackButton.get(), &Editor::OnToggleLockTrackClicked},
             {borderTypeButton.get(), &Editor::OnTrackBorderModeClicked},
             {playButton.get(), &Editor::OnTogglePlayAnimationClicked},
             {resetTimeButton.get(), &Editor::OnResetTimeCursorClicked},
             {recordModeButton.get(), &Editor::OnToggleRecordModeClicked},
             {snapshotButton.get(), &Editor::OnSnapshotClicked}, {saveButton.get(), &Editor::OnSaveToFileClicked},
             {switchToJumpButton.get(), &Editor::OnKindSwitchClicked},
             {switchToStandButton.get(), &Editor::OnKindSwitchClicked}, {returnButton.get(), &Editor::OnReturnClicked}})
        Listen(button->clicked, clicked);
    Listen(forwardTimeButton->clicked, [this] { Step(1); });
    Listen(backwardTimeButton->clicked, [this] { Step(-1); });
    Listen(fileMenuButton->clicked, [this] { selector->open(true); });

    trackSpecificsRoot->active(false);
    recordMark->active(false);
    constexpr int longestText = 25;
    inputField->limit(longestText);
    inputField->placeholderText(CultureManager::Format(Tr::ui("Up to {0:number} characters this time"), longestText));
    waitingPanel->active(true);
}

void CustomAnimEditingUIController::Initialize(RagdollUIController& puppet, CustomAnimSelectionUIController& files)
{
    ragdoll = &puppet;
    selector = &files;
    for (auto [type, part] : std::initializer_list<std::pair<ECustomAnimatable, RagdollPart*>>{
             {Head, puppet.head.get()}, {Body, puppet.body.get()}, {LeftArm, puppet.leftArm.get()},
             {RightArm, puppet.rightArm.get()}, {LeftLeg, puppet.leftLeg.get()}, {RightLeg, puppet.rightLeg.get()}})
        Listen(part->pressChangeEvent, [this, type = type](bool pressed) { OnPartPressChange(type, pressed); });
    Listen(puppet.flipChangeEvent, [this](bool, bool userInput) { OnFlipStateChange(userInput); });
    puppet.speechCtrl->SetUserInputField(*inputField);
    Listen(puppet.speechCtrl->textChangedEvent,
        [this](const std::string&, bool userInput) { OnSpeechChanged(userInput); });
    puppet.animationKind(kind);

    files.object().SetParent(fileMenuRoot.get(), engine::Placement::KeepLocal);
    files.open(false);
    Listen(files.trySelectAnimationEvent, &CustomAnimEditingUIController::OnTrySelectAnimation);
    Listen(files.selectedChangedEvent, &CustomAnimEditingUIController::OnRefreshStatesFromSelected);
    files.FillupFileCapacity();
    OnRefreshStatesFromSelected();
    UpdateButtonStates();
    if (simpleMode)
        puppet.ShowFlipButtons(false);
    if (simpleMode && ReplacesLongerRecording()) // else the first touch would raise a question
        files.SelectEmptyFile();
    waitingPanel->active(false);
}

// --- Tracks

IAnimationTrack& CustomAnimEditingUIController::TryAddAnimTrack(ECustomAnimatable type)
{
    auto known = std::ranges::find(tracks, type, [](IAnimationTrack* track) { return track->type(); });
    if (known != tracks.end())
        return **known;
    switch (type)
    {
        case Head: return AddTrack(type, *headTrack, *ragdoll->head, Tr::ui("Head"));
        case Body: return AddTrack(type, *bodyTrack, *ragdoll->body, Tr::ui("Body"));
        case LeftArm: return AddTrack(type, *limbTrack, *ragdoll->leftArm, Tr::ui("Far arm"));
        case RightArm: return AddTrack(type, *limbTrack, *ragdoll->rightArm, Tr::ui("Near arm"));
        case LeftLeg: return AddTrack(type, *limbTrack, *ragdoll->leftLeg, Tr::ui("Far leg"));
        case RightLeg: return AddTrack(type, *limbTrack, *ragdoll->rightLeg, Tr::ui("Near leg"));
        case Flip: return AddTrack(type, *flipTrack, *ragdoll, Tr::ui("Facing"));
        case Speech: return AddTrack(type, *speechTrack, *ragdoll->speechCtrl, Tr::ui("Speech"));
    }
    throw std::invalid_argument("a puppet has no such part");
}

IAnimationTrack& CustomAnimEditingUIController::AddTrack(
    ECustomAnimatable type, const engine::SceneObject& row, engine::Component& part, const std::string& name)
{
    engine::SceneObject& added = engine::Copy(row, trackRoot.get());
    added.child("name")->Get<engine::Text>()->text(name);
    auto& track = *added.Get<IAnimationTrack>();
    track.Initialize(type, totalLength, part, cursor(), *this);
    track.allowPlayback(true);
    tracks.push_back(&track);
    return track;
}

void CustomAnimEditingUIController::ResetAllTracks()
{
    SelectAnimation(nullptr, Again::Keeps, nullptr);
    tracks.clear();
    engine::DestroyChildren(*trackRoot);
    for (ECustomAnimatable type : {Head, Body, LeftArm, RightArm, LeftLeg, RightLeg, Flip, Speech})
        if (type != Flip || !simpleMode)
            TryAddAnimTrack(type);
}

void CustomAnimEditingUIController::ResetStates(const AnimDataPack& pack)
{
    ResetAllTracks();
    animationKind(pack.kind);
    for (const auto& [type, data] : pack.tracks)
        if (type >= Head && type <= Speech)
            TryAddAnimTrack(type).DeserializeFromBytes(data.content);
}

AnimDataPack CustomAnimEditingUIController::ExtractStates() const
{
    AnimDataPack pack{.kind = kind};
    for (IAnimationTrack* track : tracks)
        pack.tracks.push_back({track->type(), {track->SerializeToBytes()}});
    return pack;
}

bool CustomAnimEditingUIController::anyDirtyTrack() const
{
    return std::ranges::any_of(tracks, [](IAnimationTrack* track) { return track->dirty(); });
}

float CustomAnimEditingUIController::globalEndTime() const
{
    float end = 0;
    for (IAnimationTrack* track : tracks)
        end = std::max(end, track->endTime());
    return std::min(end, totalLength); // words may last beyond the time line
}

float CustomAnimEditingUIController::CalculateGlobalPassEndTime() const
{
    float time = globalEndTime();
    for (IAnimationTrack* track : tracks)
        time = track->MoveTimeAfterEnd(time);
    return time;
}

void CustomAnimEditingUIController::animationKind(ECustomAnimKind value)
{
    kind = value;
    ragdoll->animationKind(value);
}

// --- The cursor

void CustomAnimEditingUIController::OnTimeChanged(float time)
{
    for (IAnimationTrack* track : tracks)
        track->currentTime(time);
    if (!running && selectedSection)
        selectedSection->track().SelectSectionOnCurrentTime(selectedSection.get());
    UpdateButtonStates();
}

void CustomAnimEditingUIController::AutoForwardTime(bool enable)
{
    running.reset();
    if (enable)
    {
        running = {clock().realTime(), cursor()};
        SelectAnimation(nullptr, Again::Keeps, nullptr);
    }
    UpdateButtonStates();
}

void CustomAnimEditingUIController::OnFrame()
{
    if (!running)
        return;
    cursor(running->from + float(clock().realTime() - running->since));
    if (heldParts.empty() && cursor() >= globalEndTime())
        OnResetTimeCursorClicked();
}

void CustomAnimEditingUIController::OnResetTimeCursorClicked()
{
    AutoForwardTime(false);
    cursor(0);
}

void CustomAnimEditingUIController::Step(int steps)
{
    cursor((std::floor(cursor() / timeMinQuantity) + float(steps)) * timeMinQuantity);
}

void CustomAnimEditingUIController::OnTogglePlayAnimationClicked()
{
    if (simpleMode)
        return ragdoll->PlayAnimationForCharacter(tracks, kind);
    if (!running && cursor() >= globalEndTime())
        cursor(0); // there is nothing to see behind the end
    AutoForwardTime(!running);
}

// --- What is selected

void CustomAnimEditingUIController::SelectAnimation(
    AnimationSectionUIController* section, Again again, IAnimationTrack* track)
{
    if (section && section == selectedSection.get())
    {
        if (again == Again::Keeps)
            return;
        section = nullptr;
        track = nullptr;
    }
    if (selectedSection && section != selectedSection.get())
        selectedSection->Highlight(false);
    selectedSection = section;
    if (!section)
        return SelectTrack(track, again);
    section->Highlight(true);
    SelectTrack(&section->track(), Again::Keeps);
}

void CustomAnimEditingUIController::SelectTrack(IAnimationTrack* track, Again again)
{
    if (track == selectedTrack.get() && again == Again::Deselects)
        track = nullptr;
    if (track != selectedTrack.get())
    {
        if (selectedTrack)
            selectedTrack->highlighted(false);
        selectedTrack = track;
        if (track)
            track->highlighted(true);
        trackSpecificsRoot->active(track != nullptr);
    }
    UpdateButtonStates();
}

void CustomAnimEditingUIController::OnDeleteClicked()
{
    IAnimationTrack& track = *selectedTrack;
    AnimationSectionUIController* neighbour = track.GetNext(selectedSection.get());
    if (!neighbour)
        neighbour = track.GetPrev(selectedSection.get());
    track.DeleteAnimSection(*selectedSection);
    SelectAnimation(neighbour, Again::Keeps, &track);
    OnTimeChanged(cursor());
}

void CustomAnimEditingUIController::OnTrimHeadClicked()
{
    selectedTrack->TrimHeadBasedOnCurrentTime(*selectedSection);
    OnTimeChanged(cursor());
}

void CustomAnimEditingUIController::OnTrimTailClicked()
{
    selectedTrack->TrimTailBasedOnCurrentTime(*selectedSection);
    OnTimeChanged(cursor());
}

// A second click goes on to the next section, and after the last one behind it.
void CustomAnimEditingUIController::OnMoveToEndClicked()
{
    if (Map::IsNearly(cursor(), selectedSection->end()))
    {
        AnimationSectionUIController* next = selectedTrack->GetNext(selectedSection.get());
        if (!next)
            return cursor(selectedTrack->MoveTimeAfterEnd(cursor()));
        SelectAnimation(next, Again::Keeps, selectedTrack.get());
    }
    cursor(selectedSection->end());
}

void CustomAnimEditingUIController::OnMoveToStartClicked()
{
    if (Map::IsNearly(cursor(), selectedSection->start()))
    {
        AnimationSectionUIController* previous = selectedTrack->GetPrev(selectedSection.get());
        if (!previous)
            return cursor(selectedTrack->MoveTimeBeforeStart(cursor()));
        SelectAnimation(previous, Again::Keeps, selectedTrack.get());
    }
    cursor(selectedSection->start());
}

void CustomAnimEditingUIController::OnToggleLockTrackClicked()
{
    selectedTrack->locked(!selectedTrack->locked());
    OnTimeChanged(cursor());
}

void CustomAnimEditingUIController::OnTrackBorderModeClicked()
{
    using enum ECustomAnimBorder;
    ECustomAnimBorder shown = selectedTrack->border();
    selectedTrack->border(shown == Stop ? Mirror : shown == Mirror ? Repeat : Stop);
    OnTimeChanged(cursor());
}

void CustomAnimEditingUIController::UpdateButtonStates()
{
    float now = cursor();
    bool canChange = selectedSection && !selectedTrack->locked();
    bool canTrim = canChange && selectedSection->start() < now && now < selectedSection->end();
    deleteSelectedButton->interactable(canChange);
    borderTypeButton->interactable(canChange);
    trimSelectedHeadButton->interactable(canTrim);
    trimSelectedTailButton->interactable(canTrim);
    moveToSelectedEndButton->interactable(selectedSection.get() != nullptr);
    moveToSelectedStartButton->interactable(selectedSection.get() != nullptr);
    lockTrackButton->interactable(selectedTrack.get() != nullptr);

    backwardTimeButton->interactable(now > 0);
    forwardTimeButton->interactable(now < totalLength && !Map::IsNearly(now, totalLength));
    saveButton->interactable(anyDirtyTrack());
    switchToJumpButton->object().active(kind == ECustomAnimKind::Normal);
    switchToStandButton->object().active(kind == ECustomAnimKind::Jump);
}
