#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Component.h"

// Whoever acts on the actions of one action map. A handler names its operations in OnCreate and is called until it is
// destroyed:
//     ConnectCallbacks("player actions");
//     Callback("swap_hands", Performed, &GameInputEventHandler::swap_hands);
class BaseInputEventHandler : public engine::Component
{
public:
    void OnDestroy() override;
    std::string Fault() const override;

    // While something else wants all input for itself, the handler hears nothing. Nor does it while another program
    // has the keys.
    void OverrideFocus(bool focus);
    static bool isPointerOverUI();

protected:
    using Context = engine::InputContext;
    enum ActionPhase : uint32_t // can be added up
    {
        Started = 1,
        Performed = 2,
        Canceled = 4,
    };

    static engine::Input& input();
    void ConnectCallbacks(std::string_view map); // and switches it on; throws when there is none
    template <typename Handler>
    void Callback(std::string_view action, uint32_t phases, void (Handler::*operation)(const Context&))
    {
        Connect(action, phases,
            [this, operation](const Context& context) { (static_cast<Handler*>(this)->*operation)(context); });
    }
    void Callback(std::string_view action, uint32_t phases, std::function<void()> operation)
    {
        Connect(action, phases, [operation = std::move(operation)](const Context&) { operation(); });
    }
    engine::InputActionMap& actionMap() const { return *ownActionMap; }

private:
    void Connect(std::string_view action, uint32_t phases, std::function<void(const Context&)> callback);
    void ApplyFocus();

    std::shared_ptr<engine::InputActionMap> ownActionMap; // its own: others stay on while this one is off
    bool overrideFocus = false;
};
