#pragma once

#include "client/contracts/IWayBack.h"
#include "client/customanim/files/InGameCustomAnimUIController.h"
#include "client/customanim/gateroom/OfflineRoom.h"
#include "client/customanim/playback/CustomAnimPlaybackWrapper.h"
#include "client/kit/settings/InGameMenuUIController.h"
#include "client/puppet/DeprecatedObjectController.h"

namespace GateRoom
{

// The room in which a character performs the player's animations, as they are chosen.
class GateRoomController : public engine::Component, public virtual IWayBack
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    bool GoBack() override; // from the settings to the room, and from there to the lobby

private:
    engine::Routine OpenCurtains();
    void OnSettingsClicked();

    engine::Ref<OfflineRoom> room;
    engine::Ref<CustomAnimPlaybackWrapper> character;
    engine::Ref<InGameCustomAnimUIController> animations;
    engine::Ref<engine::Button> settingsButton, editorButton;
    engine::Ref<engine::SceneObject> settingsWindow;
    std::vector<engine::Ref<DeprecatedObjectController>> curtains; // they stand where they hang when they are open
};

} // namespace GateRoom
