#pragma once

#include "client/kit/settings/AboutInformationUIController.h"
#include "client/wings/settings/LanguageSettingsController.h"
#include "engine/ui/CanvasGroup.h"

// What somebody would see who starts the game for the first time: the credits, the choice of languages and region, and
// what the game is.
class FirstStartController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void Play();

private:
    engine::Routine Run();
    engine::Routine DisplaySplash(engine::Ref<engine::SceneObject> splashPanel);
    engine::Routine SetLanguage();
    void ShowLanguages();

    engine::Ref<engine::SceneObject> playButton;
    std::vector<engine::Ref<engine::SceneObject>> creditPanels; // each with a cover, a CanvasGroup
    engine::Ref<engine::SceneObject> initialSettings;
    engine::Ref<LanguageSettingsController> firstLanguage, secondLanguage;
    engine::Ref<engine::Dropdown> region;
    engine::Ref<SkinnableButton> languageContinueButton;
    engine::Ref<AboutInformationUIController> about;
    bool languageChosen = false;
};
