/*
 * Tries out the extra food, the countdown and the naming window with buttons in the gallery, and
 * reports to a log. Eat takes from the same static list that the food panel fills.
 */
#include "client/wings/lobby/LobbyShow.h"

#include "client/kit/ads/AdManager.h"
#include "client/wings/lobby/ChinaSpecificCountdownOverlayController.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"

void LobbyShow::Describe(engine::Fields& fields)
{
    fields(NAMED(food, bite));
    fields("naming", namingTemplate);
    fields(NAMED(log));
    fields.Operation("HaveFilms", &LobbyShow::HaveFilms);
    fields.Operation("Eat", &LobbyShow::Eat);
    fields.Operation("CountDown", &LobbyShow::CountDown);
    fields.Operation("NameServer", &LobbyShow::NameServer);
}

void LobbyShow::OnCreate()
{
    food->Show([this] { log->text("The next life can begin"); });
}

void LobbyShow::HaveFilms()
{
    // A working ad system is left in place; the test one only fills in for it.
    if (!AdUtils::GetManager().isSystemOn())
        AdUtils::instance = std::make_unique<TestAdManager>();
}

void LobbyShow::Eat()
{
    auto& earned = ExtraPlayBenefitsUIController::extraPlayBenefitItems;
    // The check for empty must come first, as back() needs an element. Food without a picture
    // stays in the list.
    if (earned.empty() || !bite->InitWithItemId(earned.back()))
        return log->text("There is no extra food");
    earned.pop_back();
    bite->StartConsumeAnimation();
}

void LobbyShow::CountDown()
{
    constexpr int seconds = 3;
    ChinaSpecificCountdownOverlayController::Show(seconds, true);
    // The overlay reaches 0 after three seconds, so the extra one leaves the 0 readable.
    tweens().After(*this, seconds + 1, &ChinaSpecificCountdownOverlayController::Close);
}

void LobbyShow::NameServer()
{
    // The copy goes under the canvas, without which it would not be drawn.
    auto& window = engine::Copy(*namingTemplate, &object().GetInParents<engine::Canvas>()->object());
    window.Show([this](const std::string& name) { log->text(name + " can start"); });
}
