/*
 * Builds a drawn world for tests: an offscreen window, the real content, the registries, a map and
 * a viewer that follows a movable target. Each frame is drawn and captured, so a test can look at
 * its pixels and draw calls. A test first announces the blocks around a place, which gives the map
 * its ground, then makes records and applies them as changes from the server would be, and runs
 * frames until the result can be seen. All records share one counter for their ids, and the last
 * one given can be read by the tests.
 */
#pragma once

#include "client/contracts/ITrackTarget.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/core/text/StringManager.h"
#include "client/map/RegisterMap.h"
#include "client/map/WorldMap.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/RegisterObjects.h"
#include "client/objects/changes/WorldChanges.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/broker/MessageContext.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Window.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/sound/RegisterSound.h"
#include "engine/store/DataFolder.h"
#include "schema/Messages.h"

#include <gtest/gtest.h>

// Gives the viewer something to follow that a test can move at will, without needing a person.
struct Followed : engine::Component, virtual ITrackTarget
{
    engine::Vector3 trackPosition() const override { return object().worldPosition(); }
    engine::Vector3 feetPosition() const override { return object().worldPosition(); }
};

// The world as it is drawn, with its real content: a meadow, and a lake in the west.
struct Scenery : testing::Test
{
    engine::TemporaryDataFolder data;
    std::string error;
    std::unique_ptr<engine::Window> window = engine::Window::Open({.kind = engine::WindowKind::Offscreen}, error);
    engine::Resources resources;
    engine::Templates templates;
    // Optional so that the destructor can end the scene at a chosen moment, ahead of the members
    // declared after it.
    std::optional<engine::Runtime> runtime{std::in_place};
    WorldMap* map = nullptr;
    WorldViewer* viewer = nullptr;
    Followed* target = nullptr;
    std::optional<WorldChanges> changes;
    MessageContext context;
    uint64_t lastId = 0;
    engine::Picture seen; // of the last frame

    Scenery()
    {
        engine::RegisterDraw();
        engine::RegisterMotion();
        engine::RegisterSound();
        RegisterMap();
        RegisterObjects();
        auto built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content";
        resources.AddFolder("content");
        resources.AddFolder(built);
        engine::Sprite::OpenAtlas(built / "art");

        // The counters are reset before the cameras draw, so they tell of the last frame alone,
        // and the picture is taken once drawing is done.
        drawing = runtime->draw.Add(
            [this]
            {
                window->Clear();
                engine::Graphics::ResetCounters();
                engine::Cameras::Draw();
                seen = window->Capture();
            });
        engine::NewObject("registry").Add<Game::InstanceManager>();
        engine::NewObject("people").Add<Game::PlayerManager>();
        engine::NewObject("manager").Add<ObjectManager>();
        ObjectManager::PreloadObjectTemplates();
        // Preloading goes on over several frames, so time has to pass here before a test may
        // begin.
        while (!ObjectManager::preloadTemplatesComplete())
            runtime->Frame(0.01);

        map = &engine::NewObject("map").Add<WorldMap>();
        map->gotAnyUpdate = true;
        changes.emplace(*map);
        target = &engine::NewObject("target").Add<Followed>();
        viewer = engine::Copy(*templates.Get("WorldViewer")).Get<WorldViewer>();
        viewer->SetWorldMap(*map);
        viewer->SetTileCreator(std::make_unique<GroundTileCreator>(templates.Get("GroundTilePrefab"),
            templates.Get("WaterTilePrefab"), templates.Get("SimpleGroundTilePrefab")));
        viewer->cameraFollowSpeed = 0;
        viewer->SetTrackTarget(target);
    }
    ~Scenery() override
    {
        // The scene ends first, while the window and the strings still exist.
        runtime.reset();
        window.reset();
        Data::StringManager::Purge();
    }

    // The blocks around a place, as the server announces them and takes them back.
    void Announce(TilePosition center)
    {
        // Rounds down to the corner of a block of 8 by 8 tiles, below zero too: 13 becomes 8, and
        // -68 becomes -72.
        TilePosition middle = center & -8;
        std::erase_if(known,
            [&](TilePosition block)
            {
                // The loops below reach just as far, so 7 by 7 blocks are known after each call,
                // and none is dropped only to be added again.
                bool far = std::max(std::abs(block.x - middle.x), std::abs(block.y - middle.y)) > 24;
                if (far)
                {
                    map->RmvAwaredChunk(block);
                    map->UpdateTerrainSamples(block, {0, 0}, {}, {});
                }
                return far;
            });
        // Only blocks not yet known are added, so another call from within the same block doesn't
        // populate anything twice.
        for (int y = -24; y <= 24; y += 8)
            for (int x = -24; x <= 24; x += 8)
                if (TilePosition block = middle + TilePosition(x, y); known.insert(block).second)
                    AddBlock(block);
        map->CleanUnawaredChunks();
    }

    // Gives the record a fresh id, which is lastId from then on, and a parent: an encoded tile, or
    // the id of whatever holds the thing. Records that have a stack count start with one piece.
    template <typename Update = Protocol::Changes::GenericObjectUpdate>
    Update Record(std::string_view fullName, uint64_t parent)
    {
        Update update;
        static_cast<Protocol::Changes::InstanceUpdate&>(update) = {fullName, ++lastId, parent};
        if constexpr (requires { update.currCountInStack; })
            update.currCountInStack = update.currCountAsSource = 1;
        return update;
    }
    uint64_t Put(std::string_view fullName, TilePosition tile)
    {
        changes->Apply(Record(fullName, IdentifierUtils::Encode(tile)), context);
        return lastId;
    }
    // The type is chosen before Record counts up lastId, the hair after it: the first record of a
    // scene makes a man with hair 1. What the caller sets comes last and overrides these values.
    HumanoidController& Birth(
        TilePosition tile, const std::function<void(Protocol::Changes::HumanoidUpdate&)>& set = [](auto&) {})
    {
        auto person = Record<Protocol::Changes::HumanoidUpdate>(
            lastId % 2 ? "woman.adult" : "man.adult", IdentifierUtils::Encode(tile));
        person.hairCode = int16_t(lastId % 5);
        person.status.age = 30;
        person.status.deathTime = 30; // long enough to have appeared
        set(person);
        return *changes->Apply(person, context);
    }

    // Called once for each block that Announce adds, when the map already has its ground. Blocks
    // announced before it is set stay as they are.
    std::function<void(TilePosition block)> populate = [](TilePosition) {};

private:
    void AddBlock(TilePosition block)
    {
        std::vector<Map::TerrainSample> kinds{
            {zell::data::BiomeId::savanna}, {zell::data::BiomeId::lake, {0, 1, 0, 0.6f}}};
        // The remainder keeps the sign of block.x: -8 and -72 both give -8 and become lake, the
        // second kind, while 56 gives 56 and stays meadow. So the lakes cover x from -8 to -1,
        // from -72 to -65, and so on westwards.
        map->UpdateTerrainSamples(block, {8, 8}, kinds, std::vector<uint8_t>(128, block.x % 64 == -8 ? 1 : 0));
        map->AddAwaredChunk(block);
        populate(block);
    }

    engine::Connection drawing;
    std::unordered_set<TilePosition, TilePositionHash> known;
};
