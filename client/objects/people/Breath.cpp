/*
 * Emits single clouds at the mouth of a person who stands in cold air, from an emitter copied for
 * that person. Begin has to come first, as Update does nothing without the copy.
 */
#include "client/objects/people/Breath.h"

#include "client/objects/animation/RandomBetween.h"
#include "client/objects/people/HumanoidController.h"
#include "engine/scene/Runtime.h"

void Breath::Begin(const engine::ParticleEmitter& source, engine::SceneObject& parent)
{
    clouds = &engine::Copy(source, &parent);
    clouds->emission = false; // they come one by one
}

void Breath::Update(const HumanoidController& person, int airHeat, bool freezes)
{
    constexpr int coldAir = -31;
    double interval = freezes ? 0.5 : 2.5, now = engine::Timeline::Current().clock.time();
    const ObjectRigController* rig = person.currentRig();
    // At exactly -31 breath still shows. A refusal leaves lastTime alone, so the first cloud after
    // a long walk comes at once.
    if (airHeat > coldAir || !clouds || !rig || !rig->mouthPos || person.isMoving() || now - lastTime <= interval ||
        person.isBaby())
        return;
    float smallest = person.isGrownUp() ? 0.3f : 0.2f;
    clouds->Emit(rig->mouthPos->worldPosition() + engine::Vector3(0, 0, -0.1f),
        {person.visualFlipped() ? -0.3f : 0.3f, 0, 0}, RandomBetween(smallest, smallest + 0.2f));
    lastTime = now;
}
