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
    // None when nothing is known of the object.
    std::optional<Thumbnail> Take(const std::string& typeName, const std::string& state, ThumbnailPages& pages);

    void Describe(engine::Fields& fields) override;

private:
    InstancedObject* Build(const std::string& typeName, const std::string& state);
    engine::Vector2 FitCamera(const InstancedObject& thing); // half the thing's size

    engine::Ref<WorldMap> world;
    engine::Ref<engine::Camera> camera;
};
