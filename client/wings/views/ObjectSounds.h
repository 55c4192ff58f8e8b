#pragma once

#include "client/puppet/DeprecatedObjectController.h"
#include "engine/sound/AudioSource.h"

// Lets one hear what happens to the views below it: on each tile one sound a frame.
class ObjectSounds : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(source)); }
    void OnStart() override;

private:
    void Follow(DeprecatedObjectController& view);
    void UniquePlayAtPos(TilePosition place, const SoundUsageData* sounds);

    engine::Ref<engine::AudioSource> source; // goes where the sound is
    std::vector<TilePosition> heard;         // in the frame of this time
    double heardAt = 0;
};
