/*
 * Lets buttons drive the preview with ids given as text. Use and Make both go through Ask, which
 * opens the panel and passes the id on; Click leaves the panel alone and writes the name of the
 * default action of one object on another into `action`.
 */
#pragma once

#include "client/wings/transitions/TransitionPreviewController.h"
#include "engine/base/Text.h"

// Asks the preview by buttons of the gallery.
class TransitionShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(preview, action));
        fields.Operation("Use", &TransitionShow::Use);
        fields.Operation("Make", &TransitionShow::Make);
        fields.Operation("Close", &TransitionShow::Close);
        fields.Operation("Click", &TransitionShow::Click);
    }
    void Use(const std::string& objectId) { Ask(objectId, TransitionPreviewController::EPickedLocation::HandHeld); }
    void Make(const std::string& objectId) { Ask(objectId, TransitionPreviewController::EPickedLocation::Ingredient); }
    void Close() { preview->visible(false); }
    void Click(const std::string& heldAndTarget) // "34/69": tells what it would do
    {
        // "34/69" gives 34 as held and 69 as target. "0/69" stands for an empty hand, which is
        // passed on as a null pointer below.
        const size_t bar = heldAndTarget.find('/');
        const TransitionManager::OlderObject held{engine::ParseInt(heldAndTarget.substr(0, bar)).value_or(0)},
            target{engine::ParseInt(heldAndTarget.substr(bar + 1)).value_or(0)};
        action->text(std::string(engine::EnumNames<TransitionManager::DefaultAction>::Of(
            TransitionManager::Current().getDefaultAction(held.id ? &held : nullptr, target))));
    }

private:
    void Ask(const std::string& objectId, TransitionPreviewController::EPickedLocation location)
    {
        preview->visible(true);
        // Text that is no number becomes 0, for which the preview empties its cards and lists no
        // ways.
        preview->Display(engine::ParseInt(objectId).value_or(0), location);
    }
    engine::Ref<TransitionPreviewController> preview;
    engine::Ref<engine::Text> action;
};
