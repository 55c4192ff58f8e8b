#pragma once

#include "client/interaction/actions/ContextController.h"
#include "engine/ui/Text.h"

// Tells on the screen which keys do what with the thing under the pointer, if the player wants that.
class ActionUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void SetVisibleActions(const ContextController& context, const Interaction::IShortcuts& shortcuts);

private:
    std::string CreateShortcutText(const ContextController& context, const Interaction::IShortcuts& shortcuts) const;

    engine::Ref<engine::SceneObject> shown;
    engine::Ref<engine::Text> actionText;
    bool verticalLayout = true;
};
