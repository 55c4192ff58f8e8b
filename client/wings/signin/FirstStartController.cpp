#include "client/wings/signin/FirstStartController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/wings/signin/RegionDropdown.h"

void FirstStartController::Describe(engine::Fields& fields)
{
    fields(NAMED(playButton));
    fields("creditPanel", creditPanels);
    fields(NAMED(initialSettings, firstLanguage, secondLanguage, region, languageContinueButton, about));
    fields.Operation("Play", &FirstStartController::Play);
}

void FirstStartController::Play() { Start(Run()); }

engine::Routine FirstStartController::Run()
{
    playButton->active(false);
    for (auto& panel : creditPanels)
        co_await DisplaySplash(panel);
    co_await SetLanguage();
    about->Display(2);
    co_await engine::Until([this] { return !about->object().active(); });
    playButton->active(true);
}

engine::Routine FirstStartController::DisplaySplash(engine::Ref<engine::SceneObject> splashPanel)
{
    constexpr float speed = 2;
    splashPanel->active(true);
    auto& cover = *splashPanel->GetInChildren<engine::CanvasGroup>();
    for (cover.alpha = 1; cover.alpha > 0.001f; cover.alpha -= std::clamp(speed * clock().delta(), 0.f, 1.f))
        co_await engine::NextFrame();
    co_await engine::Seconds(3);
    for (cover.alpha = 0; cover.alpha < 0.999f; cover.alpha += std::clamp(speed * clock().delta(), 0.f, 1.f))
        co_await engine::NextFrame();
    splashPanel->active(false);
}

engine::Routine FirstStartController::SetLanguage()
{
    auto& settings = GlobalSettingsManager::Current();
    initialSettings->active(true);
    ShowLanguages();
    RegionDropdown::Setup(*region);
    const engine::Connection regionChanged =
        region->changed.Add([&settings](int option) { settings.region(RegionDropdown::RegionAt(option)); });
    languageChosen = false;
    const engine::Connection goesOn = languageContinueButton->onClick.Add([this] { languageChosen = true; });
    co_await engine::Until([this] { return languageChosen; });
    initialSettings->active(false);
}

// This edition speaks one language, and goes back to it whatever is chosen first.
void FirstStartController::ShowLanguages()
{
    auto& settings = GlobalSettingsManager::Current();
    auto changed = [this, &settings](bool first, const std::string& code)
    {
        if (!first)
            settings.secondLanguage(code);
        ShowLanguages();
    };
    firstLanguage->Show(true, settings.firstLanguage(), changed);
    secondLanguage->Show(false, settings.secondLanguage(), changed);
}
