/*
 * Gathers wheel, keys and two fingers into one measure, the wheel's delta, which Zoom turns into a
 * change of the view. Fingers report one by one to Pinch, which remembers which of them take part
 * and how far apart they last were. Only the change in that distance zooms.
 */
#include "client/interaction/ZoomInput.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/interaction/GameInputEventHandler.h"
#include "client/map/view/WorldViewer.h"
#include "engine/ui/Ui.h"

using engine::Touch;
using engine::TouchPhase;

void ZoomInput::OnCreate()
{
    ConnectCallbacks("player actions");
    Callback("adjust_zoom", Performed, &ZoomInput::adjust_zoom);
    Callback("zoom_in", Performed, &ZoomInput::zoom_in);
    Callback("zoom_out", Performed, &ZoomInput::zoom_out);
    Callback("raw_touch_0", Performed, &ZoomInput::raw_touch_0);
    Callback("raw_touch_1", Performed, &ZoomInput::raw_touch_1);
}

void ZoomInput::Zoom(float delta)
{
    constexpr float wholeRange = 1200; // ten notches
    constexpr float range = GlobalSettingsManager::cameraAspectToSizeScalerMaxValue -
                            GlobalSettingsManager::cameraAspectToSizeScalerMinValue;
    // Positive deltas shrink the view's size, hence the minus. One notch of 120 is a tenth of the
    // range, and the clamp keeps a single call within the whole of it.
    if (WorldViewer* viewer = WorldViewer::CurrentOrNone())
        viewer->ChangeZoom(-std::clamp(delta / wholeRange, -1.f, 1.f) * range);
}

void ZoomInput::adjust_zoom(const Context& context)
{
    if (!isPointerOverUI())
        Zoom(context.Value<engine::Vector2>().y);
}

void ZoomInput::zoom_in(const Context&) { Zoom(2 * engine::Input::notch); }
void ZoomInput::zoom_out(const Context&) { Zoom(-2 * engine::Input::notch); }

// --- By two fingers

void ZoomInput::raw_touch_0(const Context& context) { Pinch(0, context.Value<Touch>()); }
void ZoomInput::raw_touch_1(const Context& context) { Pinch(1, context.Value<Touch>()); }

float ZoomInput::GetCurrDualTouchDist() { return glm::distance(input().touch(0).position, input().touch(1).position); }

void ZoomInput::Pinch(size_t finger, const Touch& touch)
{
    // Decided once, when the finger comes down: one that lands on the interface takes no part,
    // even if it slides off later.
    if (touch.phase == TouchPhase::Began)
        pinchTouch[finger] = !engine::Ui::Current().ElementAt(touch.position);
    else if (!touch.down())
        pinchTouch[finger] = false;

    if (!isPinching())
        return;
    if (auto* hands = Get<GameInputEventHandler>(); hands && touch.phase == TouchPhase::Began)
        hands->BeginZoom();
    // Stored at the end in any phase, so the second finger's touch only sets the starting distance
    // and the first move doesn't jump. From 300 to 350 the delta is 100, a twelfth of the range.
    float distance = GetCurrDualTouchDist();
    if (touch.phase == TouchPhase::Moved)
        Zoom(2 * (distance - pinchDist));
    pinchDist = distance;
}
