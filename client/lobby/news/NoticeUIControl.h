#pragma once

#include "client/lobby/news/NoticeBoard.h"

// The announcements of the publisher: template "lobby/Notices". It has one layout for lying and one for upright
// screens.
class NoticeUIControl : public engine::Component
{
public:
    // Those that are meant for this publisher's players; false, and it stays closed, when there are none.
    bool Show(const std::vector<NoticeData>& data);

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void ShowLayout();

    engine::Ref<NoticeBoard> lying, upright;
    std::vector<NoticeData> notices;
};
