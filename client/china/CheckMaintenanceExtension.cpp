#include "client/china/CheckMaintenanceExtension.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/china/NativeDialogs.h"
#include "client/core/tools/Utilities.h"
#include "client/head/AuthenticationManager.h"

using Notices = ChinaSpecificAnnouncementManager;
using PopUpRef = engine::Ref<PopUpController>;

static void ShowNotice(PopUpController& popUp, const MaintenanceData& notice, bool block, std::function<void()> closed)
{
    popUp.Show(
        "<b><size=40>维护公告</size></b>\n" + notice.content, "好的", "", [closed](auto, auto&) { closed(); }, block);
}

void CheckMaintenanceExtension::CheckMaintenance(
    engine::Text& infoText, PopUpController& popUp, std::function<void(bool ok)> callback)
{
    infoText.text("正在获取维护信息...");
    Notices::Current().PollMaintenance(
        [info = engine::Ref(&infoText), popUp = PopUpRef(&popUp), callback](bool fetched, const auto& notice)
        {
            if (!popUp || !info)
                return;
            if (!fetched)
            {
                NativeDialogs::Toast("获取维护信息失败，请重试");
                return callback(false);
            }
            if (!notice)
                return callback(true);
            info->text("服务器正在维护中，请稍后再试");
            ShowNotice(*popUp, *notice, false, [callback] { callback(false); });
        });
}

void CheckMaintenanceExtension::CheckMaintenance(PopUpController& popUp, std::function<void()> done)
{
    Notices::Current().PollMaintenance(
        [popUp = PopUpRef(&popUp), done](bool fetched, const std::optional<MaintenanceData>& notice)
        {
            if (!popUp)
                return;
            if (!fetched || !notice)
                return done();
            auto show = [popUp, done, notice = *notice]
            {
                if (!popUp)
                    return;
                ShowNotice(*popUp, notice, true,
                    [done]
                    {
                        AuthenticationManager::Current().Logout();
                        done();
                    });
            };
            Utilities::Wait::Until([popUp] { return !popUp || !popUp->isShowing(); }, show);
        });
}
