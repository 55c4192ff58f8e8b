#pragma once

#include "engine/scene/SceneObject.h"

namespace engine
{

// The calls that a template has written to an event: "../panel Hide; ../shop Shop.Show; ../sound Play click". Each
// names an object, an operation of its components, with the class if several have it, and a text if the operation takes
// one.
class AuthoredCalls
{
public:
    std::string Bind(Component& owner, std::string_view text); // answers what is wrong, or nothing
    std::string Write() const;
    void CopyFrom(const AuthoredCalls& other); // what points into the copied tree points into the copy
    void Run() const;
    int count() const { return calls ? int(calls->size()) : 0; }

private:
    struct Call
    {
        Ref<SceneObject> object;
        std::string operation, text;
    };
    std::shared_ptr<const std::vector<Call>> calls; // a raise may outlive the event
};

// An event that templates can write listeners to. Those are copied with the component and come first.
//     AuthoredEvent<> clicked;      fields(NAMED(clicked));      <Button clicked="../panel Hide"/>
template <typename... Args>
class AuthoredEvent : public Event<Args...>
{
public:
    void operator()(Args... args) const
    {
        if (authored.count() == 0)
            return Event<Args...>::operator()(args...);
        auto others = this->Snapshot(); // a call may end this event
        authored.Run();
        this->Raise(others, args...);
    }
    AuthoredCalls authored;
};

template <typename... Args>
struct AuthoredEventField : FieldType
{
    using Target = AuthoredEvent<Args...>;
    bool reference() const override { return true; }
    std::string Write(const void* field) const override { return static_cast<const Target*>(field)->authored.Write(); }
    std::string Bind(void* field, Component& owner, std::string_view text) const override
    {
        return static_cast<Target*>(field)->authored.Bind(owner, text);
    }
    void CopyReference(const void* from, void* to) const override
    {
        static_cast<Target*>(to)->authored.CopyFrom(static_cast<const Target*>(from)->authored);
    }
};
template <typename... Args>
struct FieldTypeFor<AuthoredEvent<Args...>>
{
    using Type = AuthoredEventField<Args...>;
};

} // namespace engine
