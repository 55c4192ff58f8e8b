/*
 * Keeps the chat page: records become rows, the mute state governs the input field, and what is
 * typed goes on to PlayerSpeechesController. Before the page changes in height or gains a row,
 * IsAtEnd is asked, and ShowEnd follows only if it said yes. The order counts, because the change
 * itself moves the end.
 */
#include "client/panels/chat/GroupChatListViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/speech/PlayerSpeechesController.h"
#include "client/hud/speech/SpeechInput.h"
#include "client/interaction/GameUi.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Ui.h"

using Game::ServiceLocator;
using Game::Services::IGroupChatService;

void GroupChatListViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(textRoot, scroll, inputField, playerChatPrefab));
}

void GroupChatListViewController::OnCreate()
{
    auto& chat = *ServiceLocator::Get<IGroupChatService>();
    Listen(chat.onRecordAdded, &GroupChatListViewController::OnRecordAdded);
    Listen(chat.onMuteStateChanged, &GroupChatListViewController::OnMuteStateChanged);
    Listen(inputField->submitted, &GroupChatListViewController::FinishInput);
    // The event tells only of later changes, so the present state is fetched once. isMuted fills
    // in `state`, which is why it is called before the handler.
    Game::GroupChat::MuteState state;
    const bool muted = chat.isMuted(state);
    OnMuteStateChanged(muted, state);
}

void GroupChatListViewController::OnFrame()
{
    engine::Element& page = *Get<engine::Element>();
    const engine::Element& room = *page.outer();
    // How far the screen keyboard reaches above the lower edge of the surrounding element, turned
    // from pixels into canvas units. A keyboard of 600 pixels, an edge at 100 and 2 pixels per
    // unit give (600 - 100) / 2 = 250; without a keyboard it is 0.
    const float below = engine::Canvas::LocalToScreen(room, room.rectangle().min).y,
                covered = std::max(0.f, float(engine::Ui::Current().input.screenKeyboardHeight) - below) /
                          object().GetInParents<engine::Canvas>()->root().pixelsPerUnit();
    // Leaves the page alone until the keyboard moves, so the layout isn't run every frame.
    if (page.offsetMin().y == covered)
        return;
    const bool atEnd = IsAtEnd();
    page.offsets({0, covered}, page.offsetMax());
    if (atEnd)
        ShowEnd();
}

bool GroupChatListViewController::IsAtEnd() const
{
    constexpr float near = 0.02f;
    const engine::Element& lines = *scroll->content();
    // Position 0 is the bottom, and a little above it still counts. Lines that all fit are at the
    // end too, and so is a page that isn't visible, which therefore opens at the newest line.
    return scroll->position().y < near || lines.size().y <= lines.outer()->size().y || !object().activeInTree();
}

void GroupChatListViewController::ShowEnd()
{
    // The layout has to run first, so that the position applies to the new sizes and not to those
    // before the change.
    engine::Layout::Run();
    scroll->position({0, 0});
}

// Whoever reads what was said before isn't disturbed; else the newest line comes into view.
void GroupChatListViewController::OnRecordAdded(const std::shared_ptr<Game::GroupChat::ChatRecord>& record)
{
    const bool atEnd = IsAtEnd();
    PlayerChatContoller& row = engine::Copy(*playerChatPrefab, textRoot.get());
    row.Initialize(record->owner, record->text);
    // The row does the listening itself and is what the handler destroys, so no list of rows is
    // needed here.
    row.Listen(record->onRemoved, [&row](auto&) { engine::Destroy(&row.object()); });
    if (atEnd)
        ShowEnd();
}

void GroupChatListViewController::OnMuteStateChanged(bool isMuted, Game::GroupChat::MuteState state)
{
    const int limit = PlayerSpeechesController::defaultInputCharacterLimit;
    inputField->interactable(!isMuted);
    // The same number limits the field and appears in the hint, so the two agree.
    inputField->limit(limit);
    inputField->placeholderText(
        isMuted ? SpeechInput::Print(state)
                : CultureManager::Format(CultureManager::Tr::ui("Up to {0:number} characters this time"), limit));
}

// One goes on writing until one has nothing more to say.
void GroupChatListViewController::FinishInput(const std::string& text)
{
    const std::string said = text; // the field forgets it
    // Emptied without notice, so that clearing the field doesn't count as input.
    inputField->text("", engine::Notify::No);
    // Blank text ends the writing: nothing is sent and the field isn't activated again. Trimming
    // serves only this test; the text goes out as typed.
    if (engine::Trim(said).empty())
        return;
    GameUi<PlayerSpeechesController>()->HandlePlayerTypedText(said);
    // Put off through the tweens, as the field's own submit event is still being handled here.
    tweens().After(*this, 0, [this] { inputField->Activate(); });
}
