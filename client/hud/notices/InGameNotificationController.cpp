/*
 * Shows queued notices one at a time on a banner that slides in and out. EnqueueMessage fills the
 * queue and starts the routine ShowMessages unless it is running; the routine plays the sound,
 * slides the banner in, waits for CanGo and slides it out. Slide only animates the number in
 * shown, and OnAfterFrame turns that into a place on the screen, anew in each frame in which the
 * banner is active.
 */
#include "client/hud/notices/InGameNotificationController.h"

#include "client/map/view/WorldViewer.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Element.h"

void InGameNotificationController::Describe(engine::Fields& fields)
{
    fields(NAMED(banner, contentText, closeButton, status, tabs, dial));
    fields.Optional(NAMED(compass));
}

void InGameNotificationController::OnCreate()
{
    sounds = object().GetInParents<engine::AudioSource>();
    Listen(GameSession::Current().notified, &InGameNotificationController::EnqueueMessage);
    Listen(closeButton->clicked, &InGameNotificationController::CloseClicked);
}

// Hiding the interface has ended the routine; what waits is shown afterwards.
void InGameNotificationController::OnEnable()
{
    // The routine may have been cut off in mid-show, leaving the banner active. The notice it was
    // showing had already left the queue and isn't repeated.
    banner->active(false);
    if (!queue.empty())
        showing = Start(ShowMessages());
}

void InGameNotificationController::EnqueueMessage(const NotificationEventData& message)
{
    queue.push_back(message);
    // One routine at a time: a running one finds the new message in its loop. While the component
    // is inactive the message just waits for OnEnable.
    if (!showing.running() && activeAndEnabled())
        showing = Start(ShowMessages());
}

// Moves the latest end to now, which lets CanGo pass even before the shortest time is over, though
// a playing sound is still awaited.
void InGameNotificationController::CloseClicked() { playMaxTime = clock().time(); }

engine::Routine InGameNotificationController::ShowMessages()
{
    while (!queue.empty())
    {
        NotificationEventData message = std::move(queue.front());
        queue.pop_front();
        PlaySound(message.Sound);
        // A message without text is a mere sound; the next one follows without a wait.
        if (message.Message.empty())
            continue;

        constexpr float forLong = 600;
        contentText->text(message.Message);
        // Just notices that would stay for ten minutes or more get a button to close them.
        closeButton->object().active(message.MinShowTime >= forLong);
        // Both times count from before the slide, so its 0.3 seconds are part of them.
        playMinTime = clock().time() + message.MinShowTime;
        playMaxTime = clock().time() + message.MaxShowTime;
        co_await Slide(0, 1);
        co_await engine::Until([this] { return CanGo(); });
        co_await Slide(1, 0);
    }
}

void InGameNotificationController::PlaySound(const std::string& name)
{
    if (!soundEnabled || name.empty() || !sounds)
        return;
    if (engine::SoundClip::Exists(name))
        sounds->PlaySound(name);
    else
        engine::Log::Error("Missing clip '{}' of a notice: content/sounds makes none", name);
}

bool InGameNotificationController::CanGo() const
{
    double now = clock().time();
    return (!sounds || !sounds->playing()) && (now >= playMaxTime || (now >= playMinTime && !queue.empty()));
}

engine::Routine InGameNotificationController::Slide(float from, float to)
{
    constexpr double seconds = 0.3;
    // Must come before the tween, since OnAfterFrame doesn't place an inactive banner.
    banner->active(true);
    auto id =
        tweens().Move<float>(*this, from, to, seconds, engine::Ease::QuadOut, [this](float part) { shown = part; });
    co_await engine::Until([id] { return !tweens().running(id); });
    banner->active(to > 0);
}

// In the middle of what the side panel leaves free, beside the status, the buttons and the compass. Where there is no
// room, it lies below the status, or on lying screens, where that would be on one's own head, over it.
void InGameNotificationController::OnAfterFrame()
{
    if (!banner->active())
        return;
    auto& element = *banner->Get<engine::Element>();
    auto* viewer = WorldViewer::CurrentOrNone();
    constexpr float widest = 540, gap = 8;
    const float narrowest = engine::Screen::low() ? 280 : 400;
    const float covered = viewer ? 2 * viewer->wdTrackHrzExtraOffsetRelativePercent : 0;
    const float screen = element.outer()->size().x;
    const float free = screen * (1 - covered);
    const bool isOpen = covered > 0; // the panel, which then has the buttons and hides the compass
    // An open panel shrinks the free width but takes the buttons along. On a screen 1000 wide with
    // a quarter covered and a status 200 wide, free and beside are 750, and 550 are left for the
    // banner.
    const float beside = isOpen ? free : free - (compass && compass->active() ? dial : tabs);
    const bool fitsBeside = beside - status.x >= narrowest, isBelow = !fitsBeside && engine::Screen::upright();
    const float right = isBelow && !isOpen ? free - tabs : beside;
    const float left = fitsBeside ? status.x : 0, down = isBelow ? status.y : 0;
    const float width = std::min(widest, right - left - 2 * gap);
    // The width leaves both gaps, so the lower bound doesn't exceed the upper one, as std::clamp
    // requires. In the example above the width is 534, and the middle is pushed from 375 to 475.
    const float middle = std::clamp(free / 2, left + gap + width / 2, right - gap - width / 2);
    element.width(width);
    element.pivot({0.5f, shown});
    element.offset({middle - screen / 2, -down * shown});
}
