/*
 * Moves animations between the tracks and the file that is selected in the list. Saving gathers
 * the tracks into one pack, and only success clears their dirty marks. Leaving the scene and
 * choosing another file both pass through TrySaveChangedStatesAndProceed, which stores changes
 * first. Loading fills the tracks from the selected pack, or empties them, and then brings cursor
 * and puppet in line.
 */
#include "client/core/text/CultureManager.h"
#include "client/customanim/editor/CustomAnimEditingUIController.h"
#include "client/customanim/editor/tracks/SpeechAnimationTrackController.h"

// How animations come from their files and get back there.

using Tr = CultureManager::Tr;

void CustomAnimEditingUIController::OnSaveToFileClicked()
{
    DoSaveChanges();
    UpdateButtonStates();
}

// What is said at the cursor; where nothing is, the first words.
std::string CustomAnimEditingUIController::FileName()
{
    const std::string& said = ragdoll->speechCtrl->text();
    // This adds the speech track if there is none, even when the name comes from the cursor.
    auto& speech = dynamic_cast<SpeechAnimationTrackController&>(TryAddAnimTrack(ECustomAnimatable::Speech));
    return said.empty() ? speech.FirstWords() : said;
}

bool CustomAnimEditingUIController::DoSaveChanges()
{
    // Parts still held are finished first, so that their recordings are in the pack.
    EndRecording();
    if (!selector->SetSelectedDataPack(ExtractStates(), FileName()))
    {
        popUp->Show(Tr::ui("Something went wrong. Please try again."), Tr::ui("OK"), "",
            [](IPopUp::Result, const std::string&) {});
        return false;
    }
    for (IAnimationTrack* track : tracks)
        track->ClearDirty();
    return true;
}

// Who couldn't store once isn't kept here by it.
void CustomAnimEditingUIController::TrySaveChangedStatesAndProceed(const std::function<void()>& next)
{
    // The first failure stops here and sets the flag; the next attempt goes on without storing.
    // Loading states clears the flag again.
    if (leavesUnsaved || !anyDirtyTrack() || DoSaveChanges())
        next();
    else
        leavesUnsaved = true;
}

void CustomAnimEditingUIController::OnReturnClicked()
{
    TrySaveChangedStatesAndProceed([] { engine::Runtime::Current().LoadScene("gateRoom"); });
}

void CustomAnimEditingUIController::OnTrySelectAnimation(AnimationFileRowController* row)
{
    TrySaveChangedStatesAndProceed(
        [&]
        {
            selector->SelectAnimation(row);
            selector->open(false);
        });
}

void CustomAnimEditingUIController::OnRefreshStatesFromSelected()
{
    leavesUnsaved = false;
    // No valid selection and a pack that can't be had end alike, with reset tracks.
    auto pack = selector->selectedValid() ? selector->GetSelectedDataPack() : std::nullopt;
    if (pack)
        ResetStates(*pack);
    else
        ResetAllTracks();
    OnResetTimeCursorClicked();
    // Behind everything recorded, the next pose adds to the animation.
    cursor(CalculateGlobalPassEndTime());
    ragdoll->StopAnimationForCharacter();
    OnTimeChanged(cursor());
}
