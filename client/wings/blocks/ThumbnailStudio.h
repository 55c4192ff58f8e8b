/*
 * Keeps at most one thing built on the scene's PreviewStage and copies its picture into an image
 * on request. PreLoadObject has to come first; until then UpdateForLoadedObject does nothing.
 */
#pragma once

#include "client/objects/thumbnails/PreviewStage.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"

// Has a thing set up on the stage of the scene, and its picture taken whenever one likes.
class ThumbnailStudio : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(picture));
        fields.Operation("PreLoadObject", &ThumbnailStudio::PreLoadObject);
        fields.Operation("UpdateForLoadedObject", &ThumbnailStudio::UpdateForLoadedObject);
    }
    void PreLoadObject(const std::string& typeName)
    {
        // The former thing goes before the next is built, or both would be left on the stage.
        if (loaded)
            engine::Destroy(&loaded->object());
        loaded = stage().Build(typeName, "");
    }
    void UpdateForLoadedObject(const std::string& aside) // in tiles
    {
        // Text that is no number counts as 0, which means no shift.
        if (loaded)
            picture->sprite(stage().Take(*loaded, pages, {engine::ParseFloat(aside).value_or(0), 0}).picture);
    }

private:
    // The result is used unchecked, so the scene must contain a PreviewStage.
    static PreviewStage& stage() { return *engine::Runtime::Current().Find<PreviewStage>(); }

    engine::Ref<engine::Image> picture;
    engine::Ref<InstancedObject> loaded;
    ThumbnailPages pages;
};
