#pragma once

#include "engine/input/Input.h"

namespace engine
{

enum class ScreenKeyboardStatus
{
    Visible,
    Done,
    Canceled,
    LostFocus
};

// A line of text typed outside any text field, on whatever keyboard there is. It takes the typed characters from
// when it is made until it is done or destroyed; whoever made it shows the line and looks at the status.
class ScreenKeyboard
{
public:
    ScreenKeyboard(Input& input, std::string placeholder, std::string text = "");
    ~ScreenKeyboard();

    ScreenKeyboardStatus status() const { return currentStatus; }
    const std::string& text() const { return line; }
    void text(std::string text) { line = std::move(text); }
    const std::string& composition() const { return composed; } // not part of the text yet
    const std::string& placeholder() const { return hint; }

private:
    void OnKey(const KeyEvent& event);
    void Finish(ScreenKeyboardStatus status);

    Input& input;
    std::string hint, line, composed;
    ScreenKeyboardStatus currentStatus = ScreenKeyboardStatus::Visible;
    std::vector<Connection> connections;
};

} // namespace engine
