/*
 * Keeps the notices that are published for the running channel and shows them on whichever of two
 * boards fits the screen. When the screen turns, the kept ones are laid out again without new
 * data.
 */
#include "client/lobby/news/NoticeUIControl.h"

#include "client/china/SDKManager.h"
#include "engine/draw/Screen.h"

void NoticeUIControl::Describe(engine::Fields& fields) { fields(NAMED(lying, upright)); }

static bool IsShown(const NoticeData& notice)
{
    constexpr int published = 1;
    return notice.status == published &&
           std::ranges::count(notice.channels, SDKManager::Current().channel(), &ChannelData::channel) > 0;
}

bool NoticeUIControl::Show(const std::vector<NoticeData>& data)
{
    notices.clear();
    std::ranges::copy_if(data, std::back_inserter(notices), IsShown);
    object().active(!notices.empty());
    ShowLayout();
    return object().active();
}

void NoticeUIControl::OnCreate() { Listen(engine::Screen::changed, &NoticeUIControl::ShowLayout); }

void NoticeUIControl::ShowLayout()
{
    const bool isUpright = engine::Screen::upright();
    lying->object().active(!isUpright);
    upright->object().active(isUpright);
    // A board that returns false closes the whole window, so Show reads its result from the active
    // flag after this.
    if (!(isUpright ? upright : lying)->Show(notices))
        object().active(false);
}
