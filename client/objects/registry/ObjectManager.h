#pragma once

#include "client/contracts/IObjectRecycler.h"
#include "client/objects/DataObjectView.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/ObjectTemplates.h"
#include "engine/scene/OneInScene.h"

enum class Pooling
{
    No,
    Yes
};

// Turns names of objects into views, and takes the views back. A component of each scene that shows objects.
//     auto* stone = ObjectManager::Current().CreateNewObject<GenericObjectController>("stone", id, map);
class ObjectManager : public engine::OneInScene<ObjectManager>, public virtual IObjectRecycler
{
public:
    engine::Event<InstancedObject&> objectCreatedEvent; // each view that stands for an object of the server

    // None when nothing is known of the name, or it names an object of another kind. The data of a new view is a copy
    // from the catalogue.
    template <typename TObject>
    TObject* CreateNewObject(
        const std::string& typeName, uint64_t instanceId, WorldMap* map, Pooling pooling = Pooling::Yes)
    {
        auto* found = ObjectTemplates::Current().Get(typeName);
        if (!found || !found->Get<TObject>())
            return WarnOfMissing(typeName, engine::ComponentType::Of<TObject>().name), nullptr;
        return static_cast<TObject*>(Create(*found, typeName, instanceId, map, pooling));
    }
    // For pictures: with these data, or none.
    InstancedObject* CreatePreview(const std::string& typeName, WorldMap* map, std::unique_ptr<Data::DataObject> data);

    // Lets go of the view and of all that it holds. Does nothing for an id that names none.
    void RecycleObject(IObject& object) override;
    void RecycleObject(uint64_t instanceId);
    static void Recycle(InstancedObject& view); // also where there is no manager

    static void PreloadObjectTemplates() { ObjectTemplates::Current().Preload(); }
    static bool preloadTemplatesComplete() { return ObjectTemplates::Current().preloaded(); }

    void OnFrame() override;

private:
    bool comesInAFlood(const engine::SceneObject& srcTemplate) const;
    void BringPictures();

    static void WarnOfMissing(const std::string& typeName, const std::string& viewKind);
    InstancedObject* Create(const engine::SceneObject& srcTemplate, const std::string& typeName, uint64_t instanceId,
        WorldMap* map, Pooling pooling);
    void RegisterInstance(InstancedObject& view);

    // --- Views whose pictures follow
    int newViews = 0; // in this frame
    std::vector<engine::Lease<InstancedObject>> waiting;
    TilePosition waitingFrom{0, 0}; // they are sorted by the distance from there, the nearest last
    size_t sortedCount = 0;
};
