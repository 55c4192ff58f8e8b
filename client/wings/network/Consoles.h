#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

class MessagePlaybackDevice;
class RemoteIOController;

// Talks to any server by plain TCP: type "host:port", then what to say.
class RemoteConsole : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Submit(); // what stands in the field

private:
    void Connect(const std::string& place);
    void Write(const std::string& line);

    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Text> log;
    engine::Ref<RemoteIOController> remote;
    bool connected = false;
};

// Pings the host that one types.
class PingConsole : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Submit() { Start(Ping()); }

private:
    engine::Routine Ping();

    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Text> log;
};

// Plays a packaged recording and shows what it says.
class PlaybackConsole : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void Play();

private:
    engine::Ref<engine::Text> log;
    engine::Ref<MessagePlaybackDevice> device;
    std::string recording;
};

// Fetches the documents that the makers of the game, and the owners of a server, keep on the web.
class DocumentConsole : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void ShowConfig(); // from the address in the field
    void ShowExtraInfo();
    void OpenStore();

private:
    engine::Routine WaitForConfig();

    engine::Ref<engine::InputField> field;
    engine::Ref<engine::Text> log;
};
