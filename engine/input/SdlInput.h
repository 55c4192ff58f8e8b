#pragma once

#include "engine/input/Input.h"

union SDL_Event;

namespace engine
{

// Reports the events of the window system to an Input, and tells the window system when text is wanted.
class SdlInput
{
public:
    explicit SdlInput(Input& input);
    ~SdlInput();
    SdlInput(const SdlInput&) = delete;

    void Poll(); // once a frame, after Input::BeginFrame
    void Handle(const SDL_Event& event);
    Event<> quitRequested; // the player closed the window

    static std::string clipboard();
    static void clipboard(const std::string& text);
    // In the player's browser; only "https://" and "http://", wherever the address comes from. False when it fails.
    static bool OpenPage(const std::string& address);
    static bool WriteMail(const std::string& address); // in the player's mail program; only "mailto:"

private:
    void OnKeyboardLayout();
    void OnTextWanted();
    void OnPadMoved(int axis, float value);

    Input& input;
    Connection textWanted;
    std::map<int, void*> pads; // the open ones, by number
    std::array<Vector2, 2> sticks{Vector2(0), Vector2(0)};
};

} // namespace engine
