/*
 * Poses a scene object from the clock of its view. The view's animEvent sets the active and the
 * previous type, and OnFrame fetches both times and the blend. PoseOf turns an animation into a
 * pose, and Evaluate mixes the two poses and writes place, angle and alpha. Place and angle are
 * computed anew from the recorded template values, so nothing adds up from frame to frame.
 */
#include "client/puppet/SpriteAnimController.h"

#include "engine/draw/SpriteRenderer.h"

using engine::Vector2;

void SpriteAnimController::OnCreate()
{
    // Place and angle are recorded, and the view is found, before ResetInstance, because Evaluate
    // overwrites the first two and PoseOf may ask the view for its time.
    ownPlace = Vector2(object().position());
    ownAngle = glm::radians(object().angles().z);
    view = object().GetInParents<DeprecatedObjectController>();
    Listen(view->animEvent, &SpriteAnimController::OnAnimStateSet);
    ResetInstance();
}

void SpriteAnimController::ResetInstance()
{
    active = previous = EAnimType::ground;
    Evaluate(0, 0, 0);
}

const SpriteAnimData* SpriteAnimController::Find(EAnimType type) const
{
    auto found = std::find_if(
        animations.rbegin(), animations.rend(), [type](const SpriteAnimData& data) { return data.type == type; });
    return found == animations.rend() ? nullptr : &*found;
}

void SpriteAnimController::OnAnimStateSet(EAnimType type)
{
    // A repeated event must not touch previous, or both types would be the same and the blend
    // would lose the pose it comes from.
    if (type != active)
        previous = std::exchange(active, type);
}

void SpriteAnimController::OnFrame()
{
    if (active != EAnimType::free) // somebody else moves it
        Evaluate(view->currAnimTime(), view->prevAnimTime(), view->animBlend());
}

SpriteAnimController::Pose SpriteAnimController::PoseOf(
    const SpriteAnimData* animation, EAnimType type, double time) const
{
    Pose pose;
    if (animation)
    {
        float now = animation->LocalTime(time);
        pose = {animation->Position(now), animation->rotationCenterOffset, animation->Alpha(now),
            animation->Rocking(now), animation->Rotation(now)};
    }
    const SpriteAnimData* wheel = Find(EAnimType::moving);
    // The wheel's angle follows rotAnimTime instead of the given time, even while moving is the
    // active type. Another animation that turns or rocks keeps its own rotation.
    bool turnsByItself = type != EAnimType::moving && animation && animation->isAnimatingRot();
    if (wheel && wheel->rotPerSec > 0 && !turnsByItself)
        pose.rotation = wheel->Rotation(wheel->LocalTime(view->rotAnimTime()));
    return pose;
}

void SpriteAnimController::Evaluate(double time, double previousTime, float blend)
{
    constexpr float smallestBlend = 0.001f, hard = 0.999f;
    const SpriteAnimData *now = Find(active), *before = Find(previous);
    Pose pose = PoseOf(now, active, time);
    // The blend is the share of the old pose: at 0.25, a new place of 0 and an old one of 8 give
    // 2.
    if (blend > smallestBlend)
    {
        Pose old = PoseOf(before, previous, previousTime);
        float share = std::min(blend, 1.f);
        bool switches = (now && now->alphaHardness > hard) || (before && before->alphaHardness > hard);
        pose.place = glm::mix(pose.place, old.place, share);
        pose.center = glm::mix(pose.center, old.center, share);
        pose.rotation = glm::mix(pose.rotation, old.rotation, blend);
        pose.rocking = glm::mix(pose.rocking, old.rocking, blend);
        // If either animation is hard, alpha jumps instead of fading: the old value holds down to
        // a blend of 0.5, the new one below that.
        pose.alpha = !switches ? glm::mix(pose.alpha, old.alpha, blend) : blend < 0.5f ? pose.alpha : old.alpha;
    }

    // Turning about a centre equals turning about the origin and then shifting by about. For the
    // centre (1, 0) and a quarter turn, sine and rest are 1 and the shift is (1, -1), which brings
    // the centre back to its place.
    float angle = pose.rotation + pose.rocking, sine = std::sin(angle), rest = 1 - std::cos(angle);
    Vector2 about(pose.center.y * sine + pose.center.x * rest, pose.center.y * rest - pose.center.x * sine);
    object().position(engine::Vector3(ownPlace + pose.place + about, 0));
    // The template's own angle joins only here, so it has no part in the shift.
    object().angles({0, 0, glm::degrees(angle + ownAngle)});
    if (auto* sprite = Get<engine::SpriteRenderer>())
        sprite->color(sprite->color().WithAlpha(pose.alpha));
}
