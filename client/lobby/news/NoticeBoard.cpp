/*
 * Builds a tab for each notice that suits the orientation and shows the page of the one that is
 * switched on. Switching on a tab leads to Open, which keeps the notice in shown; a picture that
 * arrives later and a click on it both go by that copy.
 */
#include "client/lobby/news/NoticeBoard.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/china/SDKManager.h"
#include "client/kit/dialogs/Outside.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/AspectRatio.h"
#include "engine/ui/Button.h"
#include "engine/ui/ToggleGroup.h"

using Type = NoticeData::ENoticeType;

void NoticeBoard::Describe(engine::Fields& fields)
{
    fields(NAMED(isUpright, tabs, tabTemplate, page, title, content, picture));
}

void NoticeBoard::OnCreate() { Listen(picture->Get<engine::Button>()->clicked, &NoticeBoard::OnPictureClicked); }

bool NoticeBoard::Show(const std::vector<NoticeData>& notices)
{
    engine::DestroyChildren(*tabs);
    // Emptied before the tabs are added, since the first of them opens its page at once and so
    // fills it. If no notice gets a tab, the id stays empty and the result is false.
    shown = {};
    for (const NoticeData& notice : notices)
        if (!isUpright || notice.type != Type::OnlyImage)
            AddTab(notice);
    return !shown._id.empty();
}

void NoticeBoard::AddTab(const NoticeData& notice)
{
    auto& tab = engine::Copy(*tabTemplate, tabs.get());
    tab.name = notice._id;
    tab.GetInChildren<engine::Text>()->text(notice.sidebar);
    auto& toggle = *tab.Get<engine::Toggle>();
    toggle.group(tabs->Get<engine::ToggleGroup>());
    // The tab outlives the call, so it holds its own copy of the notice. Listening has to start
    // before the first tab is switched on below, or its page wouldn't open.
    Listen(toggle.switchedOn, [this, notice] { Open(notice); });
    if (tabs->Get<engine::ToggleGroup>()->toggles().size() == 1)
        toggle.isOn(true);
}

// --- The page

// Announcements are set by their own line ends, not between words.
static std::string WithoutBreaks(std::string text)
{
    constexpr const char* noBreakSpace = "\u00a0";
    // The no-break space is two bytes in UTF-8, neither of them a plain space, so the search can
    // go on from the same place without finding it again: "a b" grows from three bytes to four.
    for (size_t blank = 0; (blank = text.find(' ', blank)) != text.npos;)
        text.replace(blank, 1, noBreakSpace);
    return text;
}

void NoticeBoard::Open(const NoticeData& notice)
{
    shown = notice;
    title->text(notice.title);
    content->text(notice.type == Type::OnlyImage ? "" : WithoutBreaks(notice.content));
    // Hidden until its own picture arrives, or that of the previous notice would stand under the
    // new title.
    picture->object().active(false);
    ShowPicture(isUpright ? notice.ver_url : notice.hor_url);
    page->position({0, 1});
}

void NoticeBoard::ShowPicture(const std::string& address)
{
    if (address.empty())
        return;
    // The board may be gone when the picture arrives, so the callback holds a Ref that it can test
    // instead of a bare pointer.
    ChinaSpecificAnnouncementManager::Current().GetImageFromUrl(
        address,
        [self = engine::Ref(this), address](const engine::Sprite& sprite)
        {
            // Somebody may read another one by now.
            if (!self || address != (self->isUpright ? self->shown.ver_url : self->shown.hor_url))
                return;
            self->picture->sprite(sprite);
            // Width by height, 800 x 400 giving 2, so that the picture keeps its proportions.
            self->picture->Get<engine::AspectRatio>()->ratio = sprite.pixels().x / sprite.pixels().y;
            self->picture->object().active(true);
        },
        true);
}

void NoticeBoard::OnPictureClicked()
{
    // The link depends on the channel this client belongs to; without an entry for it, or with an
    // empty link, a click does nothing.
    auto here = std::ranges::find(shown.channels, SDKManager::Current().channel(), &ChannelData::channel);
    if (here == shown.channels.end() || here->link.empty())
        return;
    const std::string& link = here->link;
    // This covers https too. An address that begins with www gets its scheme first, and anything
    // else is handed to the SDK to perform.
    if (link.starts_with("http"))
        Outside::OpenPage(link);
    else if (link.starts_with("www"))
        Outside::OpenPage("https://" + link);
    else
        SDKManager::Current().PerformLink(link);
}
