#pragma once

#include "client/hud/models/BlessingViewModel.h"
#include "client/hud/models/TechnologyViewModel.h"
#include "engine/scene/OneInScene.h"

class PopUpController;
class ProgressiveCreationContextUIController;

// The interface of the game on every kind of screen: the template "MobileUICanvas", which GameController copies into
// its scene. It holds what several parts share. The parts themselves are found with GameUi<Part>().
class PCUIController : public engine::OneInScene<PCUIController>
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    PopUpController& popUp();                           // for questions
    void LetDialogsHaveKeys(engine::SceneObject& part); // of the interface, once it is there
    void HoldKeys(engine::SceneObject& question);       // as long as it is there and switched on
    void PlayerStartToQuit();
    void ClosePanels();

    // What panels show of the tribe's technology and of blessings; none outside of a game.
    TechnologyViewModel* technologyModel() { return ownTechnology.get(); }
    BlessingViewModel* blessings() { return ownBlessings.get(); }

private:
    void MakeModels();
    void LightOwnRoom();
    void UpdateFocus();

    engine::Ref<ProgressiveCreationContextUIController> creationPanel; // a template
    engine::Ref<engine::SceneObject> creationArea;

    std::unique_ptr<TechnologyViewModel> ownTechnology;
    std::unique_ptr<BlessingViewModel> ownBlessings;
    std::vector<engine::Ref<engine::SceneObject>> questions; // that have the keys and the pointer for themselves
};
