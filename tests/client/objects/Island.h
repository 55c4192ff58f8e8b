/*
 * Builds the small world the object tests run in and gives them short ways to send records and
 * find what came of them. The constructor registers types, loads content, creates the managers and
 * runs frames until the templates are preloaded, so a test can apply records from its first line.
 * Records pass through one shared context, which gathers instances without a place until Commit
 * takes them back.
 */
#pragma once

#include "client/contracts/IdentifierUtils.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/map/WorldMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/objects/changes/WorldChanges.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/broker/MessageContext.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/store/DataFolder.h"

// A scene with a map and the things defined in the folder beside this file. Records are applied as the session does it.
struct Island
{
    // The order matters, since members are built as declared: the map is a scene object and comes
    // after the runtime, and the changes take the map.
    engine::Resources resources;
    engine::Templates templates;
    engine::Runtime runtime;
    WorldMap& map = engine::NewObject("map").Add<WorldMap>();
    WorldChanges changes{map};
    MessageContext context;

    Island()
    {
        engine::RegisterDraw();
        RegisterObjects();
        resources.AddFolder("tests/client/objects");
        resources.AddFolder(Packed());
        engine::NewObject("registry").Add<Game::InstanceManager>();
        engine::NewObject("people").Add<Game::PlayerManager>();
        engine::NewObject("manager").Add<ObjectManager>();
        ObjectManager::PreloadObjectTemplates();
        // Preloading is spread over frames, so frames have to be run until it reports completion.
        while (!ObjectManager::preloadTemplatesComplete())
            runtime.Frame(0.01);
        // Makes one chunk known to the map. A parent tile far outside it, such as (100, 0), leaves
        // a thing without a place.
        map.AddAwaredChunk({0, 0});
    }
    // The strings are not a member and would otherwise outlast the island into the next test.
    ~Island() { Data::StringManager::Purge(); }

    // The id is what the test calls the thing; the parent a tile or another id.
    template <typename Update = Protocol::Changes::GenericObjectUpdate>
    static Update Record(std::string_view fullName, uint64_t id, uint64_t parent = 0)
    {
        Update update;
        // Assigns only the base part with name, id and parent; the fields of the derived record
        // keep their defaults.
        static_cast<Protocol::Changes::InstanceUpdate&>(update) = {fullName, id, parent};
        // Kinds of records without this field skip the line when compiled, so one function serves
        // them all. A stack holds one thing unless a test says otherwise.
        if constexpr (requires { update.currCountInStack; })
            update.currCountInStack = update.currCountAsSource = 1;
        if constexpr (requires { update.durability; })
            update.durability = 70;
        return update;
    }
    // Turns a tile into the number that a record carries as its parent, in the same field as the
    // id of a holder.
    static uint64_t At(int x, int y) { return IdentifierUtils::Encode({x, y}); }

    template <typename Update>
    void Apply(const Update& update)
    {
        changes.Apply(update, context);
    }
    void Put(std::string_view fullName, uint64_t id, uint64_t parent = 0) { Apply(Record(fullName, id, parent)); }
    // Ends a batch of records: whatever is still dangling is recycled. The context is cleared
    // last, because the loop reads its list. Tests that leave this out see the state in between.
    void Commit()
    {
        for (uint64_t id : context.danglingInstances())
            ObjectManager::Current().RecycleObject(id);
        context.Clear();
    }

    // Gives null when no instance has the id, which tests use to see that something is gone.
    template <typename View = InstancedObject>
    View* Find(uint64_t id) const
    {
        return Game::InstanceManager::Current().Find<View>(id);
    }

private:
    // Packs the definitions once for the whole process, as both variables are static. The paths
    // are relative, so the tests have to run from the folder that contains tools and tests. If
    // packing fails, the exception leaves folder uninitialized and the next call tries again.
    static std::filesystem::path Packed()
    {
        // Must come before folder, whose initializer asks for the data folder. Being static, it
        // outlives the single islands that read from it.
        static engine::TemporaryDataFolder temporary;
        static const std::filesystem::path folder = []
        {
            std::filesystem::path target = engine::DataFolder();
            std::string pack = "python3 tools/definitions/pack.py tests/client/objects/definitions " + target.string();
            if (std::system(pack.c_str()) != 0)
                throw std::runtime_error("the definitions of the test can't be packed");
            return target;
        }();
        return folder;
    }
};
