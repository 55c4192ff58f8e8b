#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/panels/help/ControlSectionUIController.h"
#include "engine/ui/Button.h"

// The book that explains how to play: a list of its sections, and one page at a time. Template
// "panels/help/ControlsHelp"; a section is a page in its `sectionRoot`.
class ControlsUIController : public engine::Component
{
public:
    void OpenIndex();
    void OpenSection(int place);               // clamped
    void OpenSection(const std::string& name); // the first whose object's name begins so; else nothing changes
    void ShowTurning(bool show) { turning->active(show); } // the buttons that turn the pages

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> sectionRoot, indexRoot, indexPage, contentRoot, turning;
    engine::Ref<SkinnableButton> indexLine; // copied for each section
    engine::Ref<engine::Button> returnButton, forwardButton, backwardButton;
    std::vector<engine::Ref<ControlSectionUIController>> sections;
    int index = 0;
};
