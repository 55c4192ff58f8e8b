/*
 * Polls the notice service and holds the player up with a dialog when there is maintenance. Both
 * routines wait in ShowNotice until the dialog is gone, and only then give their answer or sign
 * the player out. A failed poll bars the way before signing in, but changes nothing in the lobby.
 */
#include "client/china/CheckMaintenanceExtension.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/head/AuthenticationManager.h"
#include "client/kit/dialogs/NativeDialogs.h"

using Notices = ChinaSpecificAnnouncementManager;
using PopUpRef = engine::Ref<PopUpController>;

// Until the player has read it.
static engine::Routine ShowNotice(PopUpRef popUp, MaintenanceData notice, bool block)
{
    popUp->Show("<b><size=40>维护公告</size></b>\n" + notice.content, "好的", "", {}, block);
    // The window is remembered right after Show, so the wait ends when it closes and also when
    // another one takes its place.
    co_await engine::Until([popUp, window = popUp->window()] { return popUp->window() != window; });
}

engine::RoutineOf<bool> CheckMaintenanceExtension::CheckMaintenance(engine::Ref<engine::Text> infoText, PopUpRef popUp)
{
    infoText->text("正在获取维护信息...");
    auto maintenance = co_await Notices::Current().PollMaintenance();
    if (!maintenance.fetched)
        NativeDialogs::Toast("获取维护信息失败，请重试");
    // Without a notice the result is whether the poll worked: true lets the player go on, false
    // keeps him here to try again.
    if (!maintenance.fetched || !maintenance.notice)
        co_return maintenance.fetched;
    infoText->text("服务器正在维护中，请稍后再试");
    co_await ShowNotice(popUp, *maintenance.notice, false);
    co_return false;
}

engine::Routine CheckMaintenanceExtension::CheckMaintenance(PopUpRef popUp)
{
    auto maintenance = co_await Notices::Current().PollMaintenance();
    if (!maintenance.notice)
        co_return;
    // Lets a dialog that is already open finish first, or the notice would push it aside.
    co_await engine::Until([popUp] { return !popUp->isShowing(); });
    co_await ShowNotice(popUp, *maintenance.notice, true);
    AuthenticationManager::Current().Logout();
}
