/*
 * Performs an animation on one character, posing the body after each frame. A start clears the
 * former state, fills `core` and calls Begin; OnAfterFrame then plays until the time has run out
 * and End sets the body back to the ground type. When the body reports that it leaves the free
 * type, OnAnimTypeChanged clears up, whoever caused the change. A jump goes through stages
 * instead, which move `timeOffset`, the zero of their clock, and blend `core` with the shared
 * take-off and landing.
 */
#include "client/customanim/playback/CustomAnimPlaybackWrapper.h"

#include "client/customanim/playback/ICustomAnimSpeaker.h"
#include "client/customanim/store/CustomAnimManager.h"
#include "client/puppet/ClothingController.h"

using Core = CustomAnimPlaybackCore;

void CustomAnimPlaybackWrapper::OnCreate()
{
    body = Get<DeprecatedObjectController>();
    speaker = Get<ICustomAnimSpeaker>();
    Listen(body->animEvent, &CustomAnimPlaybackWrapper::OnAnimTypeChanged);
}

void CustomAnimPlaybackWrapper::PlayCustomAnimation(std::string_view guid)
{
    EAnimType type = body->currentAnimType();
    // Refusing before ClearAnimStates lets whatever is being performed go on. A pack that fails to
    // load, in contrast, has already ended it.
    if ((type != EAnimType::ground && type != EAnimType::free) || body->currentAge() < 3)
        return;
    ClearAnimStates();
    auto pack = CustomAnimManager::Current().LoadPack(guid);
    if (pack && core.LoadTracksFromAnimDataPack(*pack))
        Begin();
    else
        End();
}

void CustomAnimPlaybackWrapper::PlayAnimationTracks(std::span<IAnimationTrack* const> tracks, ECustomAnimKind kind)
{
    ClearAnimStates();
    core.LoadAnimationFromTracks(tracks, kind);
    Begin();
}

void CustomAnimPlaybackWrapper::Begin()
{
    body->SetAnimationType(EAnimType::free);
    performs = true; // also an empty one, which ends at once
    jumpStage = EJumpStage::Takeoff;
    timeOffset = body->currAnimTime();
    // ClearAnimStates has given back the facing that a former animation changed, so this notes the
    // character's own.
    flippedBefore = body->visualFlipped();
}

void CustomAnimPlaybackWrapper::End()
{
    performs = false;
    core.Clear();
    body->SetAnimationType(EAnimType::ground);
}

void CustomAnimPlaybackWrapper::ClearAnimStates()
{
    performs = false;
    core.Clear();
    lastSpeech.clear();
    // Taking the value out makes a second call leave the facing alone.
    if (auto flipped = std::exchange(flippedBefore, {}))
        body->SetVisualFlipped(*flipped);
    animClearEvent();
}

void CustomAnimPlaybackWrapper::OnAnimTypeChanged(EAnimType type)
{
    // The new type is stored even when the method returns here. Begin's own change to free must
    // not clear the animation that was just loaded.
    if (std::exchange(animType, type) != EAnimType::free || type == EAnimType::free)
        return;
    if (type == EAnimType::moving)
        flippedBefore.reset(); // who walks faces where it goes
    ClearAnimStates();
    Core::ClearSortingOrderOffsets(*body);
    Core::ClearCentroidOffsets(*body);
}

// --- Performing

float CustomAnimPlaybackWrapper::now() const { return float(body->currAnimTime() - timeOffset); }

void CustomAnimPlaybackWrapper::OnAfterFrame()
{
    if (!isPlaying())
        return;
    Core::ClearCentroidOffsets(*body);
    if (core.customKind() == ECustomAnimKind::Normal)
    {
        Play(core, std::min(now(), core.fullLength())); // the last pose stays
        if (now() > core.fullLength())
            End();
        return;
    }
    for (EJumpStage before; isPlaying();) // a long frame can pass several stages
    {
        // now() is asked anew on each pass, because a stage may have moved timeOffset. A stage
        // that returns itself has posed the body, which ends the loop.
        before = jumpStage;
        jumpStage = AnimateJump(now(), jumpStage);
        if (jumpStage == before)
            break;
    }
}

void CustomAnimPlaybackWrapper::Play(Core& animation, float time)
{
    animation.PlaybackRecordings(time, *body, speaker.get(), lastSpeech);
}

void CustomAnimPlaybackWrapper::KeepFeetDown()
{
    if (!body->hideLegs())
        Core::MoveCentroidToKeepFeetOnGround(*body);
}

void CustomAnimPlaybackWrapper::Lift(float duration, float time, Core::Direction direction)
{
    if (!body->hideLegs())
        Core::MoveCentroidToJumpInAir(*body, jumpHeight, duration, time, direction);
}

namespace
{
struct Leap
{
    float flyTime = 0.4f, extraHeight = 0;
};
} // namespace

// Some shoes make one jump higher.
static Leap LeapOf(const DeprecatedObjectController& body)
{
    constexpr int springShoe = 10400;
    constexpr Leap gains[] = {{0.1f, 0.7f}, {0.3f, 1.4f}};
    Leap leap;
    auto* clothing = body.Get<ClothingController>();
    for (int shoe = 0, found = 0; clothing && shoe < 2; shoe++)
    {
        auto* worn = clothing->GetWearable(EClothing::Shoe, shoe);
        if (!worn || worn->overridenId != springShoe)
            continue;
        // Counts the shoes found, not the feet: one gives 0.5 s of flight and 0.7 more height, a
        // pair 0.4 + 0.1 + 0.3 = 0.8 s and 2.1.
        leap.flyTime += gains[found].flyTime;
        leap.extraHeight += gains[found++].extraHeight;
    }
    return leap;
}

CustomAnimPlaybackWrapper::EJumpStage CustomAnimPlaybackWrapper::AnimateJump(float time, EJumpStage stage)
{
    constexpr float hoverTime = 0.2f, restTime = 0.5f;
    constexpr float touchDown = 0.05f; // into the landing, where the fall leads
    CustomAnimManager& shared = CustomAnimManager::Current();
    Core &takeoff = shared.takeoffAnim, &landing = shared.landingAnim;
    const Leap leap = LeapOf(*body);

    switch (stage)
    {
        case EJumpStage::Takeoff:
            // Without such shoes 0.4 at age 3, 0.6 at 11.5 and 0.8 from 20 on. The later stages
            // rely on the value set here.
            jumpHeight = leap.extraHeight + 0.4f + 0.4f * std::clamp((body->currentAge() - 3) / 17, 0.f, 1.f);
            if (takeoff.fullLength() < time)
            {
                timeOffset = body->currAnimTime();
                core.CreateSmoothInFromCurrent(leap.flyTime, *body);
                return EJumpStage::FlyUp;
            }
            Play(takeoff, time);
            KeepFeetDown();
            return stage;

        case EJumpStage::FlyUp:
            if (core.moveLength() < time)
                return EJumpStage::StayInAir;
            Play(core, time);
            Lift(core.moveLength(), time, Core::Direction::Up);
            return stage;

        case EJumpStage::StayInAir:
            if (core.moveLength() + hoverTime < time)
            {
                // The landing is posed just so that the smooth-out can read its target from the
                // body. Playing `core` afterwards puts back the pose that is due now.
                Play(landing, landing.startTime() + touchDown);
                core.CreateSmoothOutToCurrent(time, leap.flyTime, *body);
                Play(core, time);
                return EJumpStage::FlyDown;
            }
            Play(core, time);
            Lift(1, 1, Core::Direction::Up);
            return stage;

        case EJumpStage::FlyDown:
            if (core.moveLength() < time)
            {
                // Makes now() start at the landing's pose that the fall led into, so the joints
                // don't jump.
                timeOffset = body->currAnimTime() - landing.startTime() - touchDown;
                return EJumpStage::Landing;
            }
            Play(core, time);
            // The smooth-out made moveLength the moment of touching down, so this runs from 0 to
            // flyTime: with flyTime 0.4 and moveLength 1.5, time 1.1 gives 0 and 1.5 gives 0.4.
            Lift(leap.flyTime, leap.flyTime + time - core.moveLength(), Core::Direction::Down);
            return stage;

        case EJumpStage::Landing:
            Play(landing, time);
            KeepFeetDown();
            if (landing.fullLength() + restTime < time)
                End();
            return stage;
    }
    return stage;
}
