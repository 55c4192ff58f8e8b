/*
 * Connects callbacks to the actions of a private copy of an action map and switches that copy on
 * and off with the focus. ConnectCallbacks has to come before Connect and OverrideFocus, as both
 * work on the copy it makes. Changes of focus and of the override end in ApplyFocus, which works
 * out the state anew from the two together.
 */
#include "client/interaction/BaseInputEventHandler.h"

#include "engine/ui/Ui.h"

engine::Input& BaseInputEventHandler::input() { return engine::Ui::Current().input; }

void BaseInputEventHandler::ConnectCallbacks(std::string_view map)
{
    ownActionMap = input().CopyMap(map);
    if (!ownActionMap)
        throw std::runtime_error(fmt::format("There is no action map '{}' in content/input", map));
    Listen(input().focusChanged, [this](bool) { ApplyFocus(); });
    ApplyFocus();
}

void BaseInputEventHandler::OverrideFocus(bool focus)
{
    overrideFocus = focus;
    ApplyFocus();
}

void BaseInputEventHandler::ApplyFocus()
{
    if (input().hasFocus() && !overrideFocus)
        ownActionMap->Enable();
    else
        ownActionMap->Disable();
}

bool BaseInputEventHandler::isPointerOverUI() { return engine::Ui::Current().ElementAt(input().pointerPosition()); }

void BaseInputEventHandler::Connect(
    std::string_view name, uint32_t phases, std::function<void(const Context&)> callback)
{
    engine::InputAction* action = ownActionMap->Find(name);
    if (!action)
        throw std::runtime_error(fmt::format("The action map '{}' has no action '{}'", ownActionMap->name(), name));
    // The phases are bits: Started | Canceled is 5, which connects two of the three events and
    // leaves out performed.
    if (phases & Started)
        Listen(action->started, callback);
    if (phases & Performed)
        Listen(action->performed, callback);
    if (phases & Canceled)
        Listen(action->canceled, callback);
}

std::string BaseInputEventHandler::Fault() const
{
    for (const engine::SceneObject* above = &object(); above; above = above->parent())
        if (!above->active())
            return fmt::format("hears nothing until '{}' is shown; put it on an object that is on", above->name);
    return {};
}

void BaseInputEventHandler::OnDestroy()
{
    // There is no map when the object goes before ConnectCallbacks has succeeded.
    if (ownActionMap)
        ownActionMap->Disable();
}
