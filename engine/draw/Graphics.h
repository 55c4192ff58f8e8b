#pragma once

#include "engine/base/Math.h"

namespace engine
{

class Texture;

enum class Blend
{
    None,
    Over, // colours come multiplied with their alpha
    Add,
};
enum class DepthTest
{
    Always,
    LessOrEqual
};
enum class DepthWrite
{
    Off,
    On
};
enum class ColorWrite
{
    On,
    Off
};
enum class StencilTest
{
    Off,
    Equal,
    NotEqual,
    Count, // raises or lowers the value, drawing nothing
    Once   // each pixel takes only the first one drawn so; apart from the value
};

// How the pixels of a draw call meet those that are there.
struct DrawState
{
    Blend blend = Blend::Over;
    DepthTest depthTest = DepthTest::Always;
    DepthWrite depthWrite = DepthWrite::Off;
    ColorWrite colorWrite = ColorWrite::On;
    StencilTest stencil = StencilTest::Off;
    int stencilValue = 0; // what is compared with, or +1 / -1 for Count

    bool operator==(const DrawState&) const = default;
};

// What the graphics card is asked to do, counted. Tests read it to notice waste.
class Graphics
{
public:
    static int drawCalls(); // since the last ResetCounters
    static int64_t trianglesDrawn();
    static void ResetCounters();
    static int drawCallsLastFrame(); // until the window was last presented
    static int liveObjects();        // textures, buffers, programs and so on that exist now
    static std::string cardName();   // what draws; empty without a window

    // For this folder: every change of state goes through here, so that none is made twice.
    static void Apply(const DrawState& state);
    static void Bind(int unit, const Texture& texture);
    static void Forget(unsigned texture); // the driver may give its number to another
    static void Counted(int64_t triangles);
    static void ContextChanged(int context); // 0: none
    static int context();
    static void AtClose(std::function<void()> call); // runs before the window goes, the last one first
    static void Close();
    static void EndFrame();
};

// The one T that everything drawn in this window shares: made when it is first asked for, gone with the window.
template <typename T>
T& OnePerWindow()
{
    static std::unique_ptr<T> instance;
    if (!instance)
    {
        instance = std::make_unique<T>();
        Graphics::AtClose([] { instance.reset(); });
    }
    return *instance;
}

} // namespace engine
