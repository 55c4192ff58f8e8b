#pragma once

#include "client/interaction/ISideUI.h"
#include "client/kit/settings/InGameMenuUIController.h"
#include "client/panels/book/MainController.h"
#include "client/panels/chat/GroupChatTabViewController.h"
#include "client/panels/help/ControlsUIController.h"
#include "client/session/services/IMissionService.h"
#include "engine/scene/OneInScene.h"

class WorldViewer;

// The side panel: template "panels/SidePanel". A column of buttons stands at the edge of the screen; each opens its
// page, and the buttons become a row of tabs. The world moves aside, so that the own character stays in view.
// A new page is a tab more in the template. Pages are there from the start and hear the news while hidden; those that
// need none are made when they are first opened.
class SlideoutViewController : public engine::OneInScene<SlideoutViewController>, public virtual ISideUI
{
public:
    // The program offers tools for the whole run. The settings switch them on and off.
    static inline bool forGameMasters = false, forDevelopers = false;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    bool isOpen() const { return open; }
    View activeView() const override { return open ? active : View::None; }
    void Show(View view) override;
    void Hide() override;
    void ShowInHintBook(const SelectionTarget& target) override;
    void ShowInHintBook(uint32_t nameId);
    void ShowLiveMembers() override;
    HintBook::MainController& book() const { return *hintBook; }

private:
    enum class Motion
    {
        Animated,
        AtOnce
    };
    struct TabPanel
    {
        View view{};
        engine::Ref<engine::Button> button;
        engine::Ref<engine::SceneObject> panel;   // the page
        engine::Ref<engine::SceneObject> content; // a template, of a page that is made when it is first opened
        void Describe(engine::Fields& fields)
        {
            fields(NAMED(view, button, panel));
            fields.Optional(NAMED(content));
        }
    };

    const TabPanel& FindTab(View view) const; // throws when there is none
    template <typename Content>
    Content& PageOf(View view) const // that is or was open
    {
        return *FindTab(view).panel->GetInChildren<Content>(engine::Inactive::Include);
    }
    void SetActive(View view);
    void Open(Motion motion);
    void Close(Motion motion);
    void FitToScreen();
    void ArrangeButtons();
    void LeaveWithFirstSteps(WorldViewer& viewer);
    void SlideTo(float share, Motion motion);
    void Slide(float share);
    engine::SceneObject* MakeTool(const engine::SceneObject& tool) const;
    void ShowSettings();
    void HandleMissionAdded(const Game::Services::IMissionService::Missions& missions);
    void OnTutorialIntroStateChanged(const std::string& state);

    // Of the template
    std::vector<TabPanel> tabs;
    engine::Ref<engine::Element> panel;       // slides in and out
    float initContentWidth = 556;             // on screens that are wider than high; on others it fills them
    engine::Ref<engine::SceneObject> content; // of the panel
    engine::Ref<engine::Button> closeButton;
    engine::Ref<engine::SceneObject> column, row;  // where the buttons stand while it is closed and while it is open
    engine::Ref<engine::SceneObject> secondColumn; // for the last of them, on low screens
    engine::Ref<engine::Button> technology;        // opens the tree
    engine::Ref<HintBook::MainController> hintBook;
    engine::Ref<GroupChatTabViewController> chat;
    engine::Ref<engine::SceneObject> missionAdded; // says that there are missions which the player hasn't seen
    engine::Ref<engine::SceneObject> gameMasterPanel, renderSettingsPanel; // templates

    engine::Ref<engine::SceneObject> gameMaster, renderSettings; // none unless they are offered
    View active = View::None;                                    // also while it is closed
    bool open = false;                                           // or opening
    float shown = 0;                                             // the part of the panel that is on the screen
    float width = 0;
    bool hidesWorld = true; // as far as it reaches
    engine::Tweens::Id sliding = 0;
    engine::Connection leaving;           // with the first steps
    std::string lesson;                   // at the beginning of the tutorial
    std::optional<int> orientationBefore; // the tutorial
};
