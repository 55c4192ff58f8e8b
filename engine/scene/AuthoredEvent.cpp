#include "engine/scene/AuthoredEvent.h"

#include "engine/base/Log.h"

namespace engine
{

static const FieldTable::Operation* FindOperation(SceneObject& object, std::string_view name, Component*& component)
{
    for (auto& part : object.components())
        if (auto* operation = part->type().fields().FindOperation(name))
        {
            component = part.get();
            return operation;
        }
    return nullptr;
}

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

        Call call{FindByPath(owner, path), std::string(rest.substr(0, textAt)), std::string(Trim(rest.substr(textAt)))};
        if (!call.object)
            return fmt::format("names no object with '{}'", path);
        Component* component;
        ComponentType* implied = ComponentType::implied;
        if (!FindOperation(*call.object, call.operation, component) && implied &&
            implied->fields().FindOperation(call.operation))
            call.object->Add(*implied);
        if (!FindOperation(*call.object, call.operation, component))
            return fmt::format("'{}' has no component with the operation '{}'", path, call.operation);
        bound->push_back(std::move(call));
    }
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
    for (Call& call : *copied)
        call.object = CopyOf(call.object.get());
    calls = std::move(copied);
}

void AuthoredCalls::Run() const
{
    auto snapshot = calls;
    for (const Call& call : *snapshot)
        if (SceneObject* object = call.object.get())
        {
            Component* component;
            if (auto* operation = FindOperation(*object, call.operation, component))
                operation->run(*component, call.text);
        }
}

} // namespace engine
