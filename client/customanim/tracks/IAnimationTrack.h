#pragma once

#include "client/customanim/data/CustomAnimTypes.h"
#include "engine/scene/Component.h"

class AnimationSectionUIController;
struct IAnimationTrack;

// The editor, as its tracks see it.
struct ISectionHost
{
    virtual ~ISectionHost() = default;
    enum class Again // what a second choice of the same section or track does
    {
        Keeps,
        Deselects
    };
    // A section with its track, a track alone, or nothing.
    virtual void SelectAnimation(AnimationSectionUIController* section, Again again, IAnimationTrack* track) = 0;
};

// A row of the editor's time line: everything that was recorded of one part of the character. It records the part, and
// moves it as recorded. Times are in seconds from the start of the animation.
struct IAnimationTrack
{
    virtual ~IAnimationTrack() = default;

    virtual void Initialize(ECustomAnimatable type, float totalLength, engine::Component& target, float currentTime,
        ISectionHost& host) = 0;
    virtual ECustomAnimatable type() const = 0;

    virtual float currentTime() const = 0;
    virtual void currentTime(float time) = 0; // records up to there, or moves the part as recorded
    virtual float endTime() const = 0;
    virtual ECustomAnimBorder border() const = 0;
    virtual void border(ECustomAnimBorder value) = 0;
    virtual bool locked() const = 0;
    virtual void locked(bool value) = 0;
    virtual bool allowPlayback() const = 0;
    virtual void allowPlayback(bool value) = 0;
    virtual bool highlighted() const = 0;
    virtual void highlighted(bool value) = 0;
    virtual bool consistentWithTargetStates() const = 0; // the part stands as recorded
    virtual bool dirty() const = 0;
    virtual void ClearDirty() = 0;

    virtual bool TryStartRecording() = 0;
    virtual float StopRecording() = 0; // answers where the time goes on
    // The pose of now, held for a moment. With a transition the part moves into it during so many seconds; else it
    // keeps what was recorded before. Answers where the time goes on; none when the track is locked or something is
    // recorded there.
    static constexpr float separate = -1;
    virtual std::optional<float> TakeSnapshot(float transitionTime) = 0;

    // Sections, in order. GetPrev and GetNext of none: the last and the first.
    virtual AnimationSectionUIController* GetCurr(float time) = 0;
    virtual AnimationSectionUIController* GetPrev(AnimationSectionUIController* section) = 0;
    virtual AnimationSectionUIController* GetNext(AnimationSectionUIController* section) = 0;
    virtual void SelectSectionOnCurrentTime(AnimationSectionUIController* hint) = 0;
    virtual void DeleteAnimSection(AnimationSectionUIController& section) = 0;
    virtual void TrimHeadBasedOnCurrentTime(AnimationSectionUIController& section) = 0;
    virtual void TrimTailBasedOnCurrentTime(AnimationSectionUIController& section) = 0;
    // The time itself, or just outside of what is recorded there.
    virtual float MoveTimeBeforeStart(float time) const = 0;
    virtual float MoveTimeAfterEnd(float time) const = 0;

    // False, and nothing changed, when the data is damaged.
    virtual std::string SerializeToJsonString() = 0;
    virtual bool DeserializeFromJsonString(std::string_view json) = 0;
    virtual std::string SerializeToBytes() = 0;
    virtual bool DeserializeFromBytes(std::string_view bytes) = 0;
};
