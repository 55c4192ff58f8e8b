/*
 * Turns taps into console commands for the current session. What the hint book shows is remembered
 * in objectName, which the spawn button adds to its command.
 */
#include "client/panels/tools/GameMasterUIController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/services/GameSession.h"

void GameMasterUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(panel, title, healButton, finishTechButton, spawnObjectButton, objectPreviewButton));
}

void GameMasterUIController::OnCreate()
{
    auto command = [](std::string text) { GameSession::Current().commands->ConsoleCommand(text); };
    Listen(title->clicked, &GameMasterUIController::OnToggleVisibility);
    Listen(healButton->clicked, [=] { command("/exec refill"); });
    Listen(finishTechButton->clicked, [=] { command("/tech work full"); });
    Listen(spawnObjectButton->clicked,
        [=, this]
        {
            // Nothing is sent until a thing has been recorded.
            if (!objectName.empty())
                command("/spawn here " + objectName);
        });
}

void GameMasterUIController::OnStart()
{
    restingOffset = panel->offset().y;
    HintBook::MainController& book = SlideoutViewController::Current().book();
    Listen(book.onObjectShown, &GameMasterUIController::OnObjectShownInICB);
    // The first object is only a default: the last one shown replaces it, unless its id is 0,
    // which is ignored.
    OnObjectShownInICB(Data::StringManager::StringId(HintBook::MainController::FirstObject()));
    OnObjectShownInICB(book.lastNameId());
}

void GameMasterUIController::OnObjectShownInICB(uint32_t objectId)
{
    if (!objectId)
        return;
    objectName = Data::StringManager::GetString(objectId);
    objectPreviewButton->Init(Data::Utils::ToStateNameId(objectId), "", {});
}

void GameMasterUIController::OnToggleVisibility()
{
    // Zero is the raised place, so the resting offset has to be negative. From -120 a tap leads to
    // 0, and the next one back to -120.
    const bool raised = panel->offset().y > restingOffset;
    panel->offset({panel->offset().x, raised ? restingOffset : 0});
}
