#pragma once

#include "client/contracts/BiomeId.h"
#include "client/contracts/TilePosition.h"
#include "engine/sound/AudioSource.h"

namespace Map
{
struct IMapSource;
}

// Plays what the land around the own character sounds like: its biome, and from afar the nearest other one, which grows
// louder on the way there. Who steps over the border hears both go on. It is silent indoors.
class AmbientSoundManager : public engine::Component
{
public:
    struct BiomeSound
    {
        Map::BiomeId biome{}; // a root
        engine::SoundClip clip;
        float volume = 1;
        void Describe(engine::Fields& fields);
    };
    std::vector<BiomeSound> sounds;
    engine::Ref<engine::AudioSource> currentBiomeAudioSrc, closeBiomeAudioSrc;

    void Describe(engine::Fields& fields) override;
    void OnStart() override;

    void SetSelfIndoors(bool indoors);

private:
    engine::Routine KeepUp();
    void Update(TilePosition tile, const Map::IMapSource& map);
    void Play(engine::AudioSource& source, Map::BiomeId& played, Map::BiomeId biome) const;
    static std::optional<TilePosition> NearestOther(TilePosition tile, Map::BiomeId biome, const Map::IMapSource& map);

    Map::BiomeId currentBiome{}, closeBiome{};
    bool isSelfIndoors = false;
};
