#pragma once

#include "client/objects/IInitializable.h"
#include "client/objects/InstancedObject.h"

class SoundUsageData;

// Is heard for as long as the object around it does one thing: steps while it walks. The sounds are the sets beside it,
// and its object has the source. Steps take the set for the ground.
class AnimSoundController : public engine::Component, public virtual IInitializable, public virtual engine::IResetable
{
public:
    EAnimType animType{};
    float startTime = 0;    // seconds until the first sound
    float loopDuration = 1; // and between two
    bool loop = true;

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnFrame() override; // is enabled only while it is heard

    bool initialized() const override { return mainObject != nullptr; }
    void Initialize(InstancedObject& root) override;
    void ResetInstance() override;

private:
    void OnAnimEvent(IObject&, EAnimType type);
    void PlaySound();
    SoundUsageData* SoundsOfGround() const;

    InstancedObject* mainObject = nullptr; // the one around it
    double timer = 0;                      // seconds until the next sound
};
