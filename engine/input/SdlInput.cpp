/*
 * Turns SDL's events into calls on an Input, and carries the Input's wish for text, the clipboard
 * and outside pages back to SDL and the desktop. Poll drains the queue through Handle, which
 * converts places to pixels from the lower left corner and finds pad controls by their path. Open
 * pads and the last stick values are kept between events, since an event tells of one pad and one
 * axis at a time. Web and mail addresses go to xdg-open once their scheme has been checked.
 */
#include "engine/input/SdlInput.h"

#include "engine/base/Log.h"

#include <SDL.h>

#include <future>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace engine
{

// The window system counts points from the upper left corner.
struct WindowPlace
{
    Vector2 pointsToPixels{1, 1};
    Vector2 size{1, 1}; // in pixels

    explicit WindowPlace(SDL_Window* window)
    {
        // An event may name a window that is gone. The scale then stays at 1, so OnTextWanted can
        // still divide by it.
        if (!window)
            return;
        int width, height, pixelWidth, pixelHeight;
        SDL_GetWindowSize(window, &width, &height);
        SDL_GetWindowSizeInPixels(window, &pixelWidth, &pixelHeight);
        size = {pixelWidth, pixelHeight};
        // A window 800 points and 1600 pixels wide gives 2. The max keeps a width or height of 0
        // from being a divisor.
        pointsToPixels = size / Vector2(std::max(width, 1), std::max(height, 1));
    }
    explicit WindowPlace(uint32_t id) : WindowPlace(SDL_GetWindowFromID(id)) {}

    // Mirrors y within the rows of pixels: with 600 rows and a scale of 1, y 0 becomes 599 and y
    // 599 becomes 0.
    Vector2 Position(float x, float y) const { return {x * pointsToPixels.x, size.y - 1 - y * pointsToPixels.y}; }
};

SdlInput::SdlInput(Input& input) : input(input)
{
    // Fingers report themselves; we want no mouse that follows them.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    // Without game pads the rest still works, so this is no more than a warning.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        Log::Warning("No game pads: {}", SDL_GetError());
    // SDL may begin with text input switched on; here it stays off until the Input wants text.
    SDL_StopTextInput();
    textWanted = input.textWantedChanged.Add([this] { OnTextWanted(); });
    input.touchscreenPresent = SDL_GetNumTouchDevices() > 0;
    // The event for the layout tells of changes, so the first names are fetched here.
    OnKeyboardLayout();
}

SdlInput::~SdlInput()
{
    // The pads must be closed while their subsystem still runs.
    for (auto& [id, pad] : pads)
        SDL_GameControllerClose(static_cast<SDL_GameController*>(pad));
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void SdlInput::Poll()
{
    SDL_Event event;
    while (SDL_PollEvent(&event))
        Handle(event);
}

void SdlInput::Handle(const SDL_Event& event)
{
    switch (event.type)
    {
        case SDL_QUIT: quitRequested(); break;
        case SDL_KEYMAPCHANGED: OnKeyboardLayout(); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: input.Key(event.key.keysym.scancode, event.type == SDL_KEYDOWN, event.key.repeat != 0); break;

        case SDL_MOUSEMOTION:
        {
            WindowPlace window(event.motion.windowID);
            // SDL counts y downwards, so the sign is turned here; the scale to pixels follows in
            // the call.
            Vector2 delta(event.motion.xrel, -event.motion.yrel);
            input.MouseMoved(window.Position(event.motion.x, event.motion.y), delta * window.pointsToPixels);
            break;
        }
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        {
            // Buttons that are not in this map are ignored.
            static const std::map<int, PointerButton> buttons = {{SDL_BUTTON_LEFT, PointerButton::Left},
                {SDL_BUTTON_RIGHT, PointerButton::Right}, {SDL_BUTTON_MIDDLE, PointerButton::Middle}};
            if (auto button = buttons.find(event.button.button); button != buttons.end())
            {
                Vector2 position = WindowPlace(event.button.windowID).Position(event.button.x, event.button.y);
                // A click can come at a place that no motion led to. The pointer is put there
                // first, so that the press counts at its own position; the delta of 0 keeps this
                // from looking like a movement of the mouse.
                if (position != input.mousePosition())
                    input.MouseMoved(position, Vector2(0));
                input.MouseButton(button->second, event.type == SDL_MOUSEBUTTONDOWN);
            }
            break;
        }
        case SDL_MOUSEWHEEL: input.Scrolled({event.wheel.preciseX, event.wheel.preciseY}); break;

        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
        {
            WindowPlace window(event.tfinger.windowID);
            // Fingers come as shares of the window from 0 to 1, so the size in pixels is all it
            // takes: y 0.25 in a window of 800 rows gives 600.
            Vector2 position(event.tfinger.x * window.size.x, (1 - event.tfinger.y) * window.size.y);
            TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                               : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                            : TouchPhase::Moved;
            input.TouchChanged(event.tfinger.fingerId, phase, position);
            break;
        }

        case SDL_TEXTINPUT: input.Typed(event.text.text); break;
        case SDL_TEXTEDITING: input.Composed({event.edit.text, event.edit.start, event.edit.length}); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
                input.FocusChanged(true);
            else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                input.FocusChanged(false);
            break;

        case SDL_CONTROLLERDEVICEADDED:
            // This event carries a device index, while removal carries the instance number. The
            // pads are therefore kept by instance number, or they would not be found again.
            if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which))
                pads[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad))] = pad;
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            if (auto pad = pads.find(event.cdevice.which); pad != pads.end())
            {
                SDL_GameControllerClose(static_cast<SDL_GameController*>(pad->second));
                pads.erase(pad);
            }
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
        {
            // The order is that of SDL's button numbers, which serve as the index. Buttons with
            // higher numbers fail the check of the size and are ignored.
            static constexpr std::array names = {"south", "east", "west", "north", "back", "guide", "start",
                "leftStickPress", "rightStickPress", "leftShoulder", "rightShoulder", "up", "down", "left", "right"};
            if (event.cbutton.button < names.size())
                input.Move(*input.FindControl(fmt::format("pad/{}", names[event.cbutton.button])),
                    event.cbutton.state ? 1.0f : 0.0f);
            break;
        }
        // The axis runs from -32768 to 32767, so the far negative end comes out a little below -1.
        case SDL_CONTROLLERAXISMOTION: OnPadMoved(event.caxis.axis, float(event.caxis.value) / 32767); break;
    }
}

void SdlInput::OnPadMoved(int axis, float value)
{
    if (axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT || axis == SDL_CONTROLLER_AXIS_TRIGGERRIGHT)
    {
        bool left = axis == SDL_CONTROLLER_AXIS_TRIGGERLEFT;
        input.Move(*input.FindControl(left ? "pad/leftTrigger" : "pad/rightTrigger"), value);
        return;
    }
    // Worn sticks do not come back to the middle.
    static constexpr float deadZone = 0.2f;
    bool right = axis == SDL_CONTROLLER_AXIS_RIGHTX || axis == SDL_CONTROLLER_AXIS_RIGHTY;
    bool vertical = axis == SDL_CONTROLLER_AXIS_LEFTY || axis == SDL_CONTROLLER_AXIS_RIGHTY;
    // An event brings one axis, so the other is the one stored last, and y is turned to point up.
    // The stored stick stays raw, because the dead zone is judged by the length of both axes: 0.15
    // and 0.15 make 0.21 and count, 0.1 and 0.1 make 0.14 and give the middle.
    Vector2& stick = sticks[right];
    (vertical ? stick.y : stick.x) = vertical ? -value : value;
    input.Move(*input.FindControl(right ? "pad/rightStick" : "pad/leftStick"),
        glm::length(stick) < deadZone ? Vector2(0) : stick);
}

// Bindings are places on the keyboard; what is printed there depends on the country.
void SdlInput::OnKeyboardLayout()
{
    // Places without a control are passed over, and a key without a printed name in this layout
    // keeps the name it had.
    for (int place = 0; place < SDL_NUM_SCANCODES; place++)
        if (InputControl* key = input.key(place))
            if (const char* name = SDL_GetKeyName(SDL_GetKeyFromScancode(SDL_Scancode(place))); *name)
                key->displayName(name);
}

void SdlInput::OnTextWanted()
{
    if (!input.textWanted())
        return SDL_StopTextInput();
    WindowPlace window(SDL_GetKeyboardFocus());
    Rectangle place = input.textPlace();
    // Goes back from pixels above the lower edge to points below the upper one, so the top of the
    // place, max.y, gives y. With 1200 rows, a scale of 2 and max.y at 200, y is 500.
    SDL_Rect rectangle{int(place.min.x / window.pointsToPixels.x),
        int((window.size.y - place.max.y) / window.pointsToPixels.y), int(place.width() / window.pointsToPixels.x),
        int(place.height() / window.pointsToPixels.y)};
    SDL_SetTextInputRect(&rectangle);
    SDL_StartTextInput();
}

std::string SdlInput::clipboard()
{
    // SDL allocates this text, so it has to be released with SDL_free.
    std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void SdlInput::clipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

// Whatever the player's desktop has for it. Where it has nothing, the opener fails at once; else it may run for as long
// as the browser. SDL's own way never tells.
static bool RunOpener(const std::string& address)
{
    // This is also the longest that the caller is held up.
    constexpr std::chrono::milliseconds longestFailure(500);
    std::string name = "xdg-open", argument = address;
    // The arguments must be writable, hence the copies. The address is one argument by itself; no
    // shell splits or expands it.
    char* const arguments[] = {name.data(), argument.data(), nullptr};
    pid_t opener = 0;
    if (posix_spawnp(&opener, name.c_str(), nullptr, nullptr, arguments, environ) != 0)
        return false;
    // Somebody has to wait for the child, or it stays behind as a zombie. The thread does so even
    // after we have stopped looking; the future of a packaged_task, unlike that of std::async,
    // does not block when it is destroyed.
    std::packaged_task<int()> wait(
        [opener]
        {
            int status = 0;
            waitpid(opener, &status, 0);
            return status;
        });
    std::future<int> status = wait.get_future();
    std::thread(std::move(wait)).detach();
    // Still running after the wait counts as success. Otherwise the raw status is 0 just when the
    // opener exited normally with code 0.
    return status.wait_for(longestFailure) != std::future_status::ready || status.get() == 0;
}

static bool OpenOutside(const std::string& address, bool allowed)
{
    if (allowed && RunOpener(address))
        return true;
    Log::Warning("The page '{}' can't be opened: {}", address, allowed ? "nothing here opens it" : "it is none");
    return false;
}

bool SdlInput::OpenPage(const std::string& address)
{
    return OpenOutside(address, address.starts_with("https://") || address.starts_with("http://"));
}

bool SdlInput::WriteMail(const std::string& address) { return OpenOutside(address, address.starts_with("mailto:")); }

} // namespace engine
