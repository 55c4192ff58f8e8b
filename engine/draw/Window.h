#pragma once

#include "engine/draw/Picture.h"

namespace engine
{

enum class WindowKind
{
    Visible,
    Offscreen
};

struct WindowSettings
{
    std::string title = "Island";
    int width = 1280, height = 720; // in points: what a screen counts as a pixel may be finer
    WindowKind kind = WindowKind::Visible;
};

// The window and its drawing context; one at a time, and everything drawn with must go before it.
class Window
{
public:
    // None when there is no display or no graphics driver; `error` then says why and what to do.
    static std::unique_ptr<Window> Open(const WindowSettings& settings, std::string& error);
    ~Window();
    Window(const Window&) = delete;

    int width() const; // in pixels
    int height() const;
    void Resize(int width, int height); // in points

    void Clear(Color color = Color::black);
    void Present();          // shows what was drawn
    Picture Capture() const; // what was drawn since the last Present

private:
    Window() = default;
    void AwaitFrameBefore();
    void MeasureScreen();

    struct Handles;
    std::unique_ptr<Handles> handles;
};

} // namespace engine
