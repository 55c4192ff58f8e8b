#pragma once

#include "client/session/services/IGroupChatService.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

// The line that the player writes to speak. It opens with a key or a button, and goes once something is said.
class SpeechInput : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override; // keeps the line over a keyboard on the screen

    bool isOpen() const { return line->active(); }
    void Open(); // tells why instead, when the player is muted
    void Close();

    // What a muted player reads.
    static std::string Print(const Game::GroupChat::MuteState& state);

private:
    engine::Routine BeginToWrite();
    void OnEnded(const std::string& text);

    engine::Ref<engine::SceneObject> line;
    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Button> sayButton;
    int64_t closedInFrame = -1;
};
