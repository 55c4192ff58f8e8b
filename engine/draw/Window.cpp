/*
 * Opens the one window with its OpenGL ES context, shows finished frames and takes both down
 * again. Open sets up SDL, the window and the context in that order, and the destructor undoes
 * them in reverse, also after an opening that failed halfway. Present swaps the buffers, ends the
 * frame for Graphics and measures the screen anew. A window on a display is paced by its refresh,
 * an offscreen one by fences.
 */
#include "engine/draw/Window.h"

#include "engine/base/Log.h"
#include "engine/draw/Gl.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Screen.h"

#include <SDL.h>
#include <dlfcn.h>
#include <link.h>

namespace engine
{

namespace
{
// Graphics drivers keep memory until the process ends. Unloaded with their window they would lose it, and
// the check for leaks would report it as ours.
void KeepDriverLoaded()
{
    dl_iterate_phdr(
        [](dl_phdr_info* library, size_t, void*)
        {
            // RTLD_NOLOAD finds only what is loaded already, and RTLD_NODELETE then keeps it for
            // the life of the process.
            dlopen(library->dlpi_name, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
            return 0;
        },
        nullptr);
}
} // namespace

struct Window::Handles
{
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool unpaced = false;       // no display sets the beat
    GLsync lastFrame = nullptr; // reached once the frame before is drawn
};

std::unique_ptr<Window> Window::Open(const WindowSettings& settings, std::string& error)
{
    assert(!Graphics::context() && "There is a window already");
    // The hint counts only if it is set before the video system starts.
    if (settings.kind == WindowKind::Offscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    bool opened = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // SDL may settle for the offscreen driver by itself, for example when the environment names
    // it.
    if (opened && settings.kind == WindowKind::Visible && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
    {
        opened = false; // nobody would see it
        SDL_SetError("no window system");
        // Balances the start above, as there is no Window yet whose destructor would do it.
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    if (!opened)
    {
        error = fmt::format(
            "There is no display to open a window on ({}). Run with --offscreen to do without.", SDL_GetError());
        return nullptr;
    }

    // SDL reads these attributes when it creates the window and the context, so they come first.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    // From here on a return without success runs the destructor, which copes with a missing window
    // or context.
    std::unique_ptr<Window> window(new Window);
    window->handles = std::make_unique<Handles>();
    Handles& handles = *window->handles;
    handles.window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
        settings.width, settings.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (handles.window)
        handles.context = SDL_GL_CreateContext(handles.window);
    // Also catches a failed window, since the context then stays null.
    if (!handles.context)
    {
        error = fmt::format(
            "No OpenGL ES 3 on this machine ({}). Install a driver, for example libgl1-mesa-dri.", SDL_GetError());
        return nullptr;
    }

    handles.unpaced = settings.kind == WindowKind::Offscreen;
    SDL_GL_SetSwapInterval(handles.unpaced ? 0 : 1);
    KeepDriverLoaded();
    // Numbers start at 1 because 0 stands for no context. A second window gets 2, so its context
    // is never mistaken for the first.
    static int contexts = 0;
    Graphics::ContextChanged(++contexts);
    window->MeasureScreen();
    window->Clear();
    return window;
}

Window::~Window()
{
    if (handles->context)
    {
        // Needs the context, like all up to its deletion. A null fence, as in a paced window, is
        // ignored.
        glDeleteSync(handles->lastFrame);
        Graphics::Close();
        // Counted after Graphics::Close, so that only what others still hold is reported.
        if (int left = Graphics::liveObjects())
            Log::Warning("{} objects of the graphics card outlive the window", left);
        Graphics::ContextChanged(0);
        SDL_GL_DeleteContext(handles->context);
    }
    if (handles->window)
        SDL_DestroyWindow(handles->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

int Window::width() const
{
    int width;
    SDL_GL_GetDrawableSize(handles->window, &width, nullptr);
    return width;
}

int Window::height() const
{
    int height;
    SDL_GL_GetDrawableSize(handles->window, nullptr, &height);
    return height;
}

void Window::Resize(int width, int height) { SDL_SetWindowSize(handles->window, width, height); }

void Window::Clear(Color color)
{
    DrawInto screen(width(), height());
    screen.Clear(color);
}

void Window::Present()
{
    SDL_GL_SwapWindow(handles->window);
    if (handles->unpaced)
        AwaitFrameBefore();
    Graphics::EndFrame();
    MeasureScreen(); // the player may have resized it, or moved it to another display
}

// Otherwise frames would queue in a slow driver without limit.
void Window::AwaitFrameBefore()
{
    GLsync thisFrame = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    // The wait below does not flush by itself, so an unsent fence might never be reached.
    glFlush();
    // Waits for the frame before, not this one, so the processor may run one frame ahead. The
    // first Present finds no fence and only leaves its own.
    if (GLsync before = std::exchange(handles->lastFrame, thisFrame))
    {
        constexpr GLuint64 longest = 10'000'000'000; // nanoseconds
        // After ten seconds it gives up and goes on; the result is not looked at.
        glClientWaitSync(before, 0, longest);
        glDeleteSync(before);
    }
}

void Window::MeasureScreen()
{
    int points;
    SDL_GetWindowSize(handles->window, &points, nullptr);
    Screen::size({width(), height()});
    // 2560 pixels across 1280 points give a density of 2. The lower limit of 1 avoids a division
    // by zero.
    Screen::density(float(width()) / float(std::max(1, points)));
}

// Call it before Present: after a swap the contents of the back buffer are undefined.
Picture Window::Capture() const
{
    DrawInto screen(width(), height());
    return screen.ReadPicture({0, 0, width(), height()});
}

} // namespace engine
