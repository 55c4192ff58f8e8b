/*
 * Builds maps, actions and bindings from XML, going down one level per method. A fault is logged
 * and ends only the element it is found in, while its neighbours are still read, so a false result
 * can come with maps that were partly filled. Controls are looked up in the Input while reading,
 * so the devices have to be added before the actions are loaded.
 */
#include "engine/input/InputActionReader.h"

#include "engine/base/Log.h"
#include "engine/input/Interactions.h"

#include <pugixml.hpp>

namespace engine
{

struct BindingForm
{
    std::string_view element;
    InputBindingKind kind;
    std::vector<const char*> parts; // attributes that name the controls
};

// The order of the parts is a contract with InputBinding, which finds them by index: controls[0]
// is "up" or the chord's button, controls[1] is "down" or the modifier.
static const std::array bindingForms = {
    BindingForm{"binding", InputBindingKind::Plain, {"path"}},
    BindingForm{"directions", InputBindingKind::Directions, {"up", "down", "left", "right"}},
    BindingForm{"chord", InputBindingKind::Chord, {"button", "modifier"}},
};

static const std::map<std::string_view, InputActionKind> actionKinds = {
    {"button", InputActionKind::Button},
    {"value", InputActionKind::Value},
    {"report", InputActionKind::Report},
};

bool Input::LoadActions(std::string_view xml) { return InputActionReader(*this, maps).Read(xml); }

// Returns nothing so that callers can leave with "return Fault(...)". Once sound is false it stays
// so for this reader.
void InputActionReader::Fault(std::string text)
{
    Log::Error("Input actions: {}", text);
    sound = false;
}

bool InputActionReader::Read(std::string_view xml)
{
    // A syntax error does not end the reading: pugixml keeps what it parsed before the error, and
    // the loop below works on that.
    pugi::xml_document document;
    if (auto result = document.load_buffer(xml.data(), xml.size()); !result)
        Fault(fmt::format("{} at byte {}", result.description(), result.offset));

    for (const pugi::xml_node& node : document.child("input").children("map"))
    {
        // A missing attribute gives an empty string, not null. A second map of the same name is
        // skipped with all its actions, and the first one stays as it was.
        const char* name = node.attribute("name").value();
        if (input.FindMap(name))
        {
            Fault(fmt::format("there are two maps '{}'", name));
            continue;
        }
        InputActionMap& map = maps.emplace_back(name);
        for (const pugi::xml_node& action : node.children("action"))
            ReadAction(map, action);
    }
    return sound;
}

void InputActionReader::ReadAction(InputActionMap& map, const pugi::xml_node& node)
{
    const char* name = node.attribute("name").value();
    const char* kindName = node.attribute("kind").as_string("button");
    auto kind = actionKinds.find(kindName);
    if (kind == actionKinds.end())
        return Fault(fmt::format("'{}' has the unknown kind '{}'", name, kindName));
    if (map.Find(name))
        return Fault(fmt::format("there are two actions '{}' in '{}'", name, map.name()));

    // Added before its bindings are read, since each binding keeps a reference to it. An action
    // whose bindings all fail therefore still exists.
    InputAction& action = map.allActions.emplace_back(map, name, kind->second);
    for (const pugi::xml_node& binding : node.children())
        if (binding.type() == pugi::node_element)
            ReadBinding(action, binding);
}

void InputActionReader::ReadBinding(InputAction& action, const pugi::xml_node& node)
{
    auto form = std::find_if(
        bindingForms.begin(), bindingForms.end(), [&](const BindingForm& form) { return form.element == node.name(); });
    if (form == bindingForms.end())
        return Fault(fmt::format("'{}' has the unknown element '{}'", action.name(), node.name()));

    // Filled in the order of the form's parts. One unknown control drops the whole binding, as a
    // chord without its modifier would mean something else.
    std::vector<InputControl*> controls;
    for (const char* part : form->parts)
    {
        const char* path = node.attribute(part).value();
        controls.push_back(input.FindControl(path));
        if (!controls.back())
            return Fault(fmt::format("'{}' names the unknown control '{}' as its {}", action.name(), path, part));
    }

    // A factory is kept instead of one interaction, because an interaction holds the state of a
    // single binding and a copied binding needs its own. The name is captured as a std::string,
    // since the text of the node goes away with the document.
    InputBinding::MakeInteraction make = [kind = action.kind()] { return MakeInteraction(kind); };
    if (std::string name = node.attribute("interaction").value(); !name.empty())
        make = [name, duration = node.attribute("duration").as_float(),
                   pressPoint = node.attribute("pressPoint").as_float()]
        { return MakeInteraction(name, duration, pressPoint); };
    // Tried once before the binding is built, and the result is thrown away. A null interaction
    // would otherwise be called on the first change.
    if (!make())
        return Fault(
            fmt::format("'{}' has the unknown interaction '{}'", action.name(), node.attribute("interaction").value()));
    action.allBindings.emplace_back(action, form->kind, std::move(controls), std::move(make)).whileTyping =
        node.attribute("whileTyping").as_bool();
}

} // namespace engine
