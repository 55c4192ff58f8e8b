#pragma once

#include "client/china/NoticeRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// The announcements on a lying or on an upright screen: a tab for each, and the page of the chosen one.
class NoticeBoard : public engine::Component
{
public:
    bool Show(const std::vector<NoticeData>& notices); // the first one is chosen; false when it has room for none

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void AddTab(const NoticeData& notice);
    void Open(const NoticeData& notice);
    void ShowPicture(const std::string& address);
    void OnPictureClicked();

    bool isUpright = false; // such a one has no room for announcements that are but a picture
    engine::Ref<engine::SceneObject> tabs, tabTemplate;
    engine::Ref<engine::ScrollView> page;
    engine::Ref<engine::Text> title, content;
    engine::Ref<engine::Image> picture;

    NoticeData shown;
};
