/*
 * Keeps numbered objects and swaps the views they carry, and cuts text messages into lines and
 * words. The manager creates an object, enters it under its number and gives it a view through
 * ReplacePrefab, which also serves for later swaps.
 */
#include "client/wings/views/ControlledObjectController.h"

#include "client/puppet/PersonLook.h"
#include "engine/base/Text.h"
#include "engine/content/Templates.h"

void ControlledObjectController::Object(DeprecatedObjectController* value)
{
    // The speed has to be read before the old view is destroyed with the other children. The new
    // view must not be a child of this object yet, or it would go with them.
    if (view && value)
        value->SetMoveSpeed(view->moveSpeed());
    engine::DestroyChildren(object());
    view = value;
    if (!value)
        return;
    value->object().SetParent(&object());
    value->object().position({0, 0, 0});
    value->object().rotation({1, 0, 0, 0});
    value->object().scale({1, 1, 1});
}

ControlledObjectController& ControlledObjectManager::CreateControlledObject(
    int instanceId, int displayId, const std::string& name)
{
    auto& made = engine::NewObject(fmt::format("{}", instanceId), &object()).Add<ControlledObjectController>();
    made.Id = instanceId;
    made.Name = name;
    controlled[instanceId] = &made;
    ReplacePrefab(made, displayId);
    return made;
}

void ControlledObjectManager::ReplacePrefab(ControlledObjectController& target, int displayId)
{
    // The person is chosen first, since Choose is given no view that it could change afterwards.
    PersonLook::Choose(displayId);
    target.Object(
        engine::Copy(*engine::Templates::Current().Get("puppet/Model"), &object()).Get<DeprecatedObjectController>());
}

void ControlledObjectManager::DestroyControlledObject(int instanceId)
{
    // An unknown number finds nothing and erases nothing.
    if (auto* found = FindByInstanceId(instanceId))
        engine::Destroy(&found->object());
    controlled.erase(instanceId);
}

ControlledObjectController* ControlledObjectManager::FindByInstanceId(int instanceId) const
{
    auto found = controlled.find(instanceId);
    return found == controlled.end() ? nullptr : found->second.get();
}

static std::vector<std::string> SplitFilled(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    for (std::string_view part : engine::Split(text, separator))
        if (!part.empty())
            parts.emplace_back(part);
    return parts;
}

std::vector<std::string> ObjectChange::SplitMessage(const std::string& message)
{
    // "KIND\n1 2\n\n3" gives the lines "1 2" and "3": the first word goes and empty lines are
    // dropped. A word with no space or line break after it throws, while "KIND\n" gives an empty
    // list.
    size_t end = message.find_first_of(" \n");
    if (end == message.npos)
        throw ObjectDeserializationException("Malformed message " + message);
    return SplitFilled(engine::Trim(std::string_view(message).substr(end + 1)), '\n');
}

std::vector<std::string> ObjectChange::Tokenize(std::string_view line) { return SplitFilled(line, ' '); }
