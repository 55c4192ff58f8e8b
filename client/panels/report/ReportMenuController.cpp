/*
 * Collects a report about a player or an object and hands it to onSubmitReport. ShowAgainstPlayer
 * and ShowAgainstObject begin a fresh report and name the ways to file it; Show fills the form
 * with them while the menu is hidden, and a routine takes a picture of the screen before the menu
 * opens. Choose copies the selected way into the report, and SendReport adds the reason last.
 */
#include "client/panels/report/ReportMenuController.h"

#include "client/contracts/IObject.h"
#include "client/core/text/CultureManager.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Screen.h"

using Tr = CultureManager::Tr;

void ReportMenuController::Describe(engine::Fields& fields)
{
    fields(NAMED(rootMenu, typeDropdown, targetValue, emptyReason, screenshotImage, reasonInput, reasonSection,
        reasonRootVert, reasonRootHoriz, confirmButton, cancelButton));
}

void ReportMenuController::OnCreate()
{
    Listen(typeDropdown->changed, &ReportMenuController::Choose);
    Listen(confirmButton->onClick, &ReportMenuController::SendReport);
    Listen(cancelButton->onClick, [this] { Close(); });
    Listen(engine::Screen::changed, &ReportMenuController::ArrangeReason);
    // The event tells only of later changes, so the first arrangement is made by hand.
    ArrangeReason();
}

void ReportMenuController::ArrangeReason()
{
    const bool upright = engine::Screen::upright();
    reasonRootHoriz->active(!upright);
    reasonRootVert->active(upright);
    // Both layouts share one reason section, which is moved and not rebuilt, so a reason already
    // typed stays when the screen turns.
    reasonSection->SetParent(upright ? reasonRootVert.get() : reasonRootHoriz.get(), engine::Placement::KeepLocal);
}

// --- What it is about

void ReportMenuController::ShowAgainstPlayer(uint64_t playerId, const std::string& name, const std::string& chatLine)
{
    // Replacing the whole report clears the position, reason and picture of the one before.
    report = {.subjectId = playerId};
    std::vector<Way> possible;
    // The chat way goes first because Show preselects entry 0. Without a line, the player is the
    // only choice.
    if (!chatLine.empty())
        possible.push_back({"reportsys_type_chat", "chat", chatLine, chatLine});
    possible.push_back({"reportsys_type_player", "player", name, name});
    Show(std::move(possible));
}

void ReportMenuController::ShowAgainstObject(IObject* object)
{
    report = {};
    // Without an object the position keeps its default and the object's name is left empty.
    if (object)
        std::tie(report.posX, report.posY) = std::pair(object->gridPosition().x, object->gridPosition().y);
    Show({{"reportsys_type_object", "object", object ? object->fullName() : "", Tr::ui("reportsys_subject_object")}});
}

void ReportMenuController::Choose(int way)
{
    // The dropdown's options are built from ways in the same order, so its index fits here
    // directly.
    report.type = ways[size_t(way)].type;
    report.subjectStr = ways[size_t(way)].subject;
    targetValue->text(ways[size_t(way)].shown);
}

// --- Open and closed

void ReportMenuController::Show(std::vector<Way> possible)
{
    ways = std::move(possible);
    std::vector<engine::DropdownOption> options;
    for (const Way& way : ways)
        options.push_back({.text = Tr::ui(way.term)});
    typeDropdown->options(std::move(options));
    // Set silently and followed by a direct Choose, so the report is filled once, whatever value
    // the dropdown had before.
    typeDropdown->value(0, engine::Notify::No);
    Choose(0);
    reasonInput->text("", engine::Notify::No);
    emptyReason->object().active(false);
    // Hidden before the picture is taken, so that a menu still open from an earlier report does
    // not cover the game in it.
    isMenuVisible(false);
    taking = Start(TakeScreenshotAndDisplay());
}

engine::Routine ReportMenuController::TakeScreenshotAndDisplay()
{
    // The screen is read only when the frame has been drawn to its end.
    co_await engine::EndOfFrame();
    const glm::ivec2 size(engine::Screen::size());
    report.screenshot =
        std::make_shared<engine::Picture>(engine::DrawInto(size.x, size.y).ReadPicture({0, 0, size.x, size.y}));
    constexpr float pixelsPerUnit = 300;
    screenshotImage->sprite(engine::Sprite(std::make_shared<engine::Texture>(*report.screenshot), pixelsPerUnit));
    // The menu opens only now, with the picture already in the report and in the form.
    isMenuVisible(true);
}

void ReportMenuController::Close()
{
    // A routine still waiting for the end of the frame would otherwise open the menu again after
    // it was closed.
    taking.Stop();
    isMenuVisible(false);
}

void ReportMenuController::isMenuVisible(bool value)
{
    rootMenu->active(value);
    // The exchange returns the former value, so listeners hear only of real changes: hiding a
    // hidden menu raises nothing.
    if (std::exchange(menuVisible, value) != value)
        onMenuVisibleChanged(value);
}

void ReportMenuController::SendReport()
{
    report.reason = reasonInput->text();
    // An empty reason brings up the note and holds the report back; the next attempt with a text
    // hides it again.
    emptyReason->object().active(report.reason.empty());
    if (!report.reason.empty())
        onSubmitReport(report);
}
