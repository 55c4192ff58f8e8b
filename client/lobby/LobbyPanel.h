#pragma once

#include "client/lobby/ILobby.h"
#include "engine/scene/Component.h"

// The frame of a panel: template "lobby/Panel". It closes itself.
class LobbyPanel : public engine::Component
{
public:
    void Close() { object().GetInParents<ILobby>()->HidePanels(); }
    void Describe(engine::Fields& fields) override { fields.Operation("Close", &LobbyPanel::Close); }
};
