/*
 * Repeats a sound while the object around it shows one animation. The animation event switches the
 * component on and off, and while it is on, OnFrame counts the timer down and plays. Steps choose
 * their set by the ground at the moment of each sound, other animations take the set beside the
 * component.
 */
#include "client/objects/sounds/AnimSoundController.h"

#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/animation/RandomBetween.h"
#include "client/objects/sounds/SoundUsageData.h"
#include "engine/sound/AudioSource.h"

void AnimSoundController::Describe(engine::Fields& fields) { fields(NAMED(animType, startTime, loopDuration, loop)); }

void AnimSoundController::OnStart()
{
    if (auto* view = object().GetInParents<InstancedObject>(); view && !initialized())
        Initialize(*view);
}

void AnimSoundController::Initialize(InstancedObject& root)
{
    // Must come before mainObject is set, which is what initialized() looks at; a repeated call
    // then doesn't listen twice.
    if (!initialized())
        Listen(root.onAnimationChanged, &AnimSoundController::OnAnimEvent);
    mainObject = &root;
    ResetInstance();
}

void AnimSoundController::ResetInstance()
{
    timer = startTime;
    // Starts over as if the object had just come to rest, which switches the component off unless
    // its animation is that of the ground.
    if (mainObject)
        OnAnimEvent(*mainObject, EAnimType::ground);
}

void AnimSoundController::OnAnimEvent(IObject&, EAnimType type)
{
    // The same animation told again while the component is on changes nothing, so the rhythm goes
    // on. After a single sound without loop it is off, and the same event starts it again.
    if (type == animType && !enabled())
        timer = startTime;
    else if (auto* source = Get<engine::AudioSource>(); source && type != animType)
        source->Stop();
    enabled(type == animType);
}

void AnimSoundController::OnFrame()
{
    timer -= clock().delta();
    if (!mainObject || timer >= 0)
        return;
    PlaySound();
    // The time overshot is not carried over: with 0.5 seconds and frames of 0.2 the timer passes
    // 0.3, 0.1 and -0.1, so a sound comes every 0.6 seconds.
    timer = loopDuration;
    enabled(loop);
}

void AnimSoundController::PlaySound()
{
    bool steps = animType == EAnimType::moving || animType == EAnimType::running;
    SoundUsageData* sounds = steps ? SoundsOfGround() : Get<SoundUsageData>();
    auto* source = Get<engine::AudioSource>();
    if (!sounds || sounds->variants.empty() || !source)
        return;
    const auto& variant = OneOf(sounds->variants);
    source->PlayOnce(variant.clip, variant.volume);
}

SoundUsageData* AnimSoundController::SoundsOfGround() const
{
    const WorldMap* map = mainObject->worldMap();
    // Without a map the ground counts as dry.
    bool wet = map && Map::TileQuery(*map->mapSource(), mainObject->gridPosition()).hasAnyWetShore();
    SoundUsageData* found = nullptr;
    object().ForEach<SoundUsageData>(engine::Inactive::Leave,
        [&](SoundUsageData& sounds)
        {
            if (!found && sounds.usage.find(wet ? "biome_sea" : "biome_dry") != std::string::npos)
                found = &sounds;
        });
    // The first set whose usage contains the word wins; without one, steps sound like anything
    // else.
    return found ? found : Get<SoundUsageData>();
}
