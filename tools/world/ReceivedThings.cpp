/*
 * Replays messages of the server into the game's own objects and prints them as an indented tree.
 * Receive opens the bytes and the serializer turns them into changes for the queue; Commit lets
 * the queue carry them out, and the handlers subscribed at the broker pass them to the map and to
 * worldChanges. Print then walks the scene, so changes that wait for a commit don't show. The
 * constructor has to set up resources, registries and templates before the first message, because
 * the handlers make objects from them.
 */
#include "tools/world/ReceivedThings.h"

#include "client/contracts/IFluidView.h"
#include "client/contracts/IHolderView.h"
#include "client/contracts/IRidable.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/RegisterObjects.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "engine/draw/RegisterDraw.h"
#include "engine/draw/Sprite.h"
#include "schema/Message.h"

using namespace Protocol::Changes;

// Members are set up in the order in which the header declares them: the runtime stands before the
// map that is made in it, and the broker before the queue that uses it. The lambda looks up the
// ObjectManager when it is called, as that one is added later, in the body.
ReceivedThings::ReceivedThings(const std::filesystem::path& content, const std::filesystem::path& builtContent)
    : map(engine::NewObject("map").Add<WorldMap>()),
      worldChanges(map),
      queue(broker, [](uint64_t id) { ObjectManager::Current().RecycleObject(id); })
{
    engine::RegisterDraw();
    RegisterObjects();
    resources.AddFolder(content);
    resources.AddFolder(builtContent);
    // The atlas is optional: without a built one the setup goes on.
    if (exists(builtContent / "art/atlas.json"))
        engine::Sprite::OpenAtlas(builtContent / "art");
    engine::NewObject("registry").Add<Game::InstanceManager>();
    engine::NewObject("people").Add<Game::PlayerManager>();
    engine::NewObject("manager").Add<ObjectManager>();
    ObjectManager::PreloadObjectTemplates();
    // Templates load while frames run, so frames are run until they are complete.
    while (!ObjectManager::preloadTemplatesComplete())
        runtime.Frame(0.01);

    // The connections are kept as a member so that they last as long as this object. A new kind of
    // update needs its entry here, or it won't reach OnUpdate.
    subscriptions = broker.Subscribe(this, &ReceivedThings::OnNames, &ReceivedThings::OnTerrain,
        &ReceivedThings::OnUpdate<HumanoidUpdate>, &ReceivedThings::OnUpdate<AnimalUpdate>,
        &ReceivedThings::OnUpdate<GenericObjectUpdate>, &ReceivedThings::OnUpdate<GenericContainerUpdate>,
        &ReceivedThings::OnUpdate<GenericFluidUpdate>, &ReceivedThings::OnUpdate<GenericHeatStationUpdate>,
        &ReceivedThings::OnUpdate<GenericHolderUpdate>, &ReceivedThings::OnUpdate<ObjectTeleporterUpdate>,
        &ReceivedThings::OnUpdate<TribeAccessorUpdate>, &ReceivedThings::OnUpdate<ObjectRemoved>);
}

// --- Receiving

void ReceivedThings::Receive(std::span<const uint8_t> bytes)
{
    // Such a message has no body to open, so it has to be caught before OpenServerMessage.
    if (bytes.size() == 1) // a bare kind: a commit, or an answer that keeps the connection alive
        return Commit();
    auto message = schema::OpenServerMessage(bytes);
    if (!message)
        throw std::runtime_error("this is no message of the server, or a damaged one");
    serializer.Deserialize(*message);
}

void ReceivedThings::Commit() { queue.CommitChanges(); }

void ReceivedThings::OnNames(const MessagePayload<Data::UniqueNameIds>& message)
{
    Data::StringManager::Purge(); // the session has a table of its own
    Data::StringManager::Initialize(message.What);
}

void ReceivedThings::OnTerrain(const MessagePayload<TerrainUpdate>& message)
{
    const TerrainUpdate& update = message.What;
    map.UpdateTerrainSamples(update.position, update.size, update.samples, update.sparseIndices);
    map.AddAwaredChunk(update.position);
}

template <typename Update>
void ReceivedThings::OnUpdate(const MessagePayload<Update>& message)
{
    // A removal names no parent, so the other branch must not even be compiled for it. There, & -8
    // rounds a tile down to the corner of its chunk of 8: 13 becomes 8 and -3 becomes -8.
    if constexpr (std::is_same_v<Update, ObjectRemoved>)
        worldChanges.Apply(message.What);
    else
    {
        // A few messages picked out of a session don't tell of the ground.
        if (auto tile = IdentifierUtils::Decode(message.What.parentId))
            map.AddAwaredChunk(*tile & -8);
        worldChanges.Apply(message.What, message.Context);
    }
}

// --- Printing

using Held = std::pair<std::string, const IObject*>;

// Lists what hangs on a thing, in the order in which it is printed. The tests aren't exclusive: a
// mount that is also a container gives its riders and then its contents.
static std::vector<Held> HeldBy(const IObject& thing)
{
    using enum Data::WearMode;
    std::vector<Held> held;
    if (auto* person = dynamic_cast<const HumanoidController*>(&thing))
    {
        // Empty hands and places come in as null and are thrown out at the end, which saves a test
        // for each.
        held = {{"holds ", person->heldObject()}, {"holds in the other hand ", person->heldObjectBackHand()}};
        for (Data::WearMode place : {HEAD, BODY, BOTTOM, BAG, FEET, ARM})
            held.emplace_back("wears ", person->clothing(place));
    }
    if (auto* mount = dynamic_cast<const Data::IRidable*>(&thing))
        for (const IObject* rider : mount->riders())
            held.emplace_back("carries ", rider);
    if (auto* holder = dynamic_cast<const IHolderView*>(&thing))
        held.emplace_back("holds ", holder->HeldItem());
    if (auto* container = dynamic_cast<const Data::IContainer*>(&thing))
        for (auto* item : container->contained_items())
            held.emplace_back("contains ", dynamic_cast<const IObject*>(item));
    std::erase_if(held, [](const Held& entry) { return !entry.second; });
    return held;
}

static std::string Describe(const IObject& thing)
{
    std::string text = fmt::format("{} #{}", thing.fullName(), thing.instanceId());
    // GetStackOrSourceCount wants an object that isn't const.
    auto& object = const_cast<IObject&>(thing);
    // A count of 1 or less is left out: three sticks read "stick #12 x3", a single one "stick
    // #12".
    if (int count = ObjectUtils::GetStackOrSourceCount(object); count > 1)
        text += fmt::format(" x{}", count);
    if (auto* fluid = dynamic_cast<const IFluidView*>(&thing))
        text += fmt::format(", {}", fluid->volume());
    if (auto* person = dynamic_cast<const HumanoidController*>(&thing))
        for (const std::string& word :
            {person->givenName(), person->familyName(), std::string(person->isDead() ? "(dead)" : "")})
            text += word.empty() ? "" : " " + word;
    return text;
}

// Pads an empty text to four columns for each level, so depth 2 starts after eight spaces. What is
// held follows one level deeper, down to things that hold nothing; this ends because holding has
// no circles.
void ReceivedThings::PrintThing(std::string& text, const IObject& thing, const std::string& role, int depth) const
{
    text += fmt::format("{:{}}{}{}", "", depth * 4, role, Describe(thing));
    // Held things get no place, as they are where their holder is.
    if (depth == 0)
        text += fmt::format(" at {},{}", thing.gridPosition().x, thing.gridPosition().y);
    text += '\n';
    for (auto& [heldRole, held] : HeldBy(thing))
        PrintThing(text, *held, heldRole, depth + 1);
}

std::string ReceivedThings::Print() const
{
    std::vector<const IObject*> onMap;
    auto& scene = const_cast<engine::Runtime&>(runtime);
    scene.sceneRoot().ForEach<InstancedObject>(engine::Inactive::Leave,
        [&](InstancedObject& view)
        {
            // The scene can hold views that aren't registered under their id; these are passed
            // over. Things with a parent are left to PrintThing, or they would appear twice.
            if (Game::InstanceManager::Current().Find(view.instanceId()) == &view && !view.parent())
                onMap.push_back(&view);
        });
    // Sorts by row, then column. The id settles the order of things on one tile, so the same state
    // gives the same text.
    auto byPlace = [](const IObject* thing)
    { return std::tuple(thing->gridPosition().y, thing->gridPosition().x, thing->instanceId()); };
    std::ranges::sort(onMap, {}, byPlace);
    std::string text;
    for (const IObject* thing : onMap)
        PrintThing(text, *thing, "", 0);
    return text;
}
