/*
 * Answers questions about objects and actions from the built definition files. The constructor
 * reads both files, fills the catalogue and builds the index of actions. Actions makes objects
 * from names and asks the index what they allow together, while Describe works on ids and gathers
 * what the index knows about one object. Both turn actions into lines with ToText, whose names
 * come from the StringManager.
 */
#include "tools/world/World.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "client/core/wire/ObjectDefinitionsSerializer.h"
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"
#include "engine/store/File.h"
#include "schema/Message.h"
#include "schema/Messages.h"
#include "tools/world/PlainObject.h"

using namespace Data::Actions;
using Data::StringManager;

// The member pointer says which kind of payload is expected. The result shares ownership with the
// whole message and points at the payload inside it, so the message lives as long as anyone holds
// the definitions.
template <typename Payload>
static auto Open(const std::filesystem::path& file, const Payload* (zell::ServerMsg::*payload)() const)
{
    std::string bytes = engine::ReadFile(file).value_or("");
    auto message = schema::OpenServerMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    // The accessor gives null for a message of another kind, so a wrong file ends in the same
    // error as a damaged one.
    const Payload* definitions = message ? (message.get()->*payload)() : nullptr;
    if (!definitions)
        throw std::runtime_error(fmt::format("{} can't be read; has it been built?", file.string()));
    return std::shared_ptr<const Payload>(message, definitions);
}

World::World(const std::filesystem::path& content)
{
    using namespace Protocol::Serialization;
    auto objects =
        Open(content / "Flatbuffer/objectDefintions.bin", &zell::ServerMsg::msg_as_zell_objdef_ObjectDefinitions);
    auto actions =
        Open(content / "Flatbuffer/actionDefinitions.bin", &zell::ServerMsg::msg_as_zell_action_ActionDefinitions);

    // Describe and PlainObject::Make find this catalogue through DataObjectManager::CurrentOrNone,
    // not through a member of World.
    auto& catalogue = engine::NewObject("catalogue").Add<DataObjectManager>();
    catalogue.Initialize(ObjectDefinitionsSerializer::Deserialize(*objects));
    // World passes itself on while index is still null, so nothing that the ActionManager asks of
    // it during construction may go through index.
    index = std::make_unique<Game::ActionManager>(ActionDefinitionsSerializer::Deserialize(*actions), *this);
}

// --- Actions

static std::string Name(uint32_t id) { return StringManager::GetString(id); }

// "Merge (5): tool stone.sharp, part reed, target stick -> stone_axe"
static std::string ToText(const IAction& action)
{
    std::vector<std::string> inputs;
    // Leaves out slots without a name, so an action with no second tool doesn't show an empty one.
    auto add = [&](std::string_view what, const std::string& name)
    {
        if (!name.empty())
            inputs.push_back(fmt::format("{} {}", what, name));
    };
    add("tool", Name(action.toolId()));
    std::string remain;
    // Further inputs sit in different fields for the two kinds of action. One that is neither
    // shows just its tool and target.
    if (auto* single = dynamic_cast<const SingleTargetAction*>(&action))
    {
        add("second tool", Name(single->secToolId()));
        add("part", Name(single->partId()));
        add("part", Name(single->part2Id()));
        add("into", Name(single->resultEnvId()));
        remain = Name(single->remainId());
    }
    else if (auto* multi = dynamic_cast<const MultiPartCombineAction*>(&action))
        for (const Ingredient& ingredient : multi->IngredientsList())
            add(std::to_string(ingredient.amount), ingredient.type);
    add("target", Name(action.targetId()));
    // With something left over the line ends in two names, as in "-> stone_axe and shell".
    return fmt::format("{} ({}): {} -> {}{}", ToText(action.action()), action.actionId(), fmt::join(inputs, ", "),
        Name(action.productId()), remain.empty() ? "" : " and " + remain);
}

std::string World::Actions(std::string_view mainHand, std::string_view offhand, std::string_view target) const
{
    // An empty hand becomes a null pointer, which is how the index is told of it. An unknown name
    // throws out of Make before anything is asked.
    auto make = [](std::string_view name) { return name == "nothing" ? nullptr : PlainObject::Make(name); };
    auto main = make(mainHand), off = make(offhand), on = make(target);

    std::vector<Game::ActionManager::Action> actions = index->GetCreateActions(main.get(), off.get(), on.get());
    // The index gives the pick action apart from the others, and null if there is none. It goes to
    // the end of the list.
    if (auto pick = index->GetPickAction(main.get(), off.get(), on.get()))
        actions.push_back(pick);
    std::string text;
    for (auto& action : actions)
        text += ToText(*action) + "\n";
    return text.empty() ? "nothing\n" : text;
}

// --- Objects

static void AddNames(std::string& text, std::string_view title, const Game::ActionManager::Ids& ids)
{
    std::vector<std::string> names;
    // Id 0 stands for no object and is skipped. If no name is left, the whole line is dropped,
    // title included.
    for (uint32_t id : ids)
        if (id)
            names.push_back(Name(id));
    if (!names.empty())
        text += fmt::format("  {}: {}\n", title, fmt::join(names, ", "));
}

std::string World::Describe(std::string_view object) const
{
    const DataObjectManager& catalogue = *DataObjectManager::CurrentOrNone();
    // The name is looked up as it stands, so the count and content marks that Make understands
    // don't work here: "stick*3" is no object.
    if (!catalogue.hasObjectData(object))
        throw std::invalid_argument(fmt::format("there is no object '{}'", object));

    auto data = catalogue.GetObjectDataByName(object);
    std::vector<std::string> tags;
    // A negative rank means that the tag has none. Rank 2 of a tag "sharp" prints as "sharp$2",
    // and rank 0 is still shown.
    for (const Data::ObjectCategory& tag : data->categories())
        tags.push_back(tag.rank < 0 ? tag.name : fmt::format("{}${}", tag.name, tag.rank));
    std::string text = fmt::format(
        "{} ({}, {}, {})\n", data->fullname(), data->ownData->kind(), data->layer(), ToText(data->techLevel()));
    if (!tags.empty())
        text += fmt::format("  is a: {}\n", fmt::join(tags, ", "));
    std::vector<std::string> states;
    // The states include the object's own, which is nothing that it can become.
    for (auto& state : data->allStates())
        if (state->name != data->fullname())
            states.push_back(state->name);
    if (!states.empty())
        text += fmt::format("  can become: {}\n", fmt::join(states, ", "));
    // Kept in a variable because the lines below are views into it.
    std::string description = data->getDescription(CultureManager::GetLocalizedObjectDescription(data->fullname()));
    for (std::string_view line : engine::Split(description, '\n'))
        if (!line.empty())
            text += fmt::format("  {}\n", line);

    // The index knows objects by the number of their name, so the name is turned into its id once
    // for the questions below.
    uint32_t id = StringManager::StringId(data->fullname());
    for (auto& action : index->GetCreateActionsToShow(id))
        text += fmt::format("  made by {}\n", ToText(*action));
    for (auto& action : index->GetDisassembleActionsToShow(id))
        text += fmt::format("  taken apart by {}\n", ToText(*action));
    AddNames(text, "needs the tools", index->GetTools(id));
    AddNames(text, "needs the resources", index->GetResourcesToShow(id));
    AddNames(text, "is good for", index->GetProductsMadeToShow(id));
    AddNames(text, "fits into", index->GetStorageOptions(id));
    AddNames(text, "is carried by", index->GetHoldables(id));
    return text;
}
