/*
 * Sets up what the parts of the interface share and decides who gets the keys. OnCreate offers the
 * session a maker of creation panels, builds the view models and connects the room light and the
 * dialogs. Each question shown is put on a list; while that list isn't empty, the input handlers
 * have their focus overridden. OnFrame drops questions that are gone or switched off and so gives
 * the focus back.
 */
#include "client/hud/PCUIController.h"

#include "client/hud/ITechnologyGraph.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/hud/overhead/ProgressiveCreationContextUIController.h"
#include "client/interaction/BaseInputEventHandler.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/ISideUI.h"
#include "client/interaction/menu/SelfDetailStatsViewController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/map/view/RoomInstanceVisualizer.h"
#include "client/services/GameSession.h"
#include "engine/ui/Ui.h"

void PCUIController::Describe(engine::Fields& fields) { fields(NAMED(creationPanel, creationArea)); }

void PCUIController::OnCreate()
{
    OneInScene::OnCreate();
    // Each call copies the template into creationArea and fills it before handing it out. The
    // function captures this, so it may only be called while the controller exists.
    GameSession::Current().createProgressivePanel = [this](const std::string& result)
    {
        auto& panel =
            *engine::Copy(creationPanel->object(), creationArea.get()).Get<ProgressiveCreationContextUIController>();
        panel.SetupPreview(result);
        return &panel;
    };
    MakeModels();
    LightOwnRoom();
    LetDialogsHaveKeys(object());
    Listen(GameSession::Current().beginnerPartCompleted, [this](auto&) { ClosePanels(); });
}

void PCUIController::MakeModels()
{
    using namespace Game::Services;
    using Game::ServiceLocator;
    auto* technologyService = ServiceLocator::Get<ITechnologyService>();
    // This one test stands for all the services below, which are used without a check of their
    // own.
    if (!technologyService) // all of them come and go together
        return;
    ownTechnology =
        std::make_unique<TechnologyViewModel>(*technologyService, *ServiceLocator::Get<IGroupChatService>());
    ownBlessings = std::make_unique<BlessingViewModel>(*ServiceLocator::Get<IBlessingService>(),
        *ServiceLocator::Get<IPlayerService>(), *ServiceLocator::Get<ITribeService>());
    ownBlessings->serverName = GameSession::Current().serverName;
}

// While the player reads how sheltered the own character is.
void PCUIController::LightOwnRoom()
{
    auto* light = engine::Runtime::Current().Find<RoomInstanceVisualizer>();
    auto* details = object().GetInChildren<SelfDetailStatsViewController>(engine::Inactive::Include);
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    if (!light || !details || !player)
        return;
    // The room is followed even while the light is off, so the right one is lit once the details
    // open.
    Listen(player->onCurrRoomChanged, &RoomInstanceVisualizer::SetRoom, light);
    Listen(details->onEnabled, &RoomInstanceVisualizer::SetVisible, light);
}

PopUpController& PCUIController::popUp() { return *object().GetInChildren<PopUpController>(engine::Inactive::Include); }

void PCUIController::PlayerStartToQuit()
{
    GameUi<BlockScreen>()->ShowQuitting();
    ClosePanels();
    GameSession::Current().quit();
}

void PCUIController::ClosePanels()
{
    if (auto* side = GameUi<ISideUI>())
        side->Hide();
    if (auto* technology = GameUi<ITechnologyGraph>())
        technology->Close();
}

// --- Behind a question nobody walks or works

void PCUIController::LetDialogsHaveKeys(engine::SceneObject& part)
{
    // Finds only dialogs that are already in the part, and each call adds listeners, so call it
    // once for a part.
    for (PopUpController* dialogs : part.GetAllInChildren<PopUpController>(engine::Inactive::Include))
    {
        Listen(dialogs->shown, [this](PopUp& window) { HoldKeys(window.object()); });
        Listen(engine::Ui::Current().input.keyPressed,
            [dialogs](const engine::KeyEvent& key)
            {
                // A held key sends repeats; ignoring them keeps one long press from dismissing
                // several questions in a row.
                if (key.key.path() == "keyboard/escape" && !key.repeated)
                    dialogs->Dismiss(); // without an answer
            });
    }
}

void PCUIController::HoldKeys(engine::SceneObject& question)
{
    questions.emplace_back(&question);
    UpdateFocus();
}

void PCUIController::OnFrame()
{
    // The handlers are visited only if something was erased. When one of two questions closes, the
    // list still holds the other and the focus stays overridden.
    if (std::erase_if(questions, [](auto& question) { return !question || !question->active(); }))
        UpdateFocus();
}

void PCUIController::UpdateFocus()
{
    // Handlers that are switched off are told as well, so they have the right state when they come
    // on.
    engine::Runtime::Current().sceneRoot().ForEach<BaseInputEventHandler>(
        engine::Inactive::Include, [&](BaseInputEventHandler& handler) { handler.OverrideFocus(!questions.empty()); });
}
