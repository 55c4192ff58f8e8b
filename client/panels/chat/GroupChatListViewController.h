#pragma once

#include "client/panels/chat/PlayerChatContoller.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"

// What the tribe says, and the line in which one joins in.
class GroupChatListViewController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override; // keeps the line over a keyboard on the screen

private:
    bool IsAtEnd() const;
    void ShowEnd();
    void OnRecordAdded(const std::shared_ptr<Game::GroupChat::ChatRecord>& record);
    void OnMuteStateChanged(bool isMuted, Game::GroupChat::MuteState state);
    void FinishInput(const std::string& text);

    engine::Ref<engine::SceneObject> textRoot;
    engine::Ref<engine::ScrollView> scroll;
    engine::Ref<engine::InputField> inputField;
    engine::Ref<PlayerChatContoller> playerChatPrefab;
};
