/*
 * Turns the text of an event's calls into a list of objects, operations and arguments, and runs,
 * writes or copies that list. Bind checks each operation when the text is read; Run looks it up
 * again by name, so no pointer to a component is kept between raises. A finished list is never
 * changed, only replaced as a whole, which lets a running raise hold on to the old one.
 */
#include "engine/scene/AuthoredEvent.h"

#include "engine/base/Log.h"

namespace engine
{

namespace
{

struct Found
{
    Component* component = nullptr; // the first that has the operation
    const FieldTable::Operation* operation = nullptr;
    int count = 0;
};

// The name may begin with the class that is meant: "Panel.Show".
Found FindOperation(SceneObject& object, std::string_view name)
{
    const size_t dot = name.find('.');
    const std::string_view owner = dot == name.npos ? "" : name.substr(0, dot);
    Found found;
    for (auto& part : object.components())
        if (owner.empty() || part->type().name == owner)
            if (auto* operation = part->type().fields().FindOperation(name.substr(dot + 1));
                operation && !found.count++)
                found = {part.get(), operation, 1};
    return found;
}

} // namespace

std::string AuthoredCalls::Bind(Component& owner, std::string_view text)
{
    auto bound = std::make_shared<std::vector<Call>>();
    for (std::string_view part : Split(text, ';'))
    {
        part = Trim(part);
        size_t operationAt = part.find(' ');
        if (operationAt == part.npos)
            return "needs an object and an operation, as in \"../panel Hide\"";
        std::string_view path = part.substr(0, operationAt), rest = Trim(part.substr(operationAt));
        size_t textAt = std::min(rest.find(' '), rest.size());

        // "../sound Play click" becomes the path "../sound", the operation "Play" and the text
        // "click"; without a third word the text is empty.
        Call call{FindByPath(owner, path), std::string(rest.substr(0, textAt)), std::string(Trim(rest.substr(textAt)))};
        if (!call.object)
            return fmt::format("names no object with '{}'", path);
        ComponentType* implied = ComponentType::implied;
        int count = FindOperation(*call.object, call.operation).count;
        if (count == 0 && implied && implied->fields().FindOperation(call.operation))
        {
            call.object->Add(*implied);
            count = 1;
        }
        if (count == 0)
            return fmt::format("'{}' has no component with the operation '{}'", path, call.operation);
        if (count > 1)
            return fmt::format("'{0}' has {1} components with the operation '{2}': say which, as in \"Class.{2}\"",
                path, count, call.operation);
        bound->push_back(std::move(call));
    }
    // Reached only when all parts are right, so after an error the former calls stay in place.
    calls = std::move(bound);
    return "";
}

std::string AuthoredCalls::Write() const
{
    std::string text;
    for (int i = 0; i < count(); i++)
    {
        const Call& call = (*calls)[i];
        text += fmt::format("{}{} {}{}{}", i ? "; " : "", call.object ? PathOf(*call.object) : "none", call.operation,
            call.text.empty() ? "" : " ", call.text);
    }
    return text;
}

void AuthoredCalls::CopyFrom(const AuthoredCalls& other)
{
    if (!other.calls)
        return calls.reset();
    auto copied = std::make_shared<std::vector<Call>>(*other.calls);
    // The list is a copy of its own, so redirecting its objects leaves the other event's calls as
    // they are.
    for (Call& call : *copied)
        call.object = CopyOf(call.object.get());
    calls = std::move(copied);
}

void AuthoredCalls::Run() const
{
    // Keeps the list alive if a call rebinds or destroys this event. There has to be a list:
    // AuthoredEvent asks count() first.
    auto snapshot = calls;
    for (const Call& call : *snapshot)
        if (SceneObject* object = call.object.get())
            if (auto found = FindOperation(*object, call.operation); found.operation)
                found.operation->run(*found.component, call.text);
}

} // namespace engine
