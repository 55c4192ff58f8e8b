/*
 * Records what the puppet says as snapshots that last as long as the words are shown, and gives
 * the words back on replay. SaidAt supplies the state for both the comparison and the replay, with
 * a default where the recorder has none.
 */
#include "client/customanim/editor/tracks/SpeechAnimationTrackController.h"

using engine::Color;

// Before the first text: nothing, in black.
SpeechAnimData SpeechAnimationTrackController::SaidAt(float time) const
{
    bool hit;
    const SpeechAnimData* said = recorder.Playback(time, hit);
    return said ? *said : SpeechAnimData();
}

bool SpeechAnimationTrackController::consistentWithTargetStates() const
{
    SpeechAnimData said = SaidAt(currentTime());
    // The present colour is first brought to bytes, as the recorded one was. Otherwise a component
    // such as 0.3, which no byte expresses exactly, would never agree.
    return said.text == speech().text() && said.sizeLevel == speech().sizeLevel() &&
           Color(said.color) == Color(ByteColor(speech().color()));
}

std::string SpeechAnimationTrackController::FirstWords() const
{
    auto& said = recorder.recordings();
    // Spans without words are recorded too, as silence, and are passed over here.
    auto first = std::ranges::find_if(said, [](const SpeechAnimData& span) { return !span.text.empty(); });
    return first == said.end() ? "" : first->text;
}

// Nothing said ends what was said before.
float SpeechAnimationTrackController::SnapshotLength() const { return std::max(speech().textLastDuration(), 0.1f); }

float SpeechAnimationTrackController::Record(float duration)
{
    return recorder.TakeSnapshot(
        currentTime(), duration, speech().text(), speech().color(), uint8_t(speech().sizeLevel()));
}

void SpeechAnimationTrackController::Replay(float playTime)
{
    SpeechAnimData said = SaidAt(playTime);
    // Setting a text censors it again, refreshes the bubble and raises the change event, so this
    // is done only when the words differ.
    if (speech().text() != said.text)
        speech().text(said.text);
    if (speech().color() != Color(said.color))
        speech().color(said.color);
    if (speech().sizeLevel() != 1)
        speech().sizeLevel(1);
    // How long a text lasts is known only once it is written, so just the moment itself must be
    // free here; TakeSnapshot checks the full length later.
    speech().EnableInteraction(isFree(playTime, 0));
}
