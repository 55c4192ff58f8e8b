/*
 * Connects the parts of the room: the chosen guid goes to the character, and the buttons open the
 * settings or load the editor's scene. OnStart hands the map to the LocalCommandHandler on the
 * same object before it starts listening, and then lets the curtains open.
 */
#include "client/customanim/gateroom/GateRoomController.h"

#include "client/core/tools/AppUtils.h"
#include "client/customanim/gateroom/LocalCommandHandler.h"

namespace GateRoom
{

void GateRoomController::Describe(engine::Fields& fields)
{
    fields(NAMED(room, character, animations, settingsButton, settingsWindow, editorButton));
    fields("curtain", curtains);
}

void GateRoomController::OnStart()
{
    Get<LocalCommandHandler>()->Init(room->map(), *this);
    Listen(animations->animPlayedEvent, [this](const std::string& guid) { character->PlayCustomAnimation(guid); });
    Listen(settingsButton->clicked, &GateRoomController::OnSettingsClicked);
    Listen(editorButton->clicked, [] { engine::Runtime::Current().LoadScene("customAnim"); });
    Start(OpenCurtains());
}

engine::Routine GateRoomController::OpenCurtains()
{
    constexpr float way = 2, speed = 2.5f; // tiles, and each second
    const float middle = character->object().worldPosition().x;
    for (auto& curtain : curtains)
    {
        engine::Vector2 side = curtain->gridWdPos();
        // Starts nearer the middle: left of it, a curtain that hangs at 3 is put at 5. The way
        // back of 2 tiles at 2.5 a second takes 0.8 seconds.
        curtain->SetGridPosition({side.x + (side.x < middle ? way : -way), side.y}, side);
    }
    co_await engine::Seconds(0.5);
    for (auto& curtain : curtains)
        curtain->SetMoveSpeed(speed);
}

bool GateRoomController::GoBack()
{
    if (settingsWindow->active())
        settingsWindow->active(false);
    else
        engine::Runtime::Current().LoadScene("tempLobby");
    return true;
}

void GateRoomController::OnSettingsClicked()
{
    settingsWindow->active(true);
    auto* menu = settingsWindow->GetInChildren<InGameMenuUIController>(engine::Inactive::Include);
    // Set up again at each opening, with the viewer there is at that time.
    menu->Initialize();
    menu->Show({.viewer = WorldViewer::CurrentOrNone(), .quit = [] { AppUtils::Quit(); }});
}

} // namespace GateRoom
