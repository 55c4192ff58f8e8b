/*
 * Scrolls queued messages through a view, one at a time. DisplayMessage queues a text and wakes
 * the object; OnFrame starts the next one when none is running, and switches the object off when
 * none is left.
 */
#include "client/wings/status/BroadcastUIControl.h"

void BroadcastUIControl::Describe(engine::Fields& fields)
{
    fields(NAMED(scrollView, text, speed));
    fields.Operation("DisplayMessage", &BroadcastUIControl::DisplayMessage);
}

void BroadcastUIControl::DisplayMessage(const std::string& message)
{
    static const std::string filler(77, ' '); // a text comes from the edge and leaves over it
    queued.push_back(filler + message + filler);
    object().active(true);
}

void BroadcastUIControl::OnFrame()
{
    if (!queued.empty() && !isDisplaying)
    {
        text->text(std::move(queued.front()));
        queued.pop_front();
        isDisplaying = true;
        scrollView->position({0, 0});
    }
    if (!isDisplaying)
        return object().active(false);
    // At the default speed of 0.05 a text needs 1 / 0.05 = 20 seconds.
    float position = scrollView->position().x + speed * clock().delta();
    isDisplaying = position <= 1;
    scrollView->position({position, 0});
}

// A text that is cut short is dropped, but those still queued wait for the next activation.
void BroadcastUIControl::OnDisable()
{
    text->text("");
    isDisplaying = false;
}
