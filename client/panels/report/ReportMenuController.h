#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/services/IReportSystem.h"
#include "client/services/PlayerReport.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

// The form in which a player says what is wrong with somebody, with a line of the chat or with a thing. A picture of
// the game goes with it, taken before the form covers it.
class ReportMenuController : public engine::Component, public virtual Game::Report::IReportMenu
{
public:
    void ShowAgainstPlayer(uint64_t playerId, const std::string& name, const std::string& chatLine) override;
    void ShowAgainstObject(IObject* object) override;
    void Close() override;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    struct Way // to see the matter
    {
        std::string term, type, subject, shown;
    };
    void Show(std::vector<Way> ways);
    void Choose(int way);
    void isMenuVisible(bool value);
    engine::Routine TakeScreenshotAndDisplay();
    void ArrangeReason();
    void SendReport();

    // Of the template
    engine::Ref<engine::SceneObject> rootMenu;
    engine::Ref<engine::Dropdown> typeDropdown;
    engine::Ref<engine::Text> targetValue, emptyReason;
    engine::Ref<engine::Image> screenshotImage;
    engine::Ref<engine::InputField> reasonInput;
    engine::Ref<engine::SceneObject> reasonSection, reasonRootVert, reasonRootHoriz; // where it stands on which screen
    engine::Ref<SkinnableButton> confirmButton, cancelButton;

    Game::Report::PlayerReport report;
    std::vector<Way> ways;
    bool menuVisible = false;
    engine::RoutineHandle taking;
};
