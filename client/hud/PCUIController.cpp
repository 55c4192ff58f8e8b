#include "client/hud/PCUIController.h"

#include "client/contracts/GameSession.h"
#include "client/contracts/ISelectionDevice.h"
#include "client/contracts/SelectionTarget.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/hud/ISideUI.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/hud/NetworkConditionIndicator.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/hud/help/ObjectUIController.h"
#include "client/hud/menu/WorldMenu.h"
#include "client/hud/overhead/ProgressiveCreationContextUIController.h"
#include "client/hud/speech/PlayerSpeechesController.h"
#include "client/hud/speech/SpeechInput.h"
#include "client/interaction/BaseInputEventHandler.h"
#include "client/interaction/menu/SelfDetailStatsViewController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/filter/BadWordManager.h"
#include "client/map/view/RoomInstanceVisualizer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/scene/Runtime.h"
#include "engine/text/Utf16.h"
#include "engine/ui/Ui.h"

using engine::Vector2;

void PCUIController::Describe(engine::Fields& fields)
{
    fields("statusPanel", statusPanel);
    fields("blockScreen", blockScreen);
    fields("speeches", speeches);
    fields("speechInput", speechInput);
    fields("sayButton", sayButton);
    fields("labelToggle", labelToggle);
    fields("worldMenu", worldMenu);
    fields("creationPanel", creationPanel);
    fields("creationArea", creationArea);
    fields("helpLabels", helpLabels);
    fields.Optional("sideUI", sideUI);
    fields.Optional("technology", technology);
}

void PCUIController::OnCreate()
{
    OneInScene::OnCreate();
    GameSession::Current().createProgressivePanel = [this](const std::string& result)
    { return CreateProgressiveContext(result); };
    MakeModels();
    ApplySeeBehindWalls();
    LightOwnRoom();
    LetDialogsHaveKeys();
    if (auto* network = object().GetInChildren<NetworkConditionIndicator>(engine::Inactive::Include))
        Listen(network->onDisconnectedChanged, &BlockScreen::ShowNetworkDisconnected, blockScreen.get());
    Listen(GameSession::Current().beginnerPartCompleted, [this](auto&) { ClosePanels(); });
    if (sayButton)
        Listen(sayButton->clicked, [this] { openInputField(true); });
    if (labelToggle)
        Listen(labelToggle->clicked, [this] { helpMode(!helpMode()); });
}

void PCUIController::MakeModels()
{
    using namespace Game::Services;
    using Game::ServiceLocator;
    auto* technologyService = ServiceLocator::Get<ITechnologyService>();
    if (!technologyService) // all of them come and go together
        return;
    ownTechnology =
        std::make_unique<TechnologyViewModel>(*technologyService, *ServiceLocator::Get<IGroupChatService>());
    ownBlessings = std::make_unique<BlessingViewModel>(*ServiceLocator::Get<IBlessingService>(),
        *ServiceLocator::Get<IPlayerService>(), *ServiceLocator::Get<ITribeService>());
    ownBlessings->serverName = GameSession::Current().serverName;
}

void PCUIController::ApplySeeBehindWalls()
{
    using enum ESeeThroughMode;
    static constexpr std::array modes{automatic, all, none};
    int option = GlobalSettingsManager::Current().SeeBehindWallOption();
    if (auto* selection = engine::Runtime::Current().Find<ISelectionDevice>(); selection && option >= 0 && option < 3)
        selection->seeThrough(modes[size_t(option)]);
}

// While the player reads how sheltered the own character is.
void PCUIController::LightOwnRoom()
{
    auto* light = engine::Runtime::Current().Find<RoomInstanceVisualizer>();
    auto* details = object().GetInChildren<SelfDetailStatsViewController>(engine::Inactive::Include);
    auto* player = Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    if (!light || !details || !player)
        return;
    Listen(player->onCurrRoomChanged, &RoomInstanceVisualizer::SetRoom, light);
    Listen(details->onEnabled, &RoomInstanceVisualizer::SetVisible, light);
}

// Behind a question nobody walks or works. Escape does without an answer.
void PCUIController::LetDialogsHaveKeys()
{
    for (PopUpController* dialogs : object().GetAllInChildren<PopUpController>(engine::Inactive::Include))
    {
        Listen(dialogs->shown, [this](PopUp& window) { TakeOverrideFocus(window.object()); });
        Listen(engine::Ui::Current().input.keyPressed,
            [dialogs](const engine::KeyEvent& key)
            {
                if (key.key.path() == "keyboard/escape" && !key.repeated)
                    dialogs->Dismiss();
            });
    }
}

PopUpController& PCUIController::popUp() { return *object().GetInChildren<PopUpController>(engine::Inactive::Include); }

void PCUIController::PlayerStartToQuit()
{
    blockScreen->ShowQuitting();
    ClosePanels();
    GameSession::Current().quit();
}

void PCUIController::ClosePanels()
{
    if (sideUI)
        sideUI->Hide();
    if (technology)
        technology->Close();
}

const Game::IActionProvider* PCUIController::actions() const { return GameSession::Current().actions.get(); }
bool PCUIController::tutorialMode() const { return GameSession::Current().tutorialMode; }

// --- Who gets the input

void PCUIController::TakeOverrideFocus(engine::SceneObject& panel)
{
    if (std::find(focusedPanels.begin(), focusedPanels.end(), &panel) == focusedPanels.end())
        focusedPanels.push_back(&panel);
    UpdateFocus();
}

void PCUIController::ReleaseOverrideFocus(engine::SceneObject& panel)
{
    std::erase(focusedPanels, &panel);
    UpdateFocus();
}

void PCUIController::ClearOverrideFocus()
{
    focusedPanels.clear();
    UpdateFocus();
}

// A panel that was destroyed can't release the focus any more.
void PCUIController::OnFrame()
{
    if (std::erase_if(focusedPanels, [](auto& panel) { return !panel; }))
        UpdateFocus();
}

void PCUIController::UpdateFocus()
{
    engine::Runtime::Current().sceneRoot().ForEach<BaseInputEventHandler>(engine::Inactive::Include,
        [&](BaseInputEventHandler& handler) { handler.OverrideFocus(!focusedPanels.empty()); });
}

// --- Modes

bool PCUIController::showHUD() const { return statusPanel && statusPanel->active(); }
void PCUIController::showHUD(bool shown)
{
    if (statusPanel)
        statusPanel->active(shown);
}

bool PCUIController::forceMoveMode() const { return worldMenu && worldMenu->forceMoveMode(); }
void PCUIController::forceMoveMode(bool on)
{
    if (worldMenu)
        worldMenu->forceMoveMode(on);
}

// --- The menu around a thing, and the pointer over it

ContextController* PCUIController::actionContext() { return worldMenu ? worldMenu->actionContext() : nullptr; }
bool PCUIController::HasActiveSubMenu() const { return worldMenu && worldMenu->HasActiveSubMenu(); }
bool PCUIController::isContextMenuOpen() const { return worldMenu && worldMenu->isContextMenuOpen(); }

void PCUIController::ShowContextMenu(Vector2 screenPosition, InputAction openSubmenu)
{
    if (worldMenu)
        worldMenu->ShowContextMenu(screenPosition, openSubmenu);
}
void PCUIController::ShowContextMenu(
    const SelectionTarget& target, Vector2 screenPosition, ContextController* contextOverride)
{
    if (worldMenu)
        worldMenu->ShowContextMenu(target, screenPosition, contextOverride);
}
void PCUIController::ShowPortalDestinations(Vector2 screenPosition, InputAction slot)
{
    if (worldMenu)
        worldMenu->ShowPortalDestinations(screenPosition, slot);
}
void PCUIController::TryToActivateSubMenu(InputAction entry)
{
    if (worldMenu)
        worldMenu->TryToActivateSubMenu(entry);
}
void PCUIController::TriggerContextMenuByVector(Vector2 way, bool trigger)
{
    if (worldMenu)
        worldMenu->TriggerContextMenuByVector(way, trigger);
}
void PCUIController::ResetContextMenuRetryState()
{
    if (worldMenu)
        worldMenu->ResetContextMenuRetryState();
}
void PCUIController::HideContextMenu()
{
    if (worldMenu)
        worldMenu->HideContextMenu();
}
void PCUIController::UpdateMousePointer(const SelectionTarget& target)
{
    if (worldMenu)
        worldMenu->UpdateMousePointer(target);
}

// --- Talking

bool PCUIController::openInputField() const { return speechInput && speechInput->isOpen(); }
void PCUIController::openInputField(bool open) { OpenInput(open, defaultInputCharacterLimit); }

bool PCUIController::openDevInputField() const { return openInputField(); }
void PCUIController::openDevInputField(bool open)
{
    constexpr int longer = 70;
    OpenInput(open, longer);
}

void PCUIController::OpenInput(bool open, int characterLimit)
{
    if (!speechInput || open == speechInput->isOpen())
        return;
    if (!open)
        return speechInput->Close();
    showTechNodeGraphView(false);
    currentTextLengthLimit = size_t(characterLimit);
    speechInput->Open(characterLimit);
}

void PCUIController::HandlePlayerTypedText(const std::string& text, bool displayed)
{
    size_t limit = std::exchange(currentTextLengthLimit, defaultInputCharacterLimit);
    std::string said(engine::CutToUtf16Length(text, limit));
    if (said.empty())
        return;
    BadWordManager::Current().ReplaceAllAsync(said,
        [ui = engine::Ref<PCUIController>(this), displayed](const std::string& clean)
        {
            if (ui) // else the game is over
                ui->Say(clean, displayed);
        });
}

void PCUIController::Say(const std::string& text, bool displayed)
{
    GameSession::Current().commands->PlayerSay(text);
    using Last = PlayerSpeechesController::Last;
    auto* self = Game::PlayerManager::Current().selfPlayer();
    if (self && speeches)
        speeches->Display(*self, text, EPlayerTextType::NormalSay, displayed ? Last::Replace : Last::PushUp);
}

void PCUIController::MakePlayerSayText(HumanoidController& player, const std::string& text)
{
    if (speeches)
        speeches->Display(player, text, EPlayerTextType::NormalSay);
}

// --- Panels

bool PCUIController::openMainMenu() const { return sideUI && sideUI->activeView() == ISideUI::View::Settings; }
void PCUIController::openMainMenu(bool open)
{
    if (open && showTechNodeGraphView())
        return technology->Close();
    if (open && sideUI)
        sideUI->Show(ISideUI::View::Settings);
    else if (openMainMenu())
        sideUI->Hide();
}

void PCUIController::ShowInHintBook(const SelectionTarget& target)
{
    if (sideUI && target)
        sideUI->ShowInHintBook(target);
}
void PCUIController::ShowMissionView()
{
    if (sideUI)
        sideUI->Show(ISideUI::View::Mission);
}
void PCUIController::ShowLiveMemberView()
{
    if (sideUI)
        sideUI->ShowLiveMembers();
}

bool PCUIController::showTechNodeGraphView() const { return technology && technology->isShowing(); }
void PCUIController::showTechNodeGraphView(bool shown)
{
    if (technology && shown)
        technology->Show();
    else if (technology)
        technology->Close();
}
void PCUIController::ShowTechNodeInGraphView(const Data::TechNodeDef& node)
{
    if (technology)
        technology->Show(node);
}

IProgressiveCreationPanel* PCUIController::CreateProgressiveContext(const std::string& result)
{
    auto* panel =
        engine::Copy(creationPanel->object(), creationArea.get()).Get<ProgressiveCreationContextUIController>();
    panel->SetupPreview(result);
    return panel;
}

bool PCUIController::helpMode() const { return helpLabels && helpLabels->object().active(); }
void PCUIController::helpMode(bool on)
{
    if (helpLabels)
        helpLabels->object().active(on && Game::PlayerManager::Current().selfPlayer());
}
void PCUIController::ShowHoverFor(const SelectionTarget& target)
{
    if (helpMode())
        helpLabels->ShowHoverFor(target);
}
void PCUIController::RequestWaiting(float seconds, const std::string& text, std::function<bool()> completed)
{
    blockScreen->RequestWaiting(seconds, text, std::move(completed));
}
