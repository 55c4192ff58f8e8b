#pragma once

#include "client/lobby/ILobby.h"
#include "engine/scene/Runtime.h"

// The frame of a panel: template "lobby/Panel". It grows in when it is opened, and closes itself.
class LobbyPanel : public engine::Component
{
public:
    void Close() { object().GetInParents<ILobby>()->HidePanels(); }
    void Describe(engine::Fields& fields) override { fields.Operation("Close", &LobbyPanel::Close); }
    void OnEnable() override
    {
        tweens().Cancel(growing);
        growing = tweens().Move<float>(*this, 0.88f, 1, 0.18, engine::Ease::BackOut,
            [this](float scale) {
                object().scale({scale, scale, 1});
            });
    }

private:
    engine::Tweens::Id growing = 0;
};
