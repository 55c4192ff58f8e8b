#pragma once

#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/recorders/AngleAnimRecorder.h"
#include "client/customanim/recorders/FlipAnimRecorder.h"
#include "client/customanim/recorders/SpeechAnimRecorder.h"

class DeprecatedObjectController;
struct IAnimationTrack;
struct ICustomAnimSpeaker;

// Turns an animation into poses of a body. Times are in seconds, angles in degrees. The animation's left side is the
// body's back.
class CustomAnimPlaybackCore
{
public:
    // --- The animation. False when a part of it is damaged, or there is nothing in it.
    bool LoadTracksFromAnimDataPack(const CustomAnimData::AnimDataPack& pack);
    void LoadAnimationFromTracks(std::span<IAnimationTrack* const> tracks, ECustomAnimKind kind);
    void Clear() { *this = {}; }

    ECustomAnimKind customKind() const { return kind; }
    float startTime() const;                     // of what comes first; infinite when there is nothing
    float moveLength() const { return moveEnd; } // until the last joint rests
    float fullLength() const { return fullEnd; } // until also the last word is said; 0: there is nothing

    // Poses the body as it is at the time. `lastText` keeps a text from being said twice.
    void PlaybackRecordings(
        float time, DeprecatedObjectController& body, ICustomAnimSpeaker* speaker, std::string& lastText);

    // Lets the animation begin in the body's present pose, or go over into it.
    void CreateSmoothInFromCurrent(float duration, const DeprecatedObjectController& body);
    void CreateSmoothOutToCurrent(float time, float duration, const DeprecatedObjectController& body);

    // --- Bodies
    static void SetAngle(engine::SceneObject& part, float degree);
    static float GetAngle(const engine::SceneObject& part); // -180 to 180
    static void ApplyAgeBasedContraints(const DeprecatedObjectController& body);
    // Brings the back arm before the face when it is raised that far.
    static void OffsetLimbSortingOrders(const DeprecatedObjectController& body);
    static void ClearSortingOrderOffsets(const DeprecatedObjectController& body);
    // Lifts the body: within the duration it rises to the height, ever slower. In reverse it falls.
    enum class Direction
    {
        Up,
        Down
    };
    static void MoveCentroidToJumpInAir(
        const DeprecatedObjectController& body, float height, float duration, float time, Direction direction);
    static void MoveCentroidToKeepFeetOnGround(const DeprecatedObjectController& body);
    static void ClearCentroidOffsets(const DeprecatedObjectController& body);

private:
    enum Joint
    {
        Head,
        Body,
        LeftLegLower,
        LeftLegUpper,
        RightLegLower,
        RightLegUpper,
        LeftArmLower,
        LeftArmUpper,
        RightArmLower,
        RightArmUpper,
        JointCount
    };
    static engine::SceneObject& PartOf(const DeprecatedObjectController& body, int joint);
    bool LoadTrack(const CustomAnimData::TrackData& track);
    bool LoadJoint(Joint joint, std::string_view data);
    bool LoadLimb(Joint lower, Joint upper, std::string_view data);
    void MeasureJoints();
    void Speak(float time, float age, ICustomAnimSpeaker& speaker, std::string& lastText) const;

    std::array<AngleAnimRecorder, JointCount> joints;
    FlipAnimRecorder flipState;
    SpeechAnimRecorder speech;
    ECustomAnimKind kind = ECustomAnimKind::Normal;
    float moveEnd = 0, fullEnd = 0;
};
