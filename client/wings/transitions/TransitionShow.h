#pragma once

#include "client/wings/transitions/TransitionPreviewController.h"
#include "engine/base/Text.h"

// Asks the preview by buttons of the gallery.
class TransitionShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(preview));
        fields.Operation("Use", &TransitionShow::Use);
        fields.Operation("Make", &TransitionShow::Make);
        fields.Operation("Close", &TransitionShow::Close);
    }
    void Use(const std::string& objectId) { Ask(objectId, TransitionPreviewController::EPickedLocation::HandHeld); }
    void Make(const std::string& objectId) { Ask(objectId, TransitionPreviewController::EPickedLocation::Ingredient); }
    void Close() { preview->visible(false); }

private:
    void Ask(const std::string& objectId, TransitionPreviewController::EPickedLocation location)
    {
        preview->visible(true);
        preview->Display(engine::ParseInt(objectId).value_or(0), location);
    }
    engine::Ref<TransitionPreviewController> preview;
};
