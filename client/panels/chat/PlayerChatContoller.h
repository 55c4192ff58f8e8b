#pragma once

#include "client/kit/widgets/PlayerRoleIconConfigurator.h"
#include "client/panels/chat/AvatarView.h"
#include "client/session/services/IGroupChatService.h"
#include "engine/content/Templates.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Somebody of the tribe in a list: a line that was said, or a player who is in the world now. The template says which
// by what it shows; a player's row leads to moderation for those who may.
class PlayerChatContoller : public engine::Component
{
public:
    using Owner = Game::Services::IGroupChatService::Owner;

    void Initialize(const Owner& owner, const std::string& line = ""); // once
    void OnSelfOrChatOwnerRoleUpdated();                               // who may do what has changed
    const Owner& owner() const { return shown; }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void UpdateOwnerData();
    void UpdateTechNodeSelection();
    void Report();

    engine::Ref<AvatarView> avatar;
    engine::Ref<engine::Text> firstName, text;
    engine::Ref<engine::Image> roleIcon;
    engine::Asset<PlayerRoleIconConfigurator> roleIconConfig;
    engine::Ref<engine::Button> button, techNodeSelectionButton, reportButton;

    Owner shown;
    std::string said; // empty in a player's row
};
