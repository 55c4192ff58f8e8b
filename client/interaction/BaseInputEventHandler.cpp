#include "client/interaction/BaseInputEventHandler.h"

#include "engine/ui/Ui.h"

engine::Input& BaseInputEventHandler::input() { return engine::Ui::Current().input; }

void BaseInputEventHandler::ConnectCallbacks(std::string_view map)
{
    m_actionMap = input().FindMap(map);
    if (!m_actionMap)
        throw std::runtime_error(fmt::format("There is no action map '{}' in content/input", map));
    m_actionMap->Enable();
}

void BaseInputEventHandler::Connect(
    std::string_view name, uint32_t phases, std::function<void(const Context&)> callback)
{
    engine::InputAction* action = m_actionMap->Find(name);
    if (!action)
        throw std::runtime_error(fmt::format("The action map '{}' has no action '{}'", m_actionMap->name(), name));
    if (phases & Started)
        Listen(action->started, callback);
    if (phases & Performed)
        Listen(action->performed, callback);
    if (phases & Canceled)
        Listen(action->canceled, callback);
}

void BaseInputEventHandler::OnDestroy()
{
    if (m_actionMap)
        m_actionMap->Disable();
}
