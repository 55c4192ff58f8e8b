/*
 * Finds the template for the name of an object. Get tries what it found before, then a written
 * template of that name, then a copy of the one for the layer or kind in the object's definition.
 * GetPreview looks for a special preview before it falls back on Get. Preload calls Get for every
 * name in the catalogue, spread over frames, so that later calls find the work done.
 */
#include "client/objects/registry/ObjectTemplates.h"

#include "client/objects/registry/PackagedCatalogue.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"

using engine::SceneObject;

// Keys are looked up whole in the package, so a name that the server has made up finds nothing else.
static const SceneObject* Written(const std::string& folder, const std::string& typeName)
{
    std::string name = folder + typeName;
    return engine::Resources::Current().Find("templates/" + name + ".xml") ? engine::Templates::Current().Get(name)
                                                                           : nullptr;
}

const SceneObject* ObjectTemplates::Get(const std::string& typeName)
{
    auto found = known.find(typeName);
    if (found != known.end() && found->second)
        return found->second.get();
    const SceneObject* result = Written("objects/", typeName);
    // The copy is owned by made, while known only gets a pointer to it, so it must not leave made
    // as long as known refers to it.
    if (!result)
        if (auto copy = MakeFromKind(typeName))
            result = (made[typeName] = std::move(copy)).get();
    // A miss isn't remembered, so a name that the catalogue learns later can still be found.
    if (result)
        known[typeName] = result;
    return result;
}

const SceneObject* ObjectTemplates::GetPreview(const std::string& typeName)
{
    const SceneObject* preview = Written("objects/previews/", typeName);
    return preview ? preview : Get(typeName);
}

std::unique_ptr<SceneObject> ObjectTemplates::MakeFromKind(const std::string& typeName) const
{
    const DataObjectManager* catalogue = DataObjectManager::CurrentOrNone();
    if (!catalogue || !catalogue->hasObjectData(typeName))
        return nullptr;
    const Data::ObjectData& definition = *catalogue->getObjectData(typeName)->ownData;
    const SceneObject* kind = Written("objects/kinds/", definition.layer); // "floor", "wall_h", "wall_v"
    // The kind is asked only when there is no template for the layer, so a "wall_h" can look
    // different from other objects of its kind.
    if (!kind)
        kind = Written("objects/kinds/", std::string(definition.kind()));
    if (!kind)
        return nullptr;
    auto copy = engine::CopyApart(*kind);
    copy->name = typeName;
    return copy;
}

// --- Preloading

void ObjectTemplates::Preload()
{
    // The exchange returns the old state, so only the first call starts the routine; later ones
    // write back the state they found.
    if (std::exchange(state, state == State::NotStarted ? State::Running : state) == State::NotStarted)
        Start(PreloadAll());
}

engine::Routine ObjectTemplates::PreloadAll()
{
    if (!DataObjectManager::CurrentOrNone())
        engine::NewObject("TempDataObjectManager").Add<DataObjectManager>();
    // A catalogue that already has objects is used as it is.
    if (DataObjectManager::Current().allObjects().empty())
        PackagedCatalogue::ReadInto(DataObjectManager::Current());
    // The names are copied because the loop below waits for later frames, and the catalogue may
    // change in between.
    std::vector<std::string> names;
    for (const Data::DataObject* definition : DataObjectManager::Current().allObjects())
        names.push_back(definition->name());

    using Clock = std::chrono::steady_clock;
    constexpr auto shareOfFrame = std::chrono::milliseconds(4);
    auto start = Clock::now();
    for (const std::string& name : names)
    {
        Get(name);
        // The time is checked after each name, so every turn gets at least one done, even if that
        // takes longer than the 4 milliseconds.
        if (Clock::now() - start < shareOfFrame)
            continue;
        co_await engine::NextFrame();
        start = Clock::now();
    }
    state = State::Done;
    engine::Log::Information("The templates of {} objects are loaded", names.size());
}
