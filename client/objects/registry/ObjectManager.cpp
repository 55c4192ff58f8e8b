/*
 * Makes views, registers them by id and takes them back. Create gets an instance from the pool or
 * copies the template, prepares it, and has RegisterInstance announce it; Recycle undoes this and
 * returns the instance to the pool. When a frame brings very many new views, further ones with a
 * GenericObjectController come without their pictures and wait in a list, which OnFrame works off
 * in small shares, beginning near the tile the viewer looks at.
 */
#include "client/objects/registry/ObjectManager.h"

#include "client/contracts/IChunk.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/things/GenericObjectController.h"
#include "engine/pool/PoolManager.h"

using Game::InstanceManager;

// --- Making

void ObjectManager::WarnOfMissing(const std::string& typeName, const std::string& viewKind)
{
    engine::Log::Warning("Failed to load {} as {}", typeName, viewKind);
}

InstancedObject* ObjectManager::Create(const engine::SceneObject& srcTemplate, const std::string& typeName,
    uint64_t instanceId, WorldMap* map, Pooling pooling)
{
    RecycleObject(instanceId); // the server has given the id to something else
    // Recycle leaves the own character registered, so its id is still found here, and going on
    // would make AddInstance throw.
    if (InstanceManager::Current().Find(instanceId))
    {
        engine::Log::Error("'{}' has the id of the own character", typeName);
        return nullptr;
    }
    // This stays true for an unpooled copy, which needs Initialize just like a fresh instance from
    // the pool.
    bool isNew = true;
    bool alone = pooling == Pooling::Yes && comesInAFlood(srcTemplate);
    engine::SceneObject& instance = pooling == Pooling::Yes
                                        ? engine::PoolManager::Current().GetInstance(srcTemplate, &isNew,
                                              alone ? engine::ObjectPool::Below::Later : engine::ObjectPool::Below::Now)
                                        : engine::Copy(srcTemplate);
    instance.scale(srcTemplate.scale());
    auto* view = instance.Get<InstancedObject>();
    // Only a new view gets data from the catalogue; a reused one is told just its new id and map.
    if (!isNew)
        view->Reinitialize(instanceId, map);
    else
    {
        newViews++;
        if (alone)
        {
            view->PartsFollow(srcTemplate);
            waiting.emplace_back(view);
        }
        const DataObjectManager* catalogue = DataObjectManager::CurrentOrNone();
        auto data = catalogue ? catalogue->getObjectData(typeName) : nullptr;
        try
        {
            if (!data)
                throw std::invalid_argument("there is no definition");
            view->Initialize(instanceId, map, std::move(data));
        }
        catch (const std::exception& failure) // nothing half-made may stay in the scene or reach the pool
        {
            engine::Log::Error("No view can be made for '{}': {}", typeName, failure.what());
            engine::Destroy(&instance);
            return nullptr;
        }
    }
    RegisterInstance(*view);
    return view;
}

// --- Pictures that follow. When a whole village comes into sight in one commit, all its views are there at once, as
// later records refer to them; what most of them look like is copied over the next frames.

bool ObjectManager::comesInAFlood(const engine::SceneObject& srcTemplate) const
{
    constexpr int atOnce = 500; // in a frame
    // Only new views count, not reused ones. With newViews at 499 the next view still comes whole;
    // at 500 it has to wait.
    return newViews >= atOnce && srcTemplate.Get<GenericObjectController>();
}

void ObjectManager::OnFrame()
{
    newViews = 0;
    if (!waiting.empty())
        BringPictures();
}

void ObjectManager::BringPictures()
{
    auto* viewer = WorldViewer::CurrentOrNone();
    TilePosition center = viewer ? viewer->targetTile() : TilePosition(0);
    // The old order still serves unless views have been added since the last sort or the target is
    // more than 4 tiles from where it was then.
    if (sortedCount < waiting.size() || glm::distance(engine::Vector2(center), engine::Vector2(waitingFrom)) > 4)
    {
        // Views that were destroyed while they waited must go before the sort, which asks each one
        // for its position.
        std::erase_if(waiting, [](auto& view) { return !view; });
        // The farthest come first, so that pop_back takes the nearest without moving the others.
        std::ranges::sort(waiting, std::greater(),
            [&](auto& view) { return glm::distance(engine::Vector2(view->gridPosition()), engine::Vector2(center)); });
        waitingFrom = center;
    }

    using Clock = std::chrono::steady_clock;
    constexpr auto shareOfFrame = std::chrono::milliseconds(4);
    // The clock is read before each view, so a slow one can still go beyond the 4 milliseconds.
    // What is left waits for the next frame.
    for (auto start = Clock::now(); !waiting.empty() && Clock::now() - start < shareOfFrame; waiting.pop_back())
        if (auto* view = waiting.back().get())
            view->BringParts();
    sortedCount = waiting.size();
}

InstancedObject* ObjectManager::CreatePreview(
    const std::string& typeName, WorldMap* map, std::unique_ptr<Data::DataObject> data)
{
    auto* srcTemplate = ObjectTemplates::Current().GetPreview(typeName);
    if (!srcTemplate || !srcTemplate->Get<InstancedObject>())
        return WarnOfMissing(typeName, "InstancedObject"), nullptr;
    auto* view = engine::Copy(*srcTemplate).Get<InstancedObject>();
    // With the id 0 a preview stands for no object of the server, and Recycle doesn't look for it
    // in the registry.
    view->Initialize(0, map, std::move(data));
    return view;
}

void ObjectManager::RegisterInstance(InstancedObject& view)
{
    if (view.instanceId() == 0)
        return;
    // The view is added before the event, so that listeners can already find it by its id.
    InstanceManager::Current().AddInstance(view.instanceId(), view);
    objectCreatedEvent(view);
}

// --- Taking back

void ObjectManager::RecycleObject(IObject& object)
{
    if (auto* view = dynamic_cast<InstancedObject*>(&object))
        Recycle(*view);
}

void ObjectManager::RecycleObject(uint64_t instanceId)
{
    if (auto* view = InstanceManager::Current().Find<InstancedObject>(instanceId))
        Recycle(*view);
}

void ObjectManager::Recycle(InstancedObject& view)
{
    // Everything on the screen is about the own character, so it stays for as long as its session, whatever the server
    // does to it or to whoever carries it.
    HumanoidController* self = Game::PlayerManager::Self();
    // The character may stand anywhere below the view, for instance when it is carried. It is put
    // down first, or it would go into the pool together with its carrier.
    if (self && (self == &view || self->object().IsBelow(view.object())))
        self->DropOnGround(IdentifierUtils::Encode(self->gridPosition()));
    if (self == &view)
        return;
    view.parent(nullptr);
    // Listeners are told while the view can still be found by its id and is still in its chunk, so
    // both removals come afterwards.
    view.onPreRecycled(view);
    view.aboutToRecycle(view);
    if (auto* instances = InstanceManager::CurrentOrNone(); instances && view.instanceId() != 0)
        instances->RemoveInstance(view.instanceId());
    if (auto* chunk = view.mapChunk())
        chunk->Remove(view);
    engine::PoolManager::Current().RecycleInstance(view.object());
}
