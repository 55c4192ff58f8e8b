/*
 * Runs the side panel: which page is active, whether the panel is open, and how far it has slid
 * in. Requests go through Show, which picks the page with SetActive and then calls Open; Open
 * arranges the buttons, fits the panel to the screen and slides it. Close goes the other way. The
 * slide is driven by one number, shown, from 0 (out) to 1 (in), which Slide turns into the offsets
 * of the panel and of the world. A tutorial lesson changes the layout, so lesson has to be set
 * before the panel is opened for it.
 */
#include "client/panels/SlideoutViewController.h"

#include "client/contracts/SelectionTarget.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/hud/PCUIController.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/IContextMenu.h"
#include "client/map/view/WorldViewer.h"
#include "client/services/GameSession.h"
#include "client/session/services/TutorialService.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"

void SlideoutViewController::Describe(engine::Fields& fields)
{
    fields("tab", tabs);
    fields(NAMED(panel));
    fields("width", initContentWidth);
    fields(NAMED(content, closeButton, column, row, secondColumn, technology, hintBook, chat, missionAdded,
        gameMasterPanel, renderSettingsPanel));
}

void SlideoutViewController::OnCreate()
{
    OneInScene::OnCreate();
    // The view is captured by value, because the loop's reference is gone when the click comes.
    for (const TabPanel& tab : tabs)
        Listen(tab.button->clicked, [this, view = tab.view] { Show(view); });
    Listen(closeButton->clicked, [this] { Hide(); });
    Listen(technology->clicked, [] { GameUi<ITechnologyGraph>()->Show(); });
    // A new size changes the width and the columns. Open with AtOnce does the full layout even
    // when the panel is open already; while closed, the buttons are all that has to move.
    Listen(Get<engine::Element>()->sizeChanged, [this] { open ? Open(Motion::AtOnce) : ArrangeButtons(); });
    if (auto* missions = Game::ServiceLocator::Get<Game::Services::IMissionService>())
        Listen(missions->onActiveMissionsAdded, &SlideoutViewController::HandleMissionAdded);
    if (auto* tutorial = Game::ServiceLocator::Get<Game::Services::ITutorialService>())
        Listen(tutorial->onIntroStateChanged, &SlideoutViewController::OnTutorialIntroStateChanged);
}

void SlideoutViewController::OnStart()
{
    // Needs at least one tab. The first page is chosen while the panel stays closed, and
    // SlideTo(0) then switches the content off.
    SetActive(tabs.front().view);
    SlideTo(0, Motion::AtOnce);
    // The flags are read here once; changing them later neither makes nor removes a tool in this
    // scene.
    if (forGameMasters)
        gameMaster = MakeTool(*gameMasterPanel);
    if (forDevelopers)
        renderSettings = MakeTool(*renderSettingsPanel);
    if (auto* viewer = WorldViewer::CurrentOrNone())
    {
        if (!engine::Screen::upright() && !engine::Screen::low()) // else it would hide the world
            Show(View::Mission);
        // This has to come after Show, which clears the connection in leaving.
        if (open && !GameSession::Current().tutorialMode)
            LeaveWithFirstSteps(*viewer);
    }

    if (!GameSession::Current().tutorialMode)
        return;
    // The rest is for the tutorial alone. FindTab throws if the template lacks one of these tabs.
    for (View view : {View::Blessings, View::Traits, View::Chats})
        FindTab(view).button->interactable(false);
    auto& orientation = GlobalSettingsManager::Current().orientationMode;
    // Kept before it is overwritten, so that OnDestroy can put it back.
    orientationBefore = orientation();
    orientation(GlobalSettingsManager::Landscape);
}

void SlideoutViewController::OnDestroy()
{
    // Empty outside the tutorial, and then the player's setting is not touched.
    if (orientationBefore)
        GlobalSettingsManager::Current().orientationMode(*orientationBefore);
}

engine::SceneObject* SlideoutViewController::MakeTool(const engine::SceneObject& tool) const
{
    engine::SceneObject& made = engine::Copy(tool, object().parent());
    made.siblingIndex(object().siblingIndex()); // this panel covers it
    return &made;
}

// What has opened by itself makes room when the player sets off. The first tile is the one where the life begins.
void SlideoutViewController::LeaveWithFirstSteps(WorldViewer& viewer)
{
    leaving = viewer.targetTileChangedEvent.Add(
        [this, begun = false](TilePosition) mutable
        {
            // exchange returns the old value: false at the first event, which just sets the flag,
            // and true at the second, which hides the panel.
            if (std::exchange(begun, true))
                Hide();
        });
}

// --- The pages

const SlideoutViewController::TabPanel& SlideoutViewController::FindTab(View view) const
{
    auto found = std::ranges::find(tabs, view, &TabPanel::view);
    if (found == tabs.end())
        throw std::out_of_range(fmt::format("Missing entry for {}", int(view)));
    return *found;
}

void SlideoutViewController::Show(View view)
{
    // A page that was asked for must not close by itself at the next steps.
    leaving = {};
    content->active(true);
    // FindTab returns the same view, but throws for one without a tab before active is changed.
    SetActive(FindTab(view).view);
    Open(Motion::Animated);
}

void SlideoutViewController::Hide() { Close(Motion::Animated); }

void SlideoutViewController::SetActive(View view)
{
    active = view;
    for (const TabPanel& tab : tabs)
    {
        // A page from a template is copied in while its panel has no children, so it is made once
        // and keeps its state between visits.
        if (tab.view == view && tab.content && tab.panel->children().empty())
            PCUIController::Current().LetDialogsHaveKeys(engine::Copy(*tab.content, tab.panel.get()));
        tab.panel->active(tab.view == view);
    }
    // The settings are set up anew at every visit, after the loop above has made the page that
    // PageOf looks for.
    if (view == View::Settings)
        ShowSettings();
    if (view == View::Mission)
        missionAdded->active(false);
}

void SlideoutViewController::ShowSettings()
{
    auto& settings = PageOf<InGameMenuUIController>(View::Settings);
    settings.Initialize(&object().GetInParents<engine::Canvas>()->root().object());
    settings.ShowCloseButton(false);
    settings.Show({.viewer = WorldViewer::CurrentOrNone(),
        .quit = [] { PCUIController::Current().PlayerStartToQuit(); },
        .renderSettings = renderSettings.get(),
        .gameMasterPanel = gameMaster.get()});
}

void SlideoutViewController::ShowInHintBook(const SelectionTarget& target)
{
    if (!target)
        return;
    // The page is opened first, then filled; an empty target leaves the panel as it was.
    Show(View::ICB);
    hintBook->Show(target);
}

void SlideoutViewController::ShowInHintBook(uint32_t nameId)
{
    Show(View::ICB);
    hintBook->SetObjectID(nameId);
}

void SlideoutViewController::ShowLiveMembers()
{
    Show(View::Chats);
    chat->ShowMembers();
}

void SlideoutViewController::HandleMissionAdded(const Game::Services::IMissionService::Missions& missions)
{
    // activeView() is None while the panel is closed, so the mark also appears when the mission
    // page was the last one open.
    if (!missions.empty() && activeView() != View::Mission && lesson.empty())
        missionAdded->active(true);
}

// --- In and out

void SlideoutViewController::Open(Motion motion)
{
    // When the panel is open already, changing tabs starts no new slide. Slide(shown) just applies
    // the new width at the present position, and a slide that is under way goes on.
    bool wasOpen = std::exchange(open, true);
    ArrangeButtons();
    FitToScreen();
    if (wasOpen && motion == Motion::Animated)
        return Slide(shown);
    SlideTo(1, motion);
    GameUi<IContextMenu>()->HideContextMenu();
    GameUi<ITechnologyGraph>()->Close();
}

void SlideoutViewController::Close(Motion motion)
{
    // Closing twice does nothing the second time.
    if (!std::exchange(open, false))
        return;
    leaving = {};
    ArrangeButtons();
    SlideTo(0, motion);
    GameUi<IContextMenu>()->HideContextMenu();
}

// A lesson is followed in the world, which stays in sight: below it, or beside it, where there is no room for tabs
// then.
void SlideoutViewController::FitToScreen()
{
    constexpr float narrow = 430;
    const bool isLesson = !lesson.empty() && active == View::Controls, isUpright = engine::Screen::upright();
    const bool isNarrow = isLesson && engine::Screen::low();
    // Upright screens are filled from side to side. Otherwise the width comes from the template
    // (556 by default), or is 430 for a lesson on a low screen.
    width = isUpright ? Get<engine::Element>()->size().x : isNarrow ? narrow : initContentWidth;
    panel->width(width);
    // The narrow panel has no room for the tabs.
    row->active(!isNarrow);
    hidesWorld = !(isUpright && isLesson);
    // With a lower anchor of 0.6 the panel takes the top 40 percent of the height, and the world
    // stays visible below.
    panel->anchors({{1, hidesWorld ? 0 : 0.6f}, {1, 1}});
}

void SlideoutViewController::ArrangeButtons()
{
    // The 1 is for the technology button, which takes the place after the tabs. With 7 tabs on a
    // low screen, places 0 to 4 stand in the first column, and tabs 5 and 6 and the technology
    // button in the second.
    const size_t inFirstColumn = engine::Screen::low() ? 5 : tabs.size() + 1;
    auto columnFor = [&](size_t place) { return place < inFirstColumn ? column.get() : secondColumn.get(); };
    for (size_t i = 0; i < tabs.size(); i++)
    {
        engine::SceneObject& button = tabs[i].button->object();
        // Open, the tabs move to the row; the technology button below stays in its column.
        button.SetParent(open ? row.get() : columnFor(i), engine::Placement::KeepLocal);
        button.scale(engine::Vector3(activeView() == tabs[i].view ? 1.12f : 1));
    }
    technology->object().SetParent(columnFor(tabs.size()), engine::Placement::KeepLocal);
    technology->object().siblingIndex(int(tabs.size())); // the last
}

void SlideoutViewController::SlideTo(float share, Motion motion)
{
    // Two slides at once would both write shown.
    tweens().Cancel(sliding);
    // The content has to be visible during the slide, also on the way out. On arrival, open
    // decides whether it stays so.
    content->active(true);
    auto arrived = [this] { content->active(open); };
    if (motion == Motion::Animated)
        sliding = tweens().Move<float>(
            *this, shown, share, 0.5, engine::Ease::QuadOut, [this](float now) { Slide(now); }, arrived);
    else
    {
        Slide(share);
        arrived();
    }
}

// The character stays in the middle of what is left of the world.
void SlideoutViewController::Slide(float share)
{
    shown = share;
    panel->offset({-share * width, 0});
    if (auto* viewer = WorldViewer::CurrentOrNone())
        viewer->wdTrackHrzExtraOffsetRelativePercent =
            share > 0 && hidesWorld ? share * width / Get<engine::Element>()->size().x / 2 : 0;
}

// --- The beginning of the tutorial, which explains itself in the controls help

void SlideoutViewController::OnTutorialIntroStateChanged(const std::string& state)
{
    // Stored before Show, because FitToScreen and HandleMissionAdded look at lesson.
    const std::string before = std::exchange(lesson, state);
    if (before == state)
        return;
    // The first state of the introduction: missions are locked and their mark is taken away.
    if (before.empty())
    {
        FindTab(View::Mission).button->interactable(false);
        missionAdded->active(false);
    }
    // Makes the controls page if it is not there yet, so PageOf must come after it.
    Show(View::Controls);
    auto& controls = PageOf<ControlsUIController>(View::Controls);
    if (before.empty())
    {
        controls.ShowTurning(false);
        controls.OpenSection(0); // where a state has no page of its own
    }
    controls.OpenSection(state);
}
