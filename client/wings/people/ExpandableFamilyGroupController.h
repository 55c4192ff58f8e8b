#pragma once

#include "client/wings/people/IndividualPlayerRowController.h"

// A family in the browser. A click on its name shows who belongs to it, one after the other, or hides them.
class ExpandableFamilyGroupController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void Display(PlayerBrowserUIController& browser, const std::string& familyName, std::vector<uint64_t> players,
        bool expanded);
    void Expand(bool expand);
    void OnCollapseButtonClicked() { Expand(!expanded); }

private:
    engine::Routine ExpandAll();
    void Collapse();

    engine::Ref<IndividualPlayerRowController> playerRowPrefab;
    engine::Ref<engine::Text> titleText;
    engine::Ref<SkinnableButton> collapseButton;
    engine::Ref<engine::SceneObject> listRoot;
    engine::Ref<engine::Image> collapseIndicator;

    engine::Ref<PlayerBrowserUIController> browser;
    std::vector<uint64_t> players;
    bool expanded = false;
    engine::RoutineHandle expanding;
};
