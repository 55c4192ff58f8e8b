/*
 * A routine looks ten times a second for the root biome under the own character and for the
 * nearest different one. The first sounds everywhere alike, the second from its tile. Each source
 * has a remembered biome beside it, so that a clip starts anew only when that biome changes;
 * source and biome must therefore change places together. Going indoors stops both sources and
 * forgets both biomes.
 */
#include "client/objects/sounds/AmbientSoundManager.h"

#include "client/map/BiomeUtils.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"
#include "schema/Messages.h"

using engine::AudioSource;
using Map::BiomeId;

void AmbientSoundManager::BiomeSound::Describe(engine::Fields& fields) { fields(NAMED(biome, clip, volume)); }

void AmbientSoundManager::Describe(engine::Fields& fields)
{
    fields("sound", sounds);
    fields("here", currentBiomeAudioSrc);
    fields("near", closeBiomeAudioSrc);
}

void AmbientSoundManager::OnStart()
{
    if (auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>())
        Listen(player->onCurrRoomChanged, [this](const Map::RoomInstance* room) { SetSelfIndoors(room != nullptr); });
    Start(KeepUp());
}

void AmbientSoundManager::SetSelfIndoors(bool indoors)
{
    isSelfIndoors = indoors;
    if (!indoors)
        return;
    currentBiomeAudioSrc->Stop();
    closeBiomeAudioSrc->Stop();
    // Without forgetting them, Play would see no change on the way out, and the same biome would
    // stay silent.
    currentBiome = closeBiome = BiomeId::unknown;
}

engine::Routine AmbientSoundManager::KeepUp()
{
    for (;; co_await engine::Seconds(0.1))
        if (auto* self = Game::PlayerManager::Current().selfPlayer(); self && self->worldMap() && !isSelfIndoors)
        {
            currentBiomeAudioSrc->object().worldPosition(self->position());
            Update(self->gridPosition(), *self->worldMap()->mapSource());
        }
}

static BiomeId RootAt(const Map::IMapSource& map, TilePosition tile)
{
    // Comparing roots keeps two biomes below the same root from counting as different land.
    return Map::BiomeUtils::getSuperBiome(Map::TileQuery::BiomeAtCenter(tile, map), Map::BiomeUtils::Ancestor::Root);
}

void AmbientSoundManager::Update(TilePosition tile, const Map::IMapSource& map)
{
    BiomeId here = RootAt(map, tile);
    auto other = NearestOther(tile, here, map);
    BiomeId near = other ? RootAt(map, *other) : BiomeId::unknown;
    // Going from A to B, the sources hold A and B while the land now says B and A. After the swap
    // both match again, so Play leaves both running.
    if (other && near == currentBiome && here == closeBiome) // over the border: neither begins anew
    {
        std::swap(currentBiomeAudioSrc, closeBiomeAudioSrc);
        std::swap(currentBiome, closeBiome);
    }
    // Set in each round, because a swap gives the sources each other's part: 0 ignores the place,
    // 1 is heard from it.
    currentBiomeAudioSrc->spatialBlend = 0;
    closeBiomeAudioSrc->spatialBlend = 1;
    if (other)
        closeBiomeAudioSrc->object().worldPosition({other->x, 0, other->y});
    Play(*currentBiomeAudioSrc, currentBiome, here);
    Play(*closeBiomeAudioSrc, closeBiome, near);
}

void AmbientSoundManager::Play(AudioSource& source, BiomeId& played, BiomeId biome) const
{
    // The exchange stores the new biome and compares the old one. A biome without a sound is
    // remembered too, so its source is stopped once and not searched for again.
    if (std::exchange(played, biome) == biome)
        return;
    auto sound = std::ranges::find(sounds, biome, &BiomeSound::biome);
    if (sound == sounds.end())
        return source.Stop();
    source.clip = sound->clip;
    source.volume = sound->volume;
    source.Play();
}

// Within ten tiles. What isn't known yet is no other biome.
std::optional<TilePosition> AmbientSoundManager::NearestOther(
    TilePosition tile, BiomeId biome, const Map::IMapSource& map)
{
    // Built once: 21 by 21, so 441 offsets, ordered by squared distance. The first match is thus
    // the nearest: (3, 4) with 25 comes before (0, 6) with 36. The stable sort keeps equally
    // distant ones in row order, so the choice among them is the same in each round.
    static const std::vector<TilePosition> ways = []
    {
        constexpr int reach = 10;
        std::vector<TilePosition> ways;
        for (int y = -reach; y <= reach; y++)
            for (int x = -reach; x <= reach; x++)
                ways.emplace_back(x, y);
        std::ranges::stable_sort(ways, {}, [](TilePosition way) { return way.x * way.x + way.y * way.y; });
        return ways;
    }();
    for (TilePosition way : ways)
        if (BiomeId there = RootAt(map, tile + way); there != biome && there != BiomeId::unknown)
            return tile + way;
    return std::nullopt;
}
