/*
 * Answers a typed line of three names (main hand, off hand, target) with the products of the
 * heating action and the tool action found for them. Submit loads the action definitions on first
 * use, checks the names, sets the view of the main hand and then asks HeatAction and ToolAction.
 * The first is given the view, because it looks for an item held inside it; the second needs only
 * ids.
 */
#include "client/wings/views/HandsShow.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/objects/registry/PackagedCatalogue.h"
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"
#include "client/wings/views/HandActions.h"
#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "schema/Message.h"
#include "schema/Messages.h"

using Data::StringManager;

void HandsShow::Describe(engine::Fields& fields)
{
    fields(NAMED(field, answer, hand));
    fields.Operation("Submit", &HandsShow::Submit);
}

void HandsShow::ReadActions()
{
    // Only an empty registry is filled, so objects loaded earlier stay as they are.
    if (DataObjectManager::Current().allObjects().empty())
        PackagedCatalogue::ReadInto(DataObjectManager::Current());
    std::string bytes = engine::Resources::Current().Read("Flatbuffer/actionDefinitions").value_or("");
    auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    // Without a message of this kind `actions` stays null, so Submit refuses the line and reads
    // again the next time.
    if (auto* definitions = message ? message->msg_as_zell_action_ActionDefinitions() : nullptr)
        actions = std::make_unique<Game::ActionManager>(
            Protocol::Serialization::ActionDefinitionsSerializer::Deserialize(*definitions), *this);
}

void HandsShow::Submit()
{
    if (!actions)
        ReadActions();
    auto names = engine::Split(field->text(), ' ');
    auto known = [](std::string_view name)
    { return name == "nothing" || DataObjectManager::Current().hasObjectData(name); };
    // The count is tested before the names are, and `id` below relies on it when it indexes places
    // 0 to 2.
    if (!actions || names.size() != 3 || !std::ranges::all_of(names, known))
        return answer->text("Three names of things, or \"nothing\"");

    auto id = [&](size_t place) { return names[place] == "nothing" ? 0 : StringManager::StringId(names[place]); };
    hand->dataObject(id(0) ? DataObjectManager::Current().GetObjectDataByName(names[0]) : nullptr);
    auto product = [](const Game::ActionManager::SingleTargetAction& action)
    { return action ? StringManager::GetString(action->productId()) : "nothing"; };
    // An empty hand is passed as null, not as a view without data, and HeatAction then searches
    // with 0 for what is held.
    auto heated = Game::HeatAction::FindMatchAction(id(0) ? hand.get() : nullptr, id(2), *actions, false);
    auto made = Game::ToolAction::FindMatchAction(id(0), id(1), id(2), *actions, false);
    answer->text(fmt::format("Heated: {}\nWith a tool: {}", product(heated), product(made)));
}
