#pragma once

#include "client/hud/models/BlessingViewModel.h"
#include "client/hud/models/TechnologyViewModel.h"
#include "client/interaction/IGameUIController.h"
#include "engine/scene/OneInScene.h"
#include "engine/ui/Button.h"

class BlockScreen;
class ObjectUIController;
class PlayerSpeechesController;
class SpeechInput;
class WorldMenu;
class PopUpController;
class ProgressiveCreationContextUIController;
struct ISideUI;
struct ITechnologyGraph;

// The interface of the game on every kind of screen: the template "MobileUICanvas", which GameController copies into
// its scene. It brings the panels together, and others reach them through it. Any panel may be missing. To add one, put
// it into the template; what others ask of it gets a field here.
class PCUIController : public engine::OneInScene<PCUIController>,
                       public virtual IGameUIController,
                       public virtual IInputFocus
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    PopUpController& popUp(); // for questions
    BlockScreen& covers() { return *blockScreen; }
    void PlayerStartToQuit();
    void ClosePanels();
    void ApplySeeBehindWalls(); // as the player has set it

    // What panels show of the tribe's technology and of blessings; none outside of a game.
    TechnologyViewModel* technologyModel() { return ownTechnology.get(); }
    BlessingViewModel* blessings() { return ownBlessings.get(); }

    const Game::IActionProvider* actions() const override;
    bool tutorialMode() const override;
    IInputFocus& inputFocus() override { return *this; }

    bool helpMode() const override;
    void helpMode(bool on) override;
    bool forceMoveMode() const override;
    void forceMoveMode(bool on) override;
    bool selectionMode() const override { return ownSelectionMode; }
    void selectionMode(bool on) override { ownSelectionMode = on; }
    bool showHUD() const override;
    void showHUD(bool shown) override;

    ContextController* actionContext() override;
    void ShowContextMenu(engine::Vector2 screenPosition, InputAction openSubmenu) override;
    void ShowContextMenu(
        const SelectionTarget& target, engine::Vector2 screenPosition, ContextController* contextOverride) override;
    void ShowPortalDestinations(engine::Vector2 screenPosition, InputAction slot) override;
    bool HasActiveSubMenu() const override;
    void TryToActivateSubMenu(InputAction entry) override;
    void TriggerContextMenuByVector(engine::Vector2 way, bool trigger) override;
    void ResetContextMenuRetryState() override;
    void HideContextMenu() override;
    bool isContextMenuOpen() const override;
    void ShowHoverFor(const SelectionTarget& target) override;
    void UpdateMousePointer(const SelectionTarget& target) override;

    bool openInputField() const override;
    void openInputField(bool open) override;
    bool openDevInputField() const override;
    void openDevInputField(bool open) override;
    void HandlePlayerTypedText(const std::string& text, bool displayed) override;
    void MakePlayerSayText(HumanoidController& player, const std::string& text) override;

    bool openMainMenu() const override;
    void openMainMenu(bool open) override;
    void ShowInHintBook(const SelectionTarget& target) override;
    void ShowMissionView() override;
    void ShowLiveMemberView() override;
    void ShowTechNodeInGraphView(const Data::TechNodeDef& node) override;
    bool showTechNodeGraphView() const override;
    void showTechNodeGraphView(bool shown) override;
    IProgressiveCreationPanel* CreateProgressiveContext(const std::string& result) override;

    void RequestWaiting(float seconds, const std::string& text, std::function<bool()> completed) override;

    void TakeOverrideFocus(engine::SceneObject& panel) override;
    void ReleaseOverrideFocus(engine::SceneObject& panel) override;
    void ClearOverrideFocus() override;

private:
    void MakeModels();
    void LightOwnRoom();
    void LetDialogsHaveKeys();
    void Say(const std::string& text, bool displayed);
    void OpenInput(bool open, int characterLimit);
    void UpdateFocus();

    // Of the template
    engine::Ref<engine::SceneObject> statusPanel;
    engine::Ref<BlockScreen> blockScreen;
    engine::Ref<PlayerSpeechesController> speeches;
    engine::Ref<SpeechInput> speechInput;
    engine::Ref<engine::Button> sayButton;
    engine::Ref<engine::Button> labelToggle; // help mode for those without a keyboard
    engine::Ref<WorldMenu> worldMenu;
    engine::Ref<ProgressiveCreationContextUIController> creationPanel; // a template
    engine::Ref<engine::SceneObject> creationArea;
    engine::Ref<ObjectUIController> helpLabels; // while they are shown, help mode is on
    engine::Ref<ISideUI> sideUI;
    engine::Ref<ITechnologyGraph> technology;

    std::unique_ptr<TechnologyViewModel> ownTechnology;
    std::unique_ptr<BlessingViewModel> ownBlessings;
    std::vector<engine::Ref<engine::SceneObject>> focusedPanels;
    bool ownSelectionMode = false;
    size_t currentTextLengthLimit = defaultInputCharacterLimit; // of the next text that is typed
};
