#pragma once

#include "client/contracts/EAnimType.h"
#include "client/customanim/playback/CustomAnimPlaybackCore.h"
#include "engine/scene/Component.h"

// Lets a character perform animations: an ordinary one from its start to its end, a jump between the take-off and the
// landing that all jumps share.
class CustomAnimPlaybackWrapper : public engine::Component
{
public:
    void OnCreate() override;
    void OnAfterFrame() override;

    // One of the player's, by its guid. Only who stands about, and is old enough, does it.
    void PlayCustomAnimation(std::string_view guid);
    void PlayAnimationTracks(std::span<IAnimationTrack* const> tracks, ECustomAnimKind kind);
    void StopAnimation() { ClearAnimStates(); }
    bool isPlaying() const { return performs; }

    engine::Event<> animClearEvent; // there is nothing to perform any more

private:
    enum class EJumpStage
    {
        Takeoff,
        FlyUp,
        StayInAir,
        FlyDown,
        Landing
    };

    void Begin();
    void End();
    void ClearAnimStates();
    void OnAnimTypeChanged(EAnimType type);
    EJumpStage AnimateJump(float time, EJumpStage stage);
    void Play(CustomAnimPlaybackCore& animation, float time);
    void KeepFeetDown();
    void Lift(float duration, float time, CustomAnimPlaybackCore::Direction direction);
    float now() const;

    engine::Ref<DeprecatedObjectController> body;
    engine::Ref<ICustomAnimSpeaker> speaker;
    CustomAnimPlaybackCore core;
    bool performs = false;
    double timeOffset = 0; // on the body's clock, when the animation or its present stretch began
    std::string lastSpeech;
    std::optional<bool> flippedBefore; // while it performs
    EAnimType animType = EAnimType::ground;
    EJumpStage jumpStage = EJumpStage::Takeoff;
    float jumpHeight = 0;
};
