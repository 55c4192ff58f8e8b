#pragma once

#include "engine/ui/Toggle.h"

// The tribe's page: what is said in the chat, and who is in the world.
class GroupChatTabViewController : public engine::Component
{
public:
    void ShowChats() { chatListToggle->isOn(true); }
    void ShowMembers() { memberToggle->isOn(true); }

    void Describe(engine::Fields& fields) override { fields(NAMED(chatListToggle, memberToggle)); }

private:
    engine::Ref<engine::Toggle> chatListToggle, memberToggle;
};
