/*
 * Opens, places and closes the line in which the player writes. Open refuses a muted player with a
 * popup; otherwise it shows an empty field and starts a routine that activates it a frame later.
 * Submitted text goes to PlayerSpeechesController, and the end of editing hides the line.
 */
#include "client/hud/speech/SpeechInput.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/hud/PCUIController.h"
#include "client/hud/speech/PlayerSpeechesController.h"
#include "client/interaction/GameUi.h"
#include "client/kit/dialogs/PopUpController.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"

using namespace Game::GroupChat;
using Game::Services::IGroupChatService;
using Tr = CultureManager::Tr;

void SpeechInput::Describe(engine::Fields& fields) { fields(NAMED(line, field, sayButton)); }

void SpeechInput::OnCreate()
{
    Listen(field->submitted,
        [](const std::string& text) { GameUi<PlayerSpeechesController>()->HandlePlayerTypedText(text); });
    Listen(sayButton->clicked, &SpeechInput::Open);
    Listen(field->ended, &SpeechInput::OnEnded);
}

void SpeechInput::Open()
{
    // The key that ends a line also begins one, and the other way round.
    if (isOpen() || closedInFrame == clock().frame())
        return;
    if (auto* technology = GameUi<ITechnologyGraph>())
        technology->Close();
    MuteState muted;
    // Without a chat service the player counts as not muted. Otherwise `muted` is what Print turns
    // into the reason shown.
    if (auto* chat = Game::ServiceLocator::Get<IGroupChatService>(); chat && chat->isMuted(muted))
        return PCUIController::Current().popUp().Show(Print(muted), Tr::ui("OK"), "", {});
    line->active(true);
    field->text("", engine::Notify::No);
    constexpr int limit = PlayerSpeechesController::defaultInputCharacterLimit;
    // The same limit by which HandlePlayerTypedText cuts the text, so the field and the
    // placeholder agree with what is said.
    field->limit(limit);
    field->placeholderText(CultureManager::Format(Tr::ui("Up to {0:number} characters this time"), limit));
    Start(BeginToWrite());
}

engine::Routine SpeechInput::BeginToWrite()
{
    co_await engine::NextFrame();
    field->Activate();
}

void SpeechInput::OnFrame()
{
    constexpr float margin = 14;
    if (!isOpen())
        return;
    auto& element = *line->Get<engine::Element>();
    float pixelsPerUnit = object().GetInParents<engine::Canvas>()->pixelsPerUnit();
    float covered = float(engine::Ui::Current().input.screenKeyboardHeight);
    // The keyboard's height is in pixels and the offset in canvas units: 600 pixels at 2 pixels
    // per unit lift the line to 14 + 300 = 314.
    element.offset({0, margin + covered / pixelsPerUnit});
}

// Ends the editing and no more; hiding the line is left to OnEnded.
void SpeechInput::Close()
{
    if (field->editing())
        field->Deactivate();
}

void SpeechInput::OnEnded(const std::string&)
{
    // Open compares this with the current frame and refuses to reopen the line within it.
    closedInFrame = clock().frame();
    line->active(false);
}

std::string SpeechInput::Print(const MuteState& state)
{
    // The scope is tested first, so a mute of the whole group is told without a date even if an
    // unmute time is set.
    if (state.scope == EMuteScope::group)
        return Tr::ui("All text input is temporarily disabled for all players");
    if (!state.unmuteTime)
        return Tr::ui("You are prevented from using text input");
    time_t until = std::chrono::system_clock::to_time_t(*state.unmuteTime);
    std::tm date{};
    gmtime_r(&until, &date);
    // tm_year counts from 1900 and tm_mon from 0: 124, 0 and 5 become "2024-01-05". The day is
    // that of UTC, not of the player's time zone.
    return CultureManager::Format(Tr::ui("You are prevented from using text input until {0:date}"),
        fmt::format("{}-{:02}-{:02}", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday));
}
