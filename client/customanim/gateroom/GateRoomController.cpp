#include "client/customanim/gateroom/GateRoomController.h"

#include "client/core/tools/AppUtils.h"
#include "client/customanim/gateroom/LocalCommandHandler.h"

namespace GateRoom
{

void GateRoomController::Describe(engine::Fields& fields)
{
    fields(NAMED(room, character, animations, settingsButton, settingsWindow, editorButton));
}

void GateRoomController::OnStart()
{
    Get<LocalCommandHandler>()->Init(room->map(), *this);
    Listen(animations->animPlayedEvent, [this](const std::string& guid) { character->PlayCustomAnimation(guid); });
    Listen(settingsButton->clicked, &GateRoomController::OnSettingsClicked);
    Listen(editorButton->clicked, [] { engine::Runtime::Current().LoadScene("customAnim"); });
}

void GateRoomController::OnSettingsClicked()
{
    settingsWindow->active(true);
    auto* menu = settingsWindow->GetInChildren<InGameMenuUIController>(engine::Inactive::Include);
    menu->Initialize();
    menu->Show({.viewer = WorldViewer::CurrentOrNone(), .quit = [] { AppUtils::Quit(); }});
}

} // namespace GateRoom
