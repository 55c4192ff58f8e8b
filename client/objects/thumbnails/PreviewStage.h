#pragma once

#include "client/contracts/IThumbnails.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/thumbnails/ThumbnailPages.h"
#include "engine/draw/Camera.h"

// A place far from the world where one thing at a time is set up, to have its picture taken. All of it happens inside
// one call, so no other camera ever sees it.
class PreviewStage : public engine::Component
{
public:
    // It is set up, none when nothing is known of it, and later taken, perhaps from aside. Then it is gone.
    InstancedObject* Build(const std::string& typeName, const std::string& state);
    Thumbnail Take(InstancedObject& thing, ThumbnailPages& pages, engine::Vector2 aside = {0, 0});

    void Describe(engine::Fields& fields) override;

private:
    engine::Vector2 FitCamera(const InstancedObject& thing, engine::Vector2 aside); // half the thing's size

    engine::Ref<WorldMap> world;
    engine::Ref<engine::Camera> camera;
};
