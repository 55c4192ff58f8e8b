/*
 * Turns stored tracks into the pose, facing and words of a body at a given time. Loading fills an
 * angle recorder for each joint, one for flips and one for speech, and PlaybackRecordings applies
 * them. The smooth-in and smooth-out steps add to the loaded joints, so they come after loading.
 * Lifting the figure and putting a limb in front are offsets on the body's parts, which stay until
 * they are written again or cleared.
 */
#include "client/customanim/playback/CustomAnimPlaybackCore.h"

#include "client/customanim/JointConstraints.h"
#include "client/customanim/playback/ICustomAnimSpeaker.h"
#include "client/customanim/tracks/IAnimationTrack.h"
#include "client/objects/people/HumanoidController.h"
#include "client/puppet/DeprecatedObjectController.h"
#include "client/puppet/ObjectPartController.h"
#include "engine/text/Utf16.h"

using namespace engine;
using CustomAnimData::AnimDataPack, CustomAnimData::ReadTrack;

// --- Loading

bool CustomAnimPlaybackCore::LoadTracksFromAnimDataPack(const AnimDataPack& pack)
{
    // MeasureJoints only raises the ends, so those of an earlier animation have to go first.
    Clear();
    kind = pack.kind;
    bool sound = true;
    // A track that can't be read makes the result false, but the others are still loaded.
    for (const CustomAnimData::TrackData& track : pack.tracks)
        sound &= LoadTrack(track);
    MeasureJoints();
    fullEnd = std::max({moveEnd, flipState.globalEndTime(), speech.globalEndTime()});
    return sound && fullEnd > 0;
}

// Takes the same way through bytes as a stored pack, so both are read by the same code.
void CustomAnimPlaybackCore::LoadAnimationFromTracks(std::span<IAnimationTrack* const> tracks, ECustomAnimKind kind)
{
    AnimDataPack pack{.kind = kind};
    for (IAnimationTrack* track : tracks)
        pack.tracks.push_back({track->type(), {track->SerializeToBytes()}});
    LoadTracksFromAnimDataPack(pack);
}

template <typename Recorder, typename Span>
static bool Load(Recorder& recorder, std::optional<std::vector<Span>> spans)
{
    if (spans)
        recorder.ResetData(std::move(*spans));
    return spans.has_value();
}

bool CustomAnimPlaybackCore::LoadTrack(const CustomAnimData::TrackData& track)
{
    const std::string& data = track.data.content;
    switch (track.type)
    {
        case ECustomAnimatable::Head: return LoadJoint(Head, data);
        case ECustomAnimatable::Body: return LoadJoint(Body, data);
        case ECustomAnimatable::LeftArm: return LoadLimb(LeftArmLower, LeftArmUpper, data);
        case ECustomAnimatable::RightArm: return LoadLimb(RightArmLower, RightArmUpper, data);
        case ECustomAnimatable::LeftLeg: return LoadLimb(LeftLegLower, LeftLegUpper, data);
        case ECustomAnimatable::RightLeg: return LoadLimb(RightLegLower, RightLegUpper, data);
        case ECustomAnimatable::Flip: return Load(flipState, ReadTrack<std::vector<FlipAnimData>>(data));
        case ECustomAnimatable::Speech: return Load(speech, ReadTrack<std::vector<SpeechAnimData>>(data));
    }
    return true; // of a later version
}

bool CustomAnimPlaybackCore::LoadJoint(Joint joint, std::string_view data)
{
    return Load(joints[joint], ReadTrack<std::vector<AngleAnimData>>(data));
}

// One track holds both joints of a limb. They are replaced together or, when it can't be read, not
// at all.
bool CustomAnimPlaybackCore::LoadLimb(Joint lower, Joint upper, std::string_view data)
{
    auto limb = ReadTrack<CustomAnimData::LimbSpans>(data);
    if (limb)
    {
        joints[lower].ResetData(std::move(limb->lower));
        joints[upper].ResetData(std::move(limb->upper));
    }
    return limb.has_value();
}

// Called again after smoothing, which may move the ends. It can lengthen the animation but not
// shorten it.
void CustomAnimPlaybackCore::MeasureJoints()
{
    for (const AngleAnimRecorder& joint : joints)
        moveEnd = std::max(moveEnd, joint.globalEndTime());
    fullEnd = std::max(fullEnd, moveEnd);
}

float CustomAnimPlaybackCore::startTime() const
{
    float start = std::min(flipState.globalStartTime(), speech.globalStartTime());
    for (const AngleAnimRecorder& joint : joints)
        start = std::min(start, joint.globalStartTime());
    return start;
}

// --- Playing

static SceneObject& LowerJoint(const SceneObject& end) { return *end.parent(); }
// A hand or foot hangs on the lower joint, and that on the upper one, so both parents must exist.
static SceneObject& UpperJoint(const SceneObject& end) { return *end.parent()->parent(); }

// Left stands for the back limb and right for the front one. The last joint is the default, so an
// index out of range would give that one, too.
SceneObject& CustomAnimPlaybackCore::PartOf(const DeprecatedObjectController& body, int joint)
{
    switch (joint)
    {
        case Head: return body.currentHead();
        case Body: return body.currentBody();
        case LeftLegLower: return LowerJoint(body.currentBackFoot());
        case LeftLegUpper: return UpperJoint(body.currentBackFoot());
        case RightLegLower: return LowerJoint(body.currentFrontFoot());
        case RightLegUpper: return UpperJoint(body.currentFrontFoot());
        case LeftArmLower: return LowerJoint(body.currentBackHand());
        case LeftArmUpper: return UpperJoint(body.currentBackHand());
        case RightArmLower: return LowerJoint(body.currentFrontHand());
        default: return UpperJoint(body.currentFrontHand());
    }
}

void CustomAnimPlaybackCore::PlaybackRecordings(
    float time, DeprecatedObjectController& body, ICustomAnimSpeaker* speaker, std::string& lastText)
{
    for (int joint = 0; joint < JointCount; joint++)
    {
        bool isArm = joint >= LeftArmLower;
        // The head is always free. With the legs hidden, the arms play even when frozen, while
        // body and legs stay; with the legs shown, only frozen arms stay. isArm counts on the arms
        // standing last in Joint.
        bool free = joint == Head || (isArm ? body.hideLegs() || !body.armsFrozen() : !body.hideLegs());
        if (free)
            SetAngle(PartOf(body, joint), joints[size_t(joint)].PlaybackAngleDegree(time));
    }
    bool hit;
    if (bool flipped = flipState.PlaybackFlip(time, false, hit); hit)
        body.SetVisualFlipped(flipped);
    if (speaker)
        Speak(time, body.currentAge(), *speaker, lastText);
    // Both steps need the angles just set. The limits come first, since the sorting order depends
    // on the limited head and arm.
    ApplyAgeBasedContraints(body);
    OffsetLimbSortingOrders(body);
}

void CustomAnimPlaybackCore::Speak(float time, float age, ICustomAnimSpeaker& speaker, std::string& lastText) const
{
    bool hit;
    const SpeechAnimData* span = speech.Playback(time, hit);
    // The caller keeps lastText from call to call, so a text is said once and not at each frame. A
    // pause between spans doesn't clear it.
    if (!hit || span->text == lastText)
        return;
    // Kept whole: were it cut, a text over the limit would differ from its span each time and be
    // said again.
    lastText = span->text;
    auto limit = size_t(HumanoidController::GetSpeechTextLengthLimit(age));
    speaker.Say(std::string(CutToUtf16Length(lastText, limit)), span->color, span->sizeLevel);
}

// The joints start from the pose the body has at the call, so this has to run before playback
// changes it.
void CustomAnimPlaybackCore::CreateSmoothInFromCurrent(float duration, const DeprecatedObjectController& body)
{
    for (int joint = 0; joint < JointCount; joint++)
        joints[size_t(joint)].AddSmoothIn(duration, GetAngle(PartOf(body, joint)));
    MeasureJoints();
}

void CustomAnimPlaybackCore::CreateSmoothOutToCurrent(
    float time, float duration, const DeprecatedObjectController& body)
{
    for (int joint = 0; joint < JointCount; joint++)
        joints[size_t(joint)].AddSmoothOut(time, duration, GetAngle(PartOf(body, joint)));
    MeasureJoints();
}

// --- Bodies

void CustomAnimPlaybackCore::SetAngle(SceneObject& part, float degree)
{
    Vector3 angles = part.angles();
    angles.z = degree;
    part.angles(angles);
}

// The limits lie between -180 and 180, so angles are wrapped before they are compared: 350 has to
// read as -10 to fit a head's {-30, 20}.
float CustomAnimPlaybackCore::GetAngle(const SceneObject& part) { return JointConstraints::WrapAngle(part.angles().z); }

namespace
{
struct Limits
{
    float min = -180, max = 180;
};
// A row holds for ages from the row before it up to, but not including, its own. The rows must
// rise, and the last must have no end, or the search would run past the table.
struct AgeLimits
{
    float below; // this age
    Limits head, body, upperArms, upperLegs;
};
} // namespace

// Small children have large heads and short arms; the old hold their heads low.
constexpr AgeLimits ageLimits[] = {
    {6, {-30, 20}, {-90, 180}, {-180, 30}, {-180, 59}},
    {10, {-50, 20}, {-90, 180}, {-180, 60}, {}},
    {14, {-50, 20}, {-90, 180}, {-180, 69}, {}},
    {18, {-180, 20}, {}, {}, {}},
    {40, {}, {}, {}, {}},
    {45, {-180, 30}, {}, {}, {}},
    {50, {-180, 20}, {}, {}, {}},
    {std::numeric_limits<float>::infinity(), {-180, 0}, {}, {}, {}},
};

static void Limit(SceneObject& part, const Limits& limits)
{
    // At age 5 a head at 35 is set back to 20. An angle within its limits isn't written.
    float angle = CustomAnimPlaybackCore::GetAngle(part), allowed = std::clamp(angle, limits.min, limits.max);
    if (angle != allowed)
        CustomAnimPlaybackCore::SetAngle(part, allowed);
}

void CustomAnimPlaybackCore::ApplyAgeBasedContraints(const DeprecatedObjectController& body)
{
    const AgeLimits* limits = ageLimits;
    // Age 12 passes 6 and 10 and stops at 14; age 18 itself falls into the row of 40.
    while (body.currentAge() >= limits->below)
        limits++;
    Limit(body.currentHead(), limits->head);
    Limit(body.currentBody(), limits->body);
    for (SceneObject* hand : {&body.currentFrontHand(), &body.currentBackHand()})
        Limit(UpperJoint(*hand), limits->upperArms);
    for (SceneObject* foot : {&body.currentFrontFoot(), &body.currentBackFoot()})
        Limit(UpperJoint(*foot), limits->upperLegs);
}

static ObjectPartController& SpriteOf(const SceneObject& joint) { return *joint.Get<ObjectPartController>(); }

void CustomAnimPlaybackCore::OffsetLimbSortingOrders(const DeprecatedObjectController& body)
{
    constexpr int inFront = 2000;
    SceneObject& arm = UpperJoint(body.currentBackHand());
    float visibleAngle = body.currentAge() < 50 ? 70 : 54;
    // The arm counts as raised by its angle against the head: 60 against -20 makes 80, more than
    // 70. Otherwise the offset returns to 0, so a lowered arm loses its place in front.
    bool raised = GetAngle(arm) - GetAngle(body.currentHead()) > visibleAngle;
    SpriteOf(arm).sortingOrderOffset(raised ? inFront : 0);
}

void CustomAnimPlaybackCore::ClearSortingOrderOffsets(const DeprecatedObjectController& body)
{
    for (SceneObject* end : {&body.currentBackHand(), &body.currentBackFoot()})
        for (SceneObject* joint : {&LowerJoint(*end), &UpperJoint(*end)})
            SpriteOf(*joint).sortingOrderOffset(0);
}

// The legs don't hang on the body, so what moves the whole figure moves all three.
static std::array<ObjectPartController*, 3> Centroid(const DeprecatedObjectController& body)
{
    return {&SpriteOf(body.currentBody()), &SpriteOf(UpperJoint(body.currentBackFoot())),
        &SpriteOf(UpperJoint(body.currentFrontFoot()))};
}

// The lift slows towards the top: with height 1 and duration 0.4 it is 0.75 at time 0.2 and 1 at
// 0.4. The time has to lie between 0 and duration, as nothing here clamps it.
void CustomAnimPlaybackCore::MoveCentroidToJumpInAir(
    const DeprecatedObjectController& body, float height, float duration, float time, Direction direction)
{
    // The way down is the way up run backwards, so it starts at the full height.
    if (direction == Direction::Down)
        time = duration - time;
    // Who moves no joint on the way has no time for it.
    float lift = duration > 0 ? 2 * height / (duration * duration) * (time * duration - time * time / 2) : height;
    // Replaces the offset, and with it whatever MoveCentroidToKeepFeetOnGround has added.
    for (ObjectPartController* part : Centroid(body))
        part->localPosOffset({0, lift});
}

// Places are those in the body: a standing one has its ankles a little above the ground.
void CustomAnimPlaybackCore::MoveCentroidToKeepFeetOnGround(const DeprecatedObjectController& body)
{
    const Matrix4 toBody = glm::inverse(body.visualRoot().worldMatrix());
    Vector2 way{0, 0};
    for (SceneObject* foot : {&body.currentBackFoot(), &body.currentFrontFoot()})
    {
        SceneObject &lower = LowerJoint(*foot), &upper = UpperJoint(*foot);
        // Adding up the links' places without their turns gives the ankle of a leg in which no
        // joint is turned.
        Vector2 standing(upper.position() + lower.position() + foot->position());
        Vector2 now(toBody * Vector4(foot->worldPosition(), 1));
        // Each foot counts for half: with one foot 0.2 too high and the other right, the figure
        // sinks by 0.1.
        way += (standing - SpriteOf(upper).localPosOffset() - now) * 0.5f;
    }
    // Done only after both feet are measured, as moving the legs would change what is measured.
    for (ObjectPartController* part : Centroid(body))
        part->localPosOffset(part->localPosOffset() + way);
}

// The offsets outlast the animation, so a jump or a grounded pose needs this call to end it.
void CustomAnimPlaybackCore::ClearCentroidOffsets(const DeprecatedObjectController& body)
{
    for (ObjectPartController* part : Centroid(body))
        part->localPosOffset({0, 0});
}
