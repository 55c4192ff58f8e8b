/*
 * Edits one line of text from the input's events: typed characters are appended, a few keys end
 * the line or take its last character off, and the first ending fixes the status, drops the
 * subscriptions and ends text input.
 */
#include "engine/input/ScreenKeyboard.h"

namespace engine
{

ScreenKeyboard::ScreenKeyboard(Input& input, std::string placeholder, std::string text)
    : input(input), hint(std::move(placeholder)), line(std::move(text))
{
    connections.push_back(input.textTyped.Add([this](const std::string& typed) { line += typed; }));
    connections.push_back(input.composing.Add([this](const Composition& composition) { composed = composition.text; }));
    connections.push_back(input.keyPressed.Add([this](const KeyEvent& event) { OnKey(event); }));
    connections.push_back(input.focusChanged.Add(
        [this](bool focused)
        {
            if (!focused)
                Finish(ScreenKeyboardStatus::LostFocus);
        }));
    input.BeginText({});
}

ScreenKeyboard::~ScreenKeyboard() { Finish(ScreenKeyboardStatus::Canceled); }

// While a character is being composed, the keys belong to the input method.
void ScreenKeyboard::OnKey(const KeyEvent& event)
{
    const std::string& key = event.key.path();
    if (!composed.empty())
        return;
    if (key == "keyboard/enter" || key == "keyboard/numpadEnter")
        Finish(ScreenKeyboardStatus::Done);
    else if (key == "keyboard/escape")
        Finish(ScreenKeyboardStatus::Canceled);
    else if (key == "keyboard/backspace" && !line.empty())
    {
        // In UTF-8 the bytes after a character's first have the form 10xxxxxx and must go with it.
        // For C3 A9 the loop drops A9 and the pop below drops C3.
        auto continues = [&] { return line.size() > 1 && (uint8_t(line.back()) & 0xC0) == 0x80; };
        while (continues())
            line.pop_back();
        line.pop_back();
    }
}

void ScreenKeyboard::Finish(ScreenKeyboardStatus status)
{
    // The first ending counts, so destroying a finished keyboard doesn't end text input a second
    // time.
    if (currentStatus != ScreenKeyboardStatus::Visible)
        return;
    currentStatus = status;
    connections.clear();
    input.EndText();
}

} // namespace engine
