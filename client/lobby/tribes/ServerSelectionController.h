#pragma once

#include "client/head/HeadService.h"
#include "client/lobby/tribes/ATribeViewer.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// Where the player chooses the tribe to play in: tabs with lists, which are asked for again and again while they are
// seen. Somebody who has left a life open, and sees nothing else, goes on with it at once.
class ServerSelectionController : public engine::Component
{
public:
    enum ETribeView
    {
        beginner,
        communal,
        member, // for guests
        owning,
        development,
    };
    static constexpr size_t views = 5;

    void Show(bool forceDisplay); // opens it; else only what is seen already is drawn anew
    void ShowTribe(const TribeInfo& tribe);
    static bool filterTribeInView(const TribeInfo& tribe, ETribeView view);

    int pollTime = 5; // seconds
    bool hasPubOptions = false;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override { Start(PollHeadserver()); }

private:
    engine::Routine PollHeadserver();
    void SwitchTo(ETribeView view);
    void Draw();
    void ShowInfo(const std::string& text); // in place of the list; empty: the list
    void GoOn(const ATribeViewer::Tribe& tribe);

    engine::Ref<ILobby> lobby;
    engine::Ref<engine::Text> infoText;
    engine::Ref<engine::SceneObject> tribeViewingArea, generalInfoArea;
    std::array<engine::Ref<engine::Toggle>, views> tabs;
    std::array<engine::Ref<ATribeViewer>, views> viewerTemplates;
    engine::Ref<engine::SceneObject> viewerRoot, memberApplicationIndicator;

    ETribeView currView = beginner;
    engine::Ref<ATribeViewer> viewer;
    bool drawing = false; // a tab that is switched on meanwhile must not draw again
    std::string trouble;  // why there is no list; the key of a text
};
