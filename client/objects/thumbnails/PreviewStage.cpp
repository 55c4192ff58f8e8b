/*
 * Sets up a single thing before a camera, draws it into a place on a shared page and destroys it.
 * Build comes first, and Take uses up what it returned, so the pointer must not be used after
 * that. Between the two a caller can still change how the thing looks, since it is measured only
 * in Take.
 */
#include "client/objects/thumbnails/PreviewStage.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/map/WorldMap.h"
#include "client/objects/parts/ObjectPicture.h"
#include "client/objects/registry/ObjectManager.h"
#include "engine/draw/SpriteMask.h"
#include "engine/motion/ParticleEmitter.h"

void PreviewStage::Describe(engine::Fields& fields) { fields(NAMED(world, camera)); }

Thumbnail PreviewStage::Take(InstancedObject& thing, ThumbnailPages& pages, engine::Vector2 aside)
{
    engine::Vector2 size = FitCamera(thing, aside);
    ThumbnailPages::Place place = pages.Next();
    camera->target = place.page;
    camera->viewport = place.viewport;
    camera->Draw();
    camera->target = nullptr;
    engine::Destroy(&thing.object());
    return {place.picture, size};
}

InstancedObject* PreviewStage::Build(const std::string& typeName, const std::string& state)
{
    const DataObjectManager* catalogue = DataObjectManager::CurrentOrNone();
    ObjectManager* manager = ObjectManager::CurrentOrNone();
    if (!catalogue || !manager || !catalogue->hasObjectData(typeName))
        return nullptr;
    InstancedObject* thing = manager->CreatePreview(typeName, world.get(), catalogue->getObjectData(typeName));
    if (!thing)
        return nullptr;
    if (!state.empty())
        thing->SetState(state);
    thing->visualisationMode(VisualisationMode::GROUND);

    engine::SceneObject& object = thing->object();
    object.ForEach<ObjectPicture>(engine::Inactive::Leave,
        [](ObjectPicture& part)
        {
            // A shadow left on would show in the picture and could widen the frame.
            if (part.shadow)
                part.shadow->active(false);
        });

    // What stands on the ground leans back, towards a camera that looks down. This one looks straight ahead.
    object.SetParent(&world->object(), engine::Placement::KeepLocal);
    // KeepLocal keeps the transform the thing came with, so position and scale are reset along
    // with the angles.
    object.position({0, 0, 0});
    object.scale(engine::Vector3(1));
    object.angles({-45, 0, 0});
    return thing;
}

engine::Vector2 PreviewStage::FitCamera(const InstancedObject& thing, engine::Vector2 aside)
{
    engine::Box bounds;
    thing.object().ForEach<engine::Renderer>(engine::Inactive::Leave,
        [&](engine::Renderer& part)
        {
            if (auto* sparks = part.object().Get<engine::ParticleEmitter>())
                sparks->Seek(0.5f); // they show what it does, and don't count for its size
            else if (!engine::SceneObject::Cast<engine::SpriteMask>(&part) && part.activeAndEnabled())
                bounds.Include(part.bounds());
        });
    // With nothing visible the camera stays as it was and the size is 0; Take still draws and uses
    // up a place.
    if (bounds.empty())
        return {0, 0};
    engine::Vector3 center = bounds.center(), size = bounds.size();
    // The camera moves against aside, so the thing appears shifted by it.
    camera->object().worldPosition({center.x - aside.x, center.y - aside.y, center.z - 50});
    // The longer side sets the frame, as the picture is square: a thing 3 wide and 2 high gives
    // 1.5, and the half size returned is (1.5, 1).
    camera->orthographicSize = std::max(size.x, size.y) / 2;
    return engine::Vector2(size) / 2.f;
}
