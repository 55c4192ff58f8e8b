#pragma once

#include "client/panels/chat/AvatarView.h"
#include "engine/scene/OneInScene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Asks whether somebody has to leave the tribe's world, for now or for good.
class BanPlayerUIController : public engine::OneInScene<BanPlayerUIController>
{
public:
    void Show(const Game::GroupChat::ChatOwner& whom);
    void Close();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void Ban(bool kickOnly);

    engine::Ref<engine::SceneObject> window;
    engine::Ref<engine::Text> nameText, commentText;
    engine::Ref<AvatarView> avatar;
    engine::Ref<engine::Button> banButton, kickButton, closeButton;
    uint64_t playerId = 0; // 0 while nobody is shown
};
